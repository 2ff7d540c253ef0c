using System.Diagnostics.CodeAnalysis;

namespace Runtime.Networking;

public delegate void MessageHandler(MessageReader message);

/// <summary>The message handlers of one side, by message id. They may come and go at any time.</summary>
public sealed class MessageHandlers
{
    const int MaxBadMessages = 5;

    /// <summary>Honest peers send a few when what would answer them isn't there yet, or no longer.</summary>
    const int MaxUnknownMessages = 100;

    const int MaxReportedAddresses = 1000;

    /// <summary>So that an offender who keeps coming back can't fill the log.</summary>
    readonly HashSet<string> reportedAddresses = [];

    readonly Dictionary<short, MessageHandler> byId = [];

    /// <summary>One for each message that is being handled: a handler may dispatch further ones while it reads.</summary>
    readonly List<MessageReader> readers = [];
    int depth;

    /// <summary>Sets the handler of a message in place of an earlier one.</summary>
    public void Set(short id, MessageHandler handler) => byId[id] = handler;

    public void Remove(short id) => byId.Remove(id);

    /// <summary>Only if it is still the one that was set.</summary>
    public void Remove(short id, MessageHandler handler)
    {
        if (byId.GetValueOrDefault(id) == handler) byId.Remove(id);
    }

    /// <summary>
    /// Runs the handler of one message at once, on a copy of its bytes. Whatever goes wrong in it ends only this
    /// message; a peer that repeats it is cut off.
    /// </summary>
    /// <returns>False when the message has no handler.</returns>
    public bool Dispatch(ReadOnlySpan<byte> frame, Connection? sender = null)
    {
        if (readers.Count == depth) readers.Add(new());
        MessageReader reader = readers[depth++];
        try
        {
            reader.Open(frame, sender);
            if (!byId.TryGetValue(reader.Id, out MessageHandler? handler))
            {
                if (IsGuest(sender) && ++sender.UnknownMessages == MaxUnknownMessages) sender.Close(atOnce: true);
                return false;
            }
            handler(reader);
        }
        catch (BadMessageException problem)
        {
            Complain(reader.Id, problem.Message, sender);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            if (IsGuest(sender)) Count(sender); // or it could fill the log with them
        }
        finally
        {
            depth--;
        }
        return true;
    }

    void Complain(short id, string problem, Connection? sender)
    {
        string address = sender?.RemoteAddress?.ToString() ?? sender?.Address ?? "";
        if (reportedAddresses.Count < MaxReportedAddresses && reportedAddresses.Add(address)) Log.Warning($"Dropped message {id}: {problem}.");
        if (sender is not null) Count(sender);
    }

    static void Count(Connection sender)
    {
        if (++sender.BadMessages == MaxBadMessages) sender.Close(atOnce: true);
    }

    /// <summary>A client doesn't leave its server because of a mistake of its own.</summary>
    static bool IsGuest([NotNullWhen(true)] Connection? sender) => sender is { IsLocal: false } && sender != NetworkClient.Connection;
}
