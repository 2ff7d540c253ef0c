using System.Collections.Concurrent;
using System.Text.Json;

namespace Halcyra.Core;

/// <summary>
/// A service that counts events for the people who run the game: nothing leaves this machine. Each event is a line of a
/// file beside the saves, written behind the game's back. When it is full, the one before it is given up.
/// </summary>
sealed class EventFile(string name, Action<AnalyticsEvent, Utf8JsonWriter> describe)
{
    /// <summary>Two services with two files each: 5 MB in all.</summary>
    const long MostBytes = 5_000_000 / 4;

    readonly string path = Path.Combine(App.ServicesFolder, name + ".jsonl"), pathBefore = Path.Combine(App.ServicesFolder, name + "-before.jsonl");
    readonly ConcurrentQueue<(DateTime Time, AnalyticsEvent Event)> waiting = new();
    int isBegun;

    public void Add(AnalyticsEvent tracked)
    {
        waiting.Enqueue((DateTime.UtcNow, tracked));
        if (Interlocked.Exchange(ref isBegun, 1) == 0) Files.InBackground(Write);
    }

    /// <summary>All that has come until now.</summary>
    void Write()
    {
        Volatile.Write(ref isBegun, 0);
        try
        {
            Directory.CreateDirectory(App.ServicesFolder);
            if (new FileInfo(path) is { Exists: true, Length: > MostBytes }) File.Move(path, pathBefore, overwrite: true);
            using var file = new FileStream(path, FileMode.Append);
            while (waiting.TryDequeue(out var next)) WriteLine(file, next.Time, next.Event);
        }
        catch (Exception exception) when (DiskTrouble.IsCauseOf(exception)) { waiting.Clear(); } // Nobody misses them.
    }

    void WriteLine(Stream file, DateTime time, AnalyticsEvent tracked)
    {
        using (var line = new Utf8JsonWriter(file, new() { SkipValidation = true }))
        {
            line.WriteStartObject();
            line.WriteString("time", time);
            describe(tracked, line);
            line.WriteEndObject();
        }
        file.WriteByte((byte)'\n');
    }
}
