using System.Net;

namespace Runtime.Networking;

public enum Channel : byte
{
    /// <summary>Everything arrives, in the order of sending.</summary>
    Reliable = 0,

    /// <summary>For states that the next packet replaces: late ones are dropped.</summary>
    NewestOnly = 2,
}

/// <summary>What ended or prevented a connection.</summary>
public enum NetworkError { None = 0, Unreachable = 1, Full = 2, OtherVersion = 3, UnknownAddress = 4, Closed = 5, TimedOut = 6, NoPlace = 7 }

/// <summary>One end of a link to another peer, or to the other half of the same host.</summary>
public abstract class Connection
{
    /// <summary>The host id of both ends of a host's link to its own client; others have 0.</summary>
    public const int OwnClientHostId = -1;

    /// <summary>0 for a host's own client; others count up and are never given twice.</summary>
    public int Id { get; init; }

    public int HostId => IsLocal ? OwnClientHostId : 0;
    public abstract bool IsLocal { get; }
    public abstract bool IsOpen { get; }
    public abstract string Address { get; }

    /// <summary>None within a process and behind the relay.</summary>
    public virtual IPAddress? RemoteAddress => null;

    /// <summary>The place in the match, as the relay or the match's own proof tells it; 0 without a match.</summary>
    public ushort NodeId { get; internal init; }

    /// <summary>Objects travel only while it is set.</summary>
    public bool IsReady { get; internal set; }

    /// <summary>On a server: what the client owns, by the number of the controller that drives it.</summary>
    public IReadOnlyDictionary<short, NetworkObject> PlayerObjects => PlayerObjectsById;

    public abstract int RoundTripMilliseconds { get; }

    /// <summary>Since it was last heard. While the line is good that is less than half a second, even if nobody plays.</summary>
    public virtual float SilentSeconds => 0;

    public virtual long PacketsIn => 0;
    public virtual long PacketsOut => 0;
    public virtual long BytesIn => 0;
    public virtual long BytesOut => 0;

    /// <summary>Counted from the gaps in the server's newest-only updates.</summary>
    public long PacketsLost { get; internal set; }

    internal Dictionary<short, NetworkObject> PlayerObjectsById { get; } = [];
    internal int BadMessages { get; set; }
    internal int UnknownMessages { get; set; }

    /// <summary>What waits behind new objects that it may name; none while everything is sent at once.</summary>
    internal List<byte[]>? Held { get; set; }

    /// <summary>
    /// How often the ready mark has been taken away, as far as this end knows. A request to be ready from before is out of
    /// date: the client is about to follow the server elsewhere.
    /// </summary>
    internal byte TimesNotReady { get; set; }

    /// <param name="frame">What <see cref="MessageWriter.Finish"/> returned.</param>
    public abstract void Send(ReadOnlySpan<byte> frame, Channel channel = Channel.Reliable);

    /// <summary>Hears no more, and closes the link once everything sent on the reliable channel has arrived, or at once.</summary>
    public abstract void Close(bool atOnce = false);

    public override string ToString() => Address;
}
