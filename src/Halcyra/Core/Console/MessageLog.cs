using System.Collections.Concurrent;

namespace Halcyra.Core;

/// <summary>
/// The last lines of the console: its own texts at once, and what anybody writes to the log, on whatever thread, from
/// the next frame on.
/// </summary>
public sealed class MessageLog
{
    const int MaxMessages = 50;

    readonly Queue<LogMessage> messages = new();
    readonly ConcurrentQueue<LogMessage> pending = new();

    public event Action<LogMessage>? OnMessageAdded;
    public event Action<LogMessage>? OnMessageRemoved;
    public event Action? OnCleared;

    /// <summary>Oldest first.</summary>
    public IReadOnlyCollection<LogMessage> Messages => messages;

    public void Initialize() => Log.Written += entry => pending.Enqueue(new(entry.Message, entry.Type));

    public void Print(string text) => Print(LogMessageType.Log, text);
    public void Print(LogMessageType type, string text) => Print(new LogMessage(text, type));

    public void Print(LogMessage message)
    {
        messages.Enqueue(message);
        OnMessageAdded.SafeInvoke(message);
        if (messages.Count > MaxMessages) OnMessageRemoved.SafeInvoke(messages.Dequeue());
    }

    public void PrintSyntaxError(ConCommandBase command) => PrintSyntaxError(command, command.Syntax);
    public void PrintSyntaxError(ConCommandBase command, string correctSyntax) => PrintSyntaxError(command.Name, correctSyntax);
    public void PrintSyntaxError(string commandName, string correctSyntax) => Print($"Invalid syntax. Usage: {commandName} {correctSyntax}");

    /// <summary>Takes over the lines of the log, and those that listeners write meanwhile.</summary>
    public void UpdatePendingMessages()
    {
        // A listener that answers each line with another one must not hold up the frame for ever.
        for (int left = pending.Count + MaxMessages; left > 0 && pending.TryDequeue(out var message); left--) Print(message);
    }

    public void Clear()
    {
        messages.Clear();
        OnCleared?.Invoke();
    }
}
