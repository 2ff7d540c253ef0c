using NetworkPeer;

// One peer of a network game in a process of its own, for tests and trials that need several:
//   NetworkPeer host|client -matchmaker HOST:PORT
App.Start([.. args, "-batchmode"], Path.Combine(AppContext.BaseDirectory, "trial"), typeof(Peer).Assembly);
SceneObject manager = SceneObject.Create("Network");
manager.KeepForever();
if (args[0] == "host") manager.Add<HostPeer>();
else manager.Add<ClientPeer>();
if (args[0] == "host") Scenes.Load("FirstTrial");
Runtime.Drawing.GameWindow.Run("Network peer");
return App.ExitCode;
