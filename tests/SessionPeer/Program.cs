using System.Collections.Concurrent;
using Matchmaker;
using Runtime.Networking;
using SessionPeer;

// The framework with the trial game, in a process of its own. What is written to it runs in its console, and it answers
// with what the console shows.
App.Start([.. args, "-batchmode"], Trial.Resources, typeof(HalcyraCore).Assembly, typeof(Trial).Assembly);
Assets.Mount(App.FindResources());
Log.Output = null;
Matches.SearchesLan = false;
Matches.StartService = MatchService.StartWithinGame;
HalcyraCore.KickStart();
Console.Log.OnMessageAdded += message => System.Console.WriteLine(message.Message);
Scenes.Load("FirstTrial");
var lines = new ConcurrentQueue<string>();
new Thread(() =>
{
    while (System.Console.ReadLine() is { } line)
    {
        lines.Enqueue(line);
        MainThreadDispatcher.Enqueue(() => Console.Submit(lines.TryDequeue(out string? next) ? next : ""));
    }
    App.Quit();
}) { IsBackground = true }.Start();
Runtime.Drawing.GameWindow.Run("Session peer");
return App.ExitCode;
