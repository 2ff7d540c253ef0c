/*
 * Keeps the player's challenge counts in the profile. Loading has two stages: Load gathers the
 * counts in loadedCounts, by number or, in a legacy profile, by text id; OnLoadedInternal then
 * hands them to the challenges. Save reads the challenges themselves, not loadedCounts.
 */
using Brakka.Storage;
using Halcyra.Storage;

namespace Brakka.Progression;

/// <summary>How often the player has done each challenge. The challenges take it over when the profile is in its place.</summary>
public sealed class ChallengeModule(BrakkaPlayerProfile profile) : ProfileModule(profile, "CHALLENGES")
{
    /// <summary>
    /// Saved profiles hold these keys, so other values would no longer find the counts in them.
    /// </summary>
    const int NumIdKey = 0, CountKey = 1;

    readonly Dictionary<Challenge, int> loadedCounts = [];

    protected override void Save(Node moduleNode)
    {
        var challenges = ChallengeManager.Instance.Challenges;
        for (int i = 0; i < challenges.Count; i++)
        {
            // The node's name is just the place in the list. LoadCount goes by the stored number,
            // so a changed order does no harm.
            var attributes = moduleNode.CreateNode(i.ToString()).GetIntAttributes();
            attributes.SetPackedUInt32(NumIdKey, (uint)challenges[i].NumId);
            attributes.SetPackedUInt32(CountKey, (uint)challenges[i].CompletionCount);
        }
    }

    protected override void Load(Node moduleNode)
    {
        loadedCounts.Clear();
        if (profile.IsLegacyFormatted) Log.Info("Converting legacy challenges...");
        foreach (var node in moduleNode.ChildNodes)
            if (profile.IsLegacyFormatted) LoadLegacy(node);
            else LoadCount(node);
    }

    protected override void OnLoadedInternal()
    {
        // A challenge the profile doesn't mention gets 0, so no count of an earlier profile
        // lingers. Restore raises no OnCompleted.
        foreach (var challenge in ChallengeManager.Instance.Challenges) challenge.Restore(loadedCounts.GetValueOrDefault(challenge));
    }

    void LoadCount(Node node)
    {
        var attributes = node.GetIntAttributes();
        int numId = (int)attributes.GetPackedUInt32(NumIdKey, 0);
        if (ChallengeManager.Instance.GetChallenge(numId).OrNull() is { } challenge) loadedCounts[challenge] = (int)attributes.GetPackedUInt32(CountKey, 0);
        else Log.Warning($"Found unknown challenge {numId} whilst loading the profile.");
    }

    void LoadLegacy(Node node)
    {
        // In the legacy form the node's name is the challenge's text id. Unknown ids are passed
        // over silently.
        if (ChallengeManager.Instance.GetChallenge(node.Name).OrNull() is { } challenge && node.ReadFile<ChallengeFile>() is { } file)
            loadedCounts[challenge] = file.CompletionCount;
    }
}

/// <summary>How early games wrote one.</summary>
public sealed class ChallengeFile : HcInternalFile
{
    public int CompletionCount { get; set; }

    public override void WriteInternal(BinaryWriter writer) => writer.Write(CompletionCount);
    public override void ReadInternal(BinaryReader reader) => CompletionCount = reader.ReadInt32();
}
