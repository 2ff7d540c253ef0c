/*
 * Two networked components with which the trial compares its peers: Ball carries a place in
 * newest-only updates, Score a number reliably. A change on the host sets a dirty bit, OnSerialize
 * then writes the whole state, and OnDeserialize reads it in the same order on the other side.
 */
using System.Numerics;

namespace NetworkPeer;

/// <summary>Something that moves: its place travels in newest-only updates.</summary>
sealed class Ball : NetworkBehaviour
{
    public override Channel Channel => Channel.NewestOnly;

    public void MoveTo(Vector3 position)
    {
        Transform.Position = position;
        // Set even if the place is the same, so that repeated calls make up for a lost last
        // packet. Score.Set can skip equal values, since its updates arrive reliably.
        SetDirtyBit(1);
    }

    protected override bool OnSerialize(MessageWriter writer, bool isInitial)
    {
        writer.Write(Transform.Position);
        return true;
    }

    protected override void OnDeserialize(MessageReader reader, bool isInitial) => Transform.Position = reader.ReadVector3();
}

/// <summary>Something that counts, and hears calls: it travels reliably.</summary>
sealed class Score : NetworkBehaviour
{
    public int Points { get; private set; }
    public int Calls { get; private set; }
    /// <summary>
    /// Each hook appends its word, so the text also shows their order.
    /// </summary>
    public string Hooks { get; private set; } = "";

    public void Set(int points)
    {
        if (Points == points) return;
        Points = points;
        SetDirtyBit(1);
    }

    protected override bool OnSerialize(MessageWriter writer, bool isInitial)
    {
        writer.WritePacked((uint)Points);
        return true;
    }

    protected override void OnDeserialize(MessageReader reader, bool isInitial)
    {
        Points = (int)reader.ReadPackedUInt32();
        if (isInitial) Hooks += "filled ";
    }

    protected override void OnStartServer() => Hooks += "server ";
    protected override void OnStartClient() => Hooks += "client ";
    protected override void OnStart() => Hooks += "start ";

    protected override bool OnRemoteCall(uint call, MessageReader arguments)
    {
        // Adds the argument: a call with 7 that arrives twice would show as 14.
        Calls += arguments.ReadInt32();
        return true;
    }
}
