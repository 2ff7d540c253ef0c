using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>A value that the server changes and every client follows.</summary>
public interface ISyncVar
{
    /// <summary>For the log.</summary>
    string Name { get; }

    /// <summary>Its bit among those of its behaviour; 0 until it is registered.</summary>
    uint BitMask { get; }

    event Action<ISyncVar>? OnDirty;

    void Serialize(MessageWriter writer);
    void Deserialize(MessageReader reader);
    void OnRegistered(SyncVarReplicator replicator, uint bitMask);
}
