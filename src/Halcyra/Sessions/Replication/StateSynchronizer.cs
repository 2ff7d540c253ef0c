using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>
/// Sends what changes all the time, like where a car is, as snapshots a few times a second: the owner to the server, and
/// the server to everyone. Its subscribers must be the same on every peer, in the same order.
/// </summary>
[InitialisedAtStart]
public sealed class StateSynchronizer : NetworkBehaviour
{
    const uint StateBitMask = 1;

    static readonly BoolConVar CommandNetPause = new("net_pause", false, "Pauses state synchronization.", ConFlags.Cheat);

    /// <summary>That of the whole game.</summary>
    public bool UseDefaultTickrate = true;
    public int Tickrate = 15;

    readonly List<IStateProcessor> subscribers = new(5);
    readonly MessageWriter networkWriter = new();

    static StateSynchronizer() => NetworkServer.Handlers.Set(MessageType.State, OnStateReceivedFromClient);

    public override Channel Channel => Channel.NewestOnly;

    public StateProcessor<T> Subscribe<T>(IStateSynchronizable<T> synchronizable) where T : BufferedState, new()
    {
        var processor = new StateProcessor<T>(synchronizable, this);
        subscribers.Add(processor);
        return processor;
    }

    public bool Unsubscribe(IStateProcessor processor) => subscribers.Remove(processor);
    public bool HasSubscriber(IStateProcessor processor) => subscribers.Contains(processor);

    /// <summary>With the next updates.</summary>
    public void SendStateToClients() => SetDirtyBit(StateBitMask);

    /// <summary>Only the owner does, on a machine of its own.</summary>
    public void SendStateToServer()
    {
        if (!NetworkClient.IsReady || NetworkServer.IsActive || !NetworkObject.HasAuthority) return;
        networkWriter.Start(MessageType.State);
        networkWriter.WritePacked(NetworkObject.NetworkId);
        SerializeState(networkWriter);
        NetworkClient.Connection!.Send(networkWriter.Finish(), Channel.NewestOnly);
    }

    /// <summary>Clients speak only for what they own.</summary>
    static void OnStateReceivedFromClient(MessageReader message)
    {
        StateSynchronizer? target = NetworkTools.FindLocalObject<StateSynchronizer>(message.ReadPackedUInt32());
        if (!target.Exists() || !target.NetworkObject.OwnerHasAuthority) return;
        if (message.Sender is { } sender && target.NetworkObject.Owner == sender) target.DeserializeState(message, isInitialState: false);
    }

    protected override void PhysicsTick()
    {
        // Corrections come with the steps of physics, so that the frame rate makes no difference.
        foreach (IStateProcessor subscriber in subscribers) subscriber.Update();
        int tickrate = UseDefaultTickrate && NetplayManager.Instance.OrNull() is { } manager ? manager.Tickrate : Tickrate;
        int stepsBetween = (int)(1 / (tickrate * Clock.PhysicsStep)) + 1;
        if (Clock.PhysicsSteps % stepsBetween == 0) NetworkUpdate(); // All objects at once, since they share a packet.
    }

    protected override bool OnSerialize(MessageWriter writer, bool isInitial)
    {
        if (!isInitial) writer.WritePacked(DirtyBits);
        if (!isInitial && (DirtyBits & StateBitMask) == 0) return false;
        SerializeState(writer);
        return true;
    }

    protected override void OnDeserialize(MessageReader reader, bool isInitial)
    {
        if (isInitial || (reader.ReadPackedUInt32() & StateBitMask) != 0) DeserializeState(reader, isInitial);
    }

    void NetworkUpdate()
    {
        if (CommandNetPause) return;
        if (NetworkServer.IsActive) SendStateToClients();
        else SendStateToServer();
    }

    void SerializeState(MessageWriter writer)
    {
        writer.Write((float)NetplayManager.Time);
        foreach (IStateProcessor subscriber in subscribers) subscriber.WriteState(writer);
    }

    void DeserializeState(MessageReader reader, bool isInitialState)
    {
        bool canProcess = CanProcessState(isInitialState);
        float stateTime = reader.ReadFloat();
        foreach (IStateProcessor subscriber in subscribers) subscriber.ReadState(reader, stateTime, isInitialState, !canProcess);
    }

    bool CanProcessState(bool isInitialState) =>
        isInitialState || !NetworkObject.HasAuthority && !NetworkObject.IsLocalPlayer && !CommandNetPause;
}
