using Matchmaker;
using NetworkPeer;

// One peer of a network game in a process of its own, for tests and trials that need several:
//   NetworkPeer host|client|vandal -matchmaker HOST:PORT [-seconds N] [-damaged]
//   NetworkPeer host -nearby PORT: brings the match service along, so that the others connect to it directly
App.Start([.. args, "-batchmode"], Path.Combine(AppContext.BaseDirectory, "trial"), typeof(Peer).Assembly);
Matches.SearchesLan = false;
Matches.SearchPort = int.Parse(App.Argument("-nearby") ?? "0");
Matches.StartService = MatchService.StartWithinGame;
SceneObject manager = SceneObject.Create("Network");
manager.KeepForever();
manager.Add(args[0] switch { "host" => typeof(HostPeer), "vandal" => typeof(VandalPeer), _ => typeof(ClientPeer) });
if (args[0] == "host") Scenes.Load("FirstTrial");
Runtime.Drawing.GameWindow.Run("Network peer");
return App.ExitCode;
