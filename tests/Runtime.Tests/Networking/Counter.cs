/*
 * A small networked component for tests. Set changes its value and marks it for sending,
 * OnSerialize and OnDeserialize carry it across, and the callbacks go through Note, which adds a
 * word to Diary and then calls the static Do.
 */
using Runtime.Networking;

namespace Tests;

/// <summary>A value that every peer has, and a diary of what the layer told its object.</summary>
sealed class Counter : NetworkBehaviour
{
    /// <summary>
    /// Shared by all counters, so a test that sets it hears of each of them, on whichever side they
    /// live.
    /// </summary>
    public static Action<string, Counter> Do { get; set; } = (_, _) => { };

    public string Diary { get; private set; } = "";
    public bool IsSnapshot;
    public int Value { get; private set; }

    public override Channel Channel => IsSnapshot ? Channel.NewestOnly : Channel.Reliable;

    public void Set(int value)
    {
        Value = value;
        SetDirtyBit(1);
    }

    protected override bool OnSerialize(MessageWriter writer, bool isInitial)
    {
        writer.Write(Value);
        return true;
    }

    protected override void OnDeserialize(MessageReader reader, bool isInitial)
    {
        Value = reader.ReadInt32();
        // Later updates change Value without a note.
        if (isInitial) Note("filled");
    }

    protected override void OnStart() => Note("start");
    protected override void OnStartServer() => Note("server");
    protected override void PreStartClient() => Note("pre");
    protected override void OnStartClient() => Note("client");
    protected override void OnNetworkDestroy() => Note("destroyed");

    protected override bool OnRemoteCall(uint call, MessageReader arguments)
    {
        // Call 3 with the text "hi" becomes "call-3-hi".
        Note($"call-{call}-{arguments.ReadString()}");
        return true;
    }

    void Note(string what)
    {
        Diary += what + " ";
        Do(what, this);
    }
}
