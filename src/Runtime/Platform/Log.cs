namespace Runtime;

public enum LogKind { Info, Warning, Error, Assert, Exception }

public sealed record LogEntry(LogKind Kind, string Message, Exception? Exception, Entity? Context);

/// <summary>What the program has to say. Any thread may write; listeners are called on the writing thread.</summary>
public static class Log
{
    /// <summary>A listener may log too; one that answers every line with another is cut off here.</summary>
    const int DeepestNesting = 8;

    [ThreadStatic] static int nesting;

    public static event Action<LogEntry>? Written;

    /// <summary>Where every line goes besides the listeners; none in tests that look at the listeners only.</summary>
    public static Action<LogEntry>? Output { get; set; } = Print;

    public static void Info(string message, Entity? context = null) => Write(LogKind.Info, message, context);
    public static void Warning(string message, Entity? context = null) => Write(LogKind.Warning, message, context);
    public static void Error(string message, Entity? context = null) => Write(LogKind.Error, message, context);
    public static void Write(LogKind kind, string message, Entity? context = null) => Write(new(kind, message, null, context));

    public static void Assert(bool condition, string message, Entity? context = null)
    {
        if (!condition) Write(LogKind.Assert, message, context);
    }

    public static void Exception(Exception exception, Entity? context = null) =>
        Write(new(LogKind.Exception, exception.Message, exception, context));

    static void Write(LogEntry entry)
    {
        Output?.Invoke(entry);
        if (Written is not { } written || nesting == DeepestNesting) return;
        nesting++;
        try { written(entry); }
        catch (Exception exception) { Output?.Invoke(new(LogKind.Exception, exception.Message, exception, null)); }
        finally { nesting--; }
    }

    static void Print(LogEntry entry)
    {
        var stream = entry.Kind == LogKind.Info ? Console.Out : Console.Error;
        string text = entry.Kind switch
        {
            LogKind.Info => entry.Message,
            LogKind.Exception => $"Exception in {entry.Context.OrNull()?.ToString() ?? "the program"}: {entry.Exception}",
            _ => $"{entry.Kind}: {entry.Message}",
        };
        stream.WriteLine(text);
    }
}
