using System.Collections.Concurrent;
using Brakka.Rules;
using MatchPeer;
using Runtime.Devices;
using Runtime.Networking;

// The game without a picture, in a process of its own. What is written to it runs in its console, and it answers with
// what the console shows. Its player drives in circles.
App.Start([.. args, "-batchmode"], App.FindResources(), typeof(HalcyraCore).Assembly, typeof(BrakkaGameMode).Assembly, typeof(Commands).Assembly);
Log.Output = null;
Matches.SearchesLan = false;
HalcyraCore.KickStart();
Console.Log.OnMessageAdded += message => System.Console.WriteLine(message.Message);
Scenes.Load("MainMenu");
Input.Keyboard.Press(Key.W);
Input.Keyboard.Press(Key.D);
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
Runtime.Drawing.GameWindow.Run("Match peer");
return App.ExitCode;
