using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>Gives the variables of one behaviour their dirty bits, in the order of registration, and writes and reads those that changed.</summary>
public sealed class SyncVarReplicator(NetworkBehaviour networkBehaviour, int startBitIndex = 0)
{
    readonly List<ISyncVar> syncVars = [];

    public NetworkBehaviour NetworkBehaviour => networkBehaviour;
    public int StartBitIndex => startBitIndex;

    /// <summary>The first bit that is free for other things.</summary>
    public int EndBitIndex => startBitIndex + syncVars.Count;

    /// <summary>What the last update that was read had to say.</summary>
    public uint ReplicatedDirtyBits { get; private set; }

    /// <summary>Every peer must register the same ones in the same order.</summary>
    public void Register(ISyncVar syncVar)
    {
        if (syncVar.BitMask != 0)
        {
            Log.Warning($"Tried to register sync var \"{syncVar.Name}\" to \"{networkBehaviour.Name}\" but the sync var has already been registered.", networkBehaviour);
            return;
        }
        if (EndBitIndex >= 32) throw new InvalidOperationException($"{networkBehaviour} has no bit left for {syncVar.Name}.");
        syncVar.OnRegistered(this, 1u << EndBitIndex);
        syncVars.Add(syncVar);
        syncVar.OnDirty += changed => networkBehaviour.SetDirtyBit(changed.BitMask);
    }

    public static bool HasDirtyBit(uint dirtyBits, uint bitMask) => (dirtyBits & bitMask) != 0;

    /// <returns>False when no variable had changed.</returns>
    public bool Serialize(MessageWriter writer, bool isInitialState)
    {
        uint dirtyBits = networkBehaviour.DirtyBits;
        writer.WritePacked(dirtyBits);
        bool hasWritten = false;
        foreach (ISyncVar syncVar in syncVars)
        {
            if (!isInitialState && !HasDirtyBit(dirtyBits, syncVar.BitMask)) continue;
            syncVar.Serialize(writer);
            hasWritten = true;
        }
        return hasWritten;
    }

    /// <summary>Listeners hear of each variable as it is read: those behind it still have their old values then.</summary>
    public void Deserialize(MessageReader reader, bool isInitialState)
    {
        ReplicatedDirtyBits = reader.ReadPackedUInt32();
        foreach (ISyncVar syncVar in syncVars)
            if (isInitialState || HasDirtyBit(ReplicatedDirtyBits, syncVar.BitMask)) syncVar.Deserialize(reader);
    }
}
