namespace Brakka.Leagues;

public enum QualityLevel : sbyte { Poor, Common, Uncommon, Rare, Epic, Legendary }

/// <summary>How good a driver or a team is. It looks like the item quality of that name.</summary>
[NameInFiles("DriverQuality")]
public sealed class Quality : DataAsset
{
    public Halcyra.Economy.Quality? BaseQuality;
    public QualityLevel Level;

    /// <summary>The lowest expertise that has it, 0 to 1.</summary>
    public float ScoringThreshold = 0.5f;

    /// <summary>How often a driver of the market has it, beside the weights of the others.</summary>
    public float Weight = 1;

    public string Letter => BaseQuality.OrNull()?.Letter ?? "";
    public Color Color => BaseQuality.OrNull()?.Color ?? Color.White;

    /// <summary>From its own threshold to the next one.</summary>
    public (float Min, float Max) ScoreRange { get; internal set; }

    /// <summary>An expertise that has this quality.</summary>
    public float GetRandomExpertise() => Chance.Float(ScoreRange.Min, ScoreRange.Max);
}

[NameInFiles("DriverQualityDatabase")]
public sealed class QualityDatabase : DataAsset
{
    [Setting] Quality[] qualities = [];

    /// <summary>Lowest first.</summary>
    public IReadOnlyList<Quality> Qualities { get; private set; } = [];

    public void Load()
    {
        Quality[] sorted = [.. qualities];
        Array.Sort(sorted, (a, b) => a.ScoringThreshold.CompareTo(b.ScoringThreshold));
        Qualities = sorted;
        for (int i = 0; i < Qualities.Count; i++)
            Qualities[i].ScoreRange = (Qualities[i].ScoringThreshold, i + 1 < Qualities.Count ? Qualities[i + 1].ScoringThreshold : 1);
    }

    /// <summary>None below every threshold.</summary>
    public Quality? GetQuality(float normalisedLevel)
    {
        Quality? best = null;
        foreach (var quality in Qualities)
            if (quality.ScoringThreshold <= normalisedLevel) best = quality;
        return best;
    }

    public Quality? GetQuality(QualityLevel level) => Array.Find(qualities, quality => quality.Level == level);

    public Quality? GetRandomQuality() =>
        RandomTools.TryGetRandomWeightedItem(Qualities, quality => quality.Weight, out var drawn) ? drawn : null;
}
