using Runtime.Networking;

namespace Tests;

/// <summary>A player on another machine, for whom the test speaks.</summary>
sealed class Guest(string name) : Connection
{
    public readonly List<byte[]> Received = [];

    public override bool IsLocal => false;
    public override bool IsOpen => true;
    public override string Address => name;
    public override int RoundTripMilliseconds => 0;

    public override void Send(ReadOnlySpan<byte> frame, Channel channel = Channel.Reliable) => Received.Add(frame.ToArray());
    public override void Close(bool atOnce = false) { }
}
