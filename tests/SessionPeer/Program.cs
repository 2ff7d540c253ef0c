using Matchmaker;
using Runtime.Networking;
using SessionPeer;
using Tests;

// The framework with the trial game, in a process of its own. What is written to it runs in its console, and it answers
// with what the console shows.
Log.Output = ConsolePeer.TellExceptions;
App.Start([.. args, "-batchmode"], Trial.Resources, typeof(HalcyraCore).Assembly, typeof(Trial).Assembly);
Assets.Mount(App.FindResources());
Matches.SearchesLan = false;
Matches.StartService = MatchService.StartWithinGame;
HalcyraCore.KickStart();
Scenes.Load("FirstTrial");
return ConsolePeer.Run("Session peer");
