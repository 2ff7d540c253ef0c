/*
 * Holds a driver's level and his talent for each stat, and works out the stat levels from both.
 * Expertise is the average of the talents: SetExpertise draws talents to fit it, while Load reads
 * the talents and takes the average from them. Both ways end in UpdateStats, which has to run
 * after any change of level or talent.
 */
using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>A driver's level, and how his expertise spreads over what a driver must know.</summary>
public sealed class DriverStats
{
    /// <summary>
    /// The talent for the stat with number 3 is saved under 103.
    /// </summary>
    const int LevelKey = 0, FirstStatKey = 100;

    readonly DriverStatLevel[] statLevels;

    public DriverStats() => statLevels = [.. Stats.Stats.Select(stat => new DriverStatLevel(stat, 0, 0, 0))];

    static ChampionshipManager Manager => ChampionshipManager.Instance;
    static DriverStatDatabase Stats => Manager.DriverAssetDatabase.DriverStatDatabase!;

    public int Level { get; private set; } = 1;
    public float LevelT => Math.Clamp((float)Level / Stats.MaxDriverLevel, 0, 1);

    /// <summary>0 to 1: the average of his talents; below 0 until it is set.</summary>
    public float Expertise { get; private set; } = -1;

    public Quality? Quality { get; private set; }

    public IReadOnlyList<DriverStatLevel> StatLevels => statLevels;

    /// <summary>The new level and the one before.</summary>
    public event Action<int, int>? OnLevelChanged;

    /// <summary>
    /// Works only while a stat's NumId is its index in the database's array, since statLevels is
    /// built in that order.
    /// </summary>
    public DriverStatLevel GetStatValue(DriverStat stat) => statLevels[stat.NumId];

    public void SetLevel(int newLevel, bool skipStatUpdate = false)
    {
        int previous = Level;
        if (newLevel == previous) return;
        Level = newLevel;
        // Until an expertise is set there are no talents to reckon with, so the stats wait for
        // SetExpertise.
        if (!skipStatUpdate && Expertise >= 0) UpdateStats();
        OnLevelChanged.InvokeEach(newLevel, previous);
    }

    public void SetExpertise(float expertise)
    {
        SetExpertiseAndQuality(expertise);
        GenerateProficiencies();
    }

    public void Configure(int level, float expertise)
    {
        // The stats are skipped here because SetExpertise reckons them anyway, with the new level
        // and the new talents.
        SetLevel(level, skipStatUpdate: true);
        SetExpertise(expertise);
    }

    void SetExpertiseAndQuality(float expertise) => (Expertise, Quality) = (expertise, Manager.QualityDatabase.GetQuality(expertise));

    void GenerateProficiencies()
    {
        Span<float> talents = stackalloc float[statLevels.Length];
        // The talents are to add up to expertise times their count: with 0.6 and five stats they
        // share 3, each between 0 and 1.
        RandomTools.DivideUnevenly(Expertise * talents.Length, talents, Stats.InterStatDeviationCurve[Expertise], 0, 1);
        for (int i = 0; i < talents.Length; i++) statLevels[i] = statLevels[i] with { Proficiency = talents[i] };
        UpdateStats();
    }

    void UpdateStats()
    {
        foreach (ref var entry in statLevels.AsSpan())
        {
            // With the default ranges, a driver at half the highest level with a talent of 0.5
            // starts at 3 and ends at 98, which gives 50. The LevelT passed in is the driver's;
            // the one set below is the stat's own.
            int level = entry.Stat.GetLevel(LevelT, entry.Proficiency);
            entry = entry with { Level = level, LevelT = Math.Clamp((float)level / Stats.MaxStatLevel, 0, 1) };
        }
    }

    /// <summary>
    /// Expertise isn't written, as Load gets it back from the talents. A talent becomes a byte,
    /// rounded down: 0.5 is saved as 127 and comes back as about 0.498.
    /// </summary>
    public void Save(Node node)
    {
        var attributes = node.GetIntAttributes();
        attributes.SetPackedUInt32(LevelKey, (uint)Level);
        // The hair lets a talent that was loaded be written as it was read.
        foreach (var entry in statLevels) attributes.SetByte(FirstStatKey + entry.Stat.NumId, (byte)(entry.Proficiency * 255 + 0.001f));
    }

    public void Load(Node node)
    {
        var attributes = node.GetIntAttributes();
        SetLevel((int)attributes.GetPackedUInt32(LevelKey, 0), skipStatUpdate: true);
        float sum = 0;
        foreach (ref var entry in statLevels.AsSpan())
        {
            entry = entry with { Proficiency = attributes.GetByte(FirstStatKey + entry.Stat.NumId, 0) / 255f };
            sum += entry.Proficiency;
        }
        // Not SetExpertise, which would draw new talents over those just read. The divisor is at
        // least 1, so that a driver without stats gets 0.
        SetExpertiseAndQuality(sum / Math.Max(statLevels.Length, 1));
        UpdateStats();
    }
}
