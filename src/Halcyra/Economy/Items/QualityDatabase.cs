using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Economy;

/// <summary>The qualities that follow from a level, lowest first.</summary>
[NameInFiles("ItemQualityDatabase")]
public sealed class QualityDatabase : DataAsset
{
    [Setting] Quality[] qualities = [];

    readonly Database<Quality> database = new();

    public IReadOnlyList<Quality> Qualities { get; private set; } = [];

    public Quality? GetQuality(int id) => database.Get(id);

    public bool TryGetQuality(int id, [NotNullWhen(true)] out Quality? quality) => database.TryGet(id, out quality);

    /// <summary>None for a level below every threshold.</summary>
    public Quality? GetQuality(float level) => Qualities.LastOrDefault(quality => !(quality.ScoringThreshold > level));

    public void Load()
    {
        var sorted = qualities.Where(quality => quality.UseScoring).ToArray();
        Array.Sort(sorted, (a, b) => a.ScoringThreshold.CompareTo(b.ScoringThreshold)); // An OrderBy for floats takes 4 ms of the start to compile.
        Qualities = sorted;
        database.Clear();
        for (int i = 0; i < Qualities.Count; i++)
        {
            var quality = Qualities[i];
            quality.ScoreRange = (quality.ScoringThreshold, i + 1 < Qualities.Count ? Qualities[i + 1].ScoringThreshold : 1);
            if (quality.NumId > 0) database.Add(quality);
            else Log.Warning($"Found unregistered quality \"{quality.Name}\".", quality);
        }
    }
}
