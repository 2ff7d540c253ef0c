using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>
/// A part of a networked object whose state lies in synchronised variables. A class that derives from it makes them with
/// itself and registers them in its creation, after the base.
/// </summary>
[Needs(typeof(HcNetworkIdentity))]
public abstract class HcNetworkBehaviour : NetworkBehaviour
{
    /// <summary>For messages to this object on other peers.</summary>
    public HcNetworkIdentity HcNetworkIdentity { get; private set; } = null!;

    public SyncVarReplicator SyncVarReplicator { get; private set; } = null!;

    /// <summary>The first dirty bit that the variables don't use.</summary>
    public int FreeBitIndex => SyncVarReplicator.EndBitIndex;

    protected void RegisterSyncVar(ISyncVar syncVar) => SyncVarReplicator.Register(syncVar);

    protected void RegisterSyncVars(params ReadOnlySpan<ISyncVar> syncVars)
    {
        foreach (ISyncVar syncVar in syncVars) RegisterSyncVar(syncVar);
    }

    protected virtual SyncVarReplicator CreateSyncVarReplicator() => new(this);

    protected override void OnCreate()
    {
        HcNetworkIdentity = Object.GetOrAdd<HcNetworkIdentity>();
        SyncVarReplicator = CreateSyncVarReplicator();
    }

    protected override bool OnSerialize(MessageWriter writer, bool isInitial) => SyncVarReplicator.Serialize(writer, isInitial);
    protected override void OnDeserialize(MessageReader reader, bool isInitial) => SyncVarReplicator.Deserialize(reader, isInitial);
}
