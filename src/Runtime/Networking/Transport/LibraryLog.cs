using System.Collections.Concurrent;
using LiteNetLib;

namespace Runtime.Networking;

/// <summary>
/// What the library has to say belongs in our log, not on the screen, and only once: a broken road or a hostile peer makes
/// it say the same for every packet.
/// </summary>
sealed class LibraryLog : INetLogger
{
    const int MaxLines = 100;

    /// <summary>How a taken port begins, with all that led there. Whoever wanted the port says it himself.</summary>
    const string TakenPort = "[B]Bind exception";

    static readonly ConcurrentDictionary<string, bool> said = [];

    public void WriteNet(NetLogLevel level, string text, params object[] values)
    {
        if (!text.StartsWith(TakenPort, StringComparison.Ordinal)) Say(values.Length == 0 ? text : string.Format(text, values));
    }

    public static void Say(string text)
    {
        if (said.Count < MaxLines && said.TryAdd(text, true)) Log.Info(text);
    }
}
