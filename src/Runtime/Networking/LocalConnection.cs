using System.Buffers.Binary;

namespace Runtime.Networking;

/// <summary>
/// Links the server and the client of one process. What one side sends, the other reads in its next
/// <see cref="Receive"/>, so that handlers never run inside each other, just as over a socket.
/// </summary>
sealed class LocalConnection : Connection
{
    readonly MessageWriter arriving = new();
    byte[] reading = [];
    bool isClosed;

    LocalConnection(LocalConnection? other) => Other = other ?? new(this);

    /// <summary>A new link, at the server's end.</summary>
    public LocalConnection() : this(null) { }

    public LocalConnection Other { get; }

    public override bool IsLocal => true;
    public override bool IsOpen => !isClosed;
    public override string Address => "localClient";
    public override int RoundTripMilliseconds => 0;

    public override void Send(ReadOnlySpan<byte> frame, Channel channel)
    {
        if (!isClosed) Other.arriving.Write(frame);
    }

    /// <summary>The host's own player leaves only with the game: without it, it would be over for everyone.</summary>
    public override void Close(bool atOnce) { }

    internal void End() => isClosed = Other.isClosed = true;

    /// <summary>Handles what was there at the call; answers to it come next time.</summary>
    public void Receive(MessageHandlers handlers)
    {
        int length = arriving.Length;
        if (reading.Length < length) reading = new byte[length * 2];
        arriving.Bytes.CopyTo(reading);
        arriving.Clear();
        for (int start = 0, size; start < length && !isClosed; start += size)
        {
            size = MessageWriter.HeaderSize + BinaryPrimitives.ReadUInt16LittleEndian(reading.AsSpan(start));
            handlers.Dispatch(reading.AsSpan(start, size), this);
        }
    }
}
