using Matchmaker;
using Runtime.Networking;
using SessionPeer;
using Tests;

// The framework with the trial game, in a process of its own. What is written to it runs in its console, and it answers
// with what the console shows.
App.Start([.. args, "-batchmode"], Trial.Resources, typeof(HalcyraCore).Assembly, typeof(Trial).Assembly);
Assets.Mount(App.FindResources());
Log.Output = null;
Matches.SearchesLan = false;
Matches.StartService = MatchService.StartWithinGame;
HalcyraCore.KickStart();
Scenes.Load("FirstTrial");
return ConsolePeer.Run("Session peer");
