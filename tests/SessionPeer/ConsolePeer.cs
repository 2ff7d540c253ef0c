using System.Collections.Concurrent;
using Runtime.Drawing;

namespace Tests;

/// <summary>
/// Runs in a process of its own what is written to it, as console lines, and answers with what the console shows. What threw
/// stands in its error output.
/// </summary>
static class ConsolePeer
{
    public static int Run(string title)
    {
        Console.Log.OnMessageAdded += message => System.Console.WriteLine(message.Message);
        new Thread(ReadLines) { IsBackground = true }.Start();
        GameWindow.Run(title);
        return App.ExitCode;
    }

    /// <summary>As the log's output.</summary>
    public static void TellExceptions(LogEntry entry)
    {
        if (entry.Exception is not null) System.Console.Error.WriteLine(entry.Exception);
    }

    static void ReadLines()
    {
        var lines = new ConcurrentQueue<string>(); // The dispatcher alone would run the newest first.
        while (System.Console.ReadLine() is { } line)
        {
            lines.Enqueue(line);
            MainThreadDispatcher.Enqueue(() => Console.Submit(lines.TryDequeue(out string? next) ? next : ""));
        }
        App.Quit();
    }
}
