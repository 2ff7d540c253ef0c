using LiteNetLib;

namespace Runtime.Networking;

/// <summary>What the library has to say belongs in our log, not on the screen.</summary>
sealed class LibraryLog : INetLogger
{
    public void WriteNet(NetLogLevel level, string text, params object[] values) =>
        Log.Info(values.Length == 0 ? text : string.Format(text, values));
}
