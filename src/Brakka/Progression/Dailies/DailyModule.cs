/*
 * Saves the active dailies with the profile, one DailyFile for each, and brings them back in two
 * steps. Load only reads the nodes into a list; OnLoadedInternal later hands that list to
 * RetentionManager and restores the progress. DailyFile holds a copy of a daily's state, and its
 * reader must follow the order of its writer.
 */
using Halcyra.Storage;

namespace Brakka.Progression;

/// <summary>The dailies of the day, and how far the player is. They are taken over when the profile is in its place.</summary>
public sealed class DailyModule(PlayerProfile profile) : ProfileModule(profile, "DAILIES")
{
    readonly List<(Daily Daily, DailyFile File)> loaded = [];

    protected override void Save(Node moduleNode)
    {
        foreach (var daily in RetentionManager.Instance.ActiveDailies) moduleNode.AddFile(new DailyFile(daily));
    }

    protected override void Load(Node moduleNode)
    {
        loaded.Clear();
        // A node is named after the Id of its daily. Unknown ones are dropped with a warning; a
        // known one whose file reads as null starts with no progress.
        foreach (var node in moduleNode.ChildNodes)
            if (RetentionManager.Instance.GetDaily(node.Name).OrNull() is { } daily) loaded.Add((daily, node.ReadFile<DailyFile>() ?? new()));
            else Log.Warning($"Found a daily file with unknown daily ID \"{node.Name}\".");
    }

    protected override void OnLoadedInternal()
    {
        // The order matters. SetActiveDailies resets each daily, so restoring earlier would be
        // wiped out. All are restored before any is completed, because completing one makes
        // RetentionManager ask whether the whole set is done.
        RetentionManager.Instance.SetActiveDailies(loaded.ConvertAll(saved => saved.Daily));
        foreach (var (daily, file) in loaded) daily.Restore(file.HasBeenCompleted, file.Completions);
        // Catches a daily whose challenges all have a count but which wasn't marked as completed.
        // One already marked returns at once and isn't paid again.
        foreach (var (daily, _) in loaded) daily.CompleteIfDone();
    }
}

/// <summary>One daily of the day, as it is saved.</summary>
public sealed class DailyFile : HcInternalFile
{
    const ushort SerializationVersion = 1;

    public DailyFile() { }

    public DailyFile(Daily daily) : base(daily.Id)
    {
        HasBeenCompleted = daily.HasBeenCompleted;
        foreach (var challenge in daily.Challenges) Completions[challenge.Id] = daily.GetChallengeCompletionCount(challenge);
    }

    public bool HasBeenCompleted { get; private set; }
    public Dictionary<string, int> Completions { get; } = [];

    public override void WriteInternal(BinaryWriter writer)
    {
        writer.Write(SerializationVersion);
        writer.Write(HasBeenCompleted);
        writer.Write(Completions.Count);
        foreach (var (id, count) in Completions)
        {
            writer.Write(id);
            writer.Write(count);
        }
    }

    /// <summary>One of a later game begins anew.</summary>
    public override void ReadInternal(BinaryReader reader)
    {
        ushort version = reader.ReadUInt16();
        if (version > SerializationVersion)
        {
            Log.Warning($"Unsupported DailyFile serialization version \"{version}\". Max supported version: {SerializationVersion}.");
            return;
        }
        HasBeenCompleted = reader.ReadBoolean();
        for (int left = reader.ReadInt32(); left > 0; left--)
        {
            // Id and count are both read before the id is checked, so that skipping an unknown
            // challenge leaves the reader at the next pair.
            string id = reader.ReadString();
            int count = reader.ReadInt32();
            if (ChallengeManager.Instance.GetChallenge(id).Exists()) Completions[id] = count;
            else Log.Warning($"Found unknown challenge \"{id}\" in daily file \"{MetaNode?.Name}\".");
        }
    }
}
