/*
 * Keeps at most one slot per mission for a player profile and stores each slot as a file under the
 * module's node. Load rebuilds the list from those files, and Save writes it back. Each slot goes
 * through WriteInternal and ReadInternal, which must agree on fields, types and order.
 */
using Halcyra.Storage;

namespace Brakka.Progression;

/// <summary>What the player has reached in missions.</summary>
public sealed class MissionModule(PlayerProfile profile) : ProfileModule(profile, "MISSIONS")
{
    readonly List<MissionSlot> missionSlots = [];

    public MissionSlot? GetMissionSlot(Mission mission) => missionSlots.Find(slot => slot.Mission == mission);

    public void AddMissionSlot(MissionSlot slot)
    {
        // The first slot for a mission wins; a second is logged and dropped, also while loading.
        if (GetMissionSlot(slot.Mission!) is null) missionSlots.Add(slot);
        else Log.Warning($"Tried to add a mission slot for mission \"{slot.Mission!.Id}\" but a mission slot for that mission already exists!");
    }

    protected override void Save(Node moduleNode)
    {
        foreach (var slot in missionSlots) moduleNode.AddFile(slot);
    }

    protected override void Load(Node moduleNode)
    {
        missionSlots.Clear();
        // A slot whose Mission wasn't resolved is skipped, so the other members may rely on it
        // being set.
        foreach (var node in moduleNode.ChildNodes)
            if (node.ReadFile<MissionSlot>() is { } slot && slot.Mission.Exists()) AddMissionSlot(slot);
    }
}

/// <summary>What he has reached in one of them.</summary>
public sealed class MissionSlot : HcInternalFile
{
    const ushort SerializationVersion = 1;

    public MissionSlot() { }
    public MissionSlot(Mission mission) : base(mission.Id) => Mission = mission;

    /// <summary>None when there is no such mission any more.</summary>
    public Mission? Mission { get; private set; }

    public int CompletionCount { get; set; }

    /// <summary>The best place; 0 for none.</summary>
    public int HighestRanking { get; set; }

    public override void WriteInternal(BinaryWriter writer)
    {
        writer.Write(SerializationVersion);
        writer.Write(Mission!.Id);
        writer.Write(CompletionCount);
        // Takes two bytes, so only 0 to 65535 comes back unchanged.
        writer.Write((ushort)HighestRanking);
    }

    public override void ReadInternal(BinaryReader reader)
    {
        ushort version = reader.ReadUInt16();
        if (version > SerializationVersion)
        {
            Log.Warning($"Unsupported mission slot serialization version \"{version}\".");
            // Mission is still unset here, which makes Load drop the slot.
            return;
        }
        // The reads below run left to right: four bytes of count, then two of ranking.
        Mission = MissionManager.GetMission(reader.ReadString());
        (CompletionCount, HighestRanking) = (reader.ReadInt32(), reader.ReadUInt16());
    }
}
