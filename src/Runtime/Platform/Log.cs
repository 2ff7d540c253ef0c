namespace Runtime;

public enum LogMessageType { Error, Assert, Warning, Log, Exception }

public sealed record LogEntry(LogMessageType Type, string Message, Exception? Exception, Entity? Context);

/// <summary>What the program has to say. Any thread may write; listeners are called on the writing thread.</summary>
public static class Log
{
    /// <summary>A listener may log too; one that answers every line with another is cut off here.</summary>
    const int DeepestNesting = 8;

    [ThreadStatic] static int nesting;

    public static event Action<LogEntry>? Written;

    /// <summary>Where every line goes besides the listeners; none in tests that look at the listeners only.</summary>
    public static Action<LogEntry>? Output { get; set; } = Print;

    public static void Info(string message, Entity? context = null) => Write(LogMessageType.Log, message, context);
    public static void Warning(string message, Entity? context = null) => Write(LogMessageType.Warning, message, context);
    public static void Error(string message, Entity? context = null) => Write(LogMessageType.Error, message, context);
    public static void Write(LogMessageType type, string message, Entity? context = null) => Write(new(type, message, null, context));

    public static void Exception(Exception exception, Entity? context = null) =>
        Write(new(LogMessageType.Exception, exception.Message, exception, context));

    static void Write(LogEntry entry)
    {
        Output?.Invoke(entry);
        if (Written is not { } written || nesting == DeepestNesting) return;
        nesting++;
        try { written(entry); }
        catch (Exception exception) { Output?.Invoke(new(LogMessageType.Exception, exception.Message, exception, null)); }
        finally { nesting--; }
    }

    static void Print(LogEntry entry)
    {
        var stream = entry.Type == LogMessageType.Log ? Console.Out : Console.Error;
        string text = entry.Type switch
        {
            LogMessageType.Log => entry.Message,
            LogMessageType.Exception => $"Exception in {entry.Context.OrNull()?.ToString() ?? "the program"}: {entry.Exception}",
            _ => $"{entry.Type}: {entry.Message}",
        };
        try { stream.WriteLine(text); }
        catch (IOException) { } // The terminal was closed or the disk is full: the game goes on without.
    }
}
