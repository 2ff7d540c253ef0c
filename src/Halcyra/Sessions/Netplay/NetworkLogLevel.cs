namespace Halcyra.Sessions;

/// <summary>How much server and client tell of what they do.</summary>
public enum NetworkLogLevel { Off = 0, Informational = 1, Full = 3 }

static class NetworkLog
{
    public static void LogNetwork(this Component source, NetworkLogLevel level, string text)
    {
        if (NetplayManager.Instance.LogLevel >= level) Log.Info(source.Tagged(text), source);
    }

    /// <summary>Names the class that speaks.</summary>
    public static string Tagged(this Component source, string text) => $"[{source.GetType().Name}] {text}";
}
