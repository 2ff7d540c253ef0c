/*
 * Holds boosts in three numbered places and saves them by product ID. An empty place is null:
 * adding takes the first one, and removing leaves a gap without moving the others up. Reading goes
 * through SetBoost, so listeners hear of loaded boosts as they do of new ones.
 */
using Halcyra.Economy;
using Halcyra.Storage;

namespace Brakka.Garage;

/// <summary>Room for three boosts.</summary>
public sealed class BoostStorage() : HcInternalFile(FileName)
{
    public const string FileName = "BOOSTSTORAGE";
    public const int MaxBoosts = 3;
    const ushort SerializationVersion = 1;

    readonly Boost?[] boosts = new Boost?[MaxBoosts];

    public IReadOnlyList<Boost?> Boosts => boosts;
    public int Count => boosts.Count(boost => boost.Exists());
    public bool IsFull => Count == MaxBoosts;

    public event Action<BoostStorage, Boost?>? OnBoostAdded;
    public event Action<BoostStorage, Boost?>? OnBoostRemoved;

    public Boost? GetBoost(int index) => index is >= 0 and < MaxBoosts ? boosts[index] : null;
    public bool ContainsBoost(Boost boost) => boosts.Contains(boost);

    /// <summary>
    /// Replaces what is in the place. Unlike GetBoost, it throws for an index outside 0 to 2.
    /// </summary>
    public void SetBoost(Boost? boost, int index)
    {
        boosts[index] = boost;
        OnBoostAdded.InvokeEach(this, boost);
    }

    public void AddBoost(Boost boost)
    {
        // With no free place IndexOf gives -1 and the boost isn't taken, so callers should look at
        // IsFull first.
        if (Array.IndexOf(boosts, null) is >= 0 and var free) SetBoost(boost, free);
    }

    public void RemoveBoost(Boost boost)
    {
        // Clears the first match only: A, B, A becomes empty, B, A.
        if (Array.IndexOf(boosts, boost) is >= 0 and var index) boosts[index] = null;
        OnBoostRemoved.InvokeEach(this, boost);
    }

    public override void WriteInternal(BinaryWriter writer)
    {
        writer.Write(SerializationVersion);
        writer.Write(MaxBoosts);
        for (int i = 0; i < MaxBoosts; i++)
        {
            // Empty places are written too, with an empty ID, so the count in front always matches
            // the pairs.
            writer.Write((ushort)i);
            writer.Write(boosts[i].OrNull()?.Id ?? "");
        }
    }

    public override void ReadInternal(BinaryReader reader)
    {
        ushort version = reader.ReadUInt16();
        if (version > SerializationVersion)
        {
            Log.Warning($"Unsupported BoostStorage serialization version \"{version}\".");
            return;
        }
        for (int left = reader.ReadInt32(); left > 0; left--)
        {
            int index = reader.ReadUInt16();
            string id = reader.ReadString();
            // Tested only after both values are read, so that a skipped entry leaves the reader at
            // the next one.
            if (id == "" || index >= MaxBoosts) continue;
            if (ShopManager.Instance.GetProduct(id) is Boost boost) SetBoost(boost, index);
            else Log.Warning($"Found unknown car boost \"{id}\" whilst deserializing boost storage.");
        }
    }
}
