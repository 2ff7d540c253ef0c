using Runtime.Networking;

namespace Tests;

/// <summary>A player on another machine, for whom the test speaks.</summary>
sealed class Guest(string name) : Connection
{
    public readonly List<byte[]> Received = [];

    public IEnumerable<MessageReader> Heard(short id) => Received.Select(frame => MessageReader.Of(frame)).Where(message => message.Id == id);

    public override bool IsLocal => false;
    public override bool IsOpen => true;
    public override string Address => name;
    public override int RoundTripMilliseconds => 0;
    public override float SilentSeconds => Silence;

    /// <summary>Seconds since it was last heard.</summary>
    public float Silence { get; set; }

    public override void Send(ReadOnlySpan<byte> frame, Channel channel = Channel.Reliable) => Received.Add(frame.ToArray());
    public override void Close(bool atOnce = false) { }
}
