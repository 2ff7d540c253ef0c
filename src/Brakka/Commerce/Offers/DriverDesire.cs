/*
 * Weighs how much the player would want another driver, and generates the one that an offer holds.
 * Each write of the stats adds a record to MatchCompletionHistory, which turns its records into
 * league matches per hour. GetWeightInternal multiplies the weight of that rate by the mean of
 * what the skill and level of the team add. It leaves its averages in fields, and
 * TryFillOfferProduct builds on averageExpertise, so weighing comes before filling.
 */
using System.Globalization;
using System.Numerics;
using System.Text;
using Brakka.Leagues;
using Brakka.Rules;
using Brakka.Storage;
using Halcyra.Commerce;
using Halcyra.Storage;
using Team = Brakka.Leagues.Team;

namespace Brakka.Commerce;

/// <summary>A better driver for the team: who plays many league matches with weak drivers wants one.</summary>
public sealed class DriverDesire : DesireImplementation<DriverOfferProduct, DriverOfferProductTemplate>
{
    const string HistoryNodeName = "MATCH_HISTORY";

    /// <summary>
    /// The rates that map to 0 and to 1 before the multiplier: 7.5 matches per hour give 0.5, and
    /// times 3 that is 1.5.
    /// </summary>
    public Vector2 MatchesPerHourRange = new(0, 15);
    public float MatchPerHourWeightMultiplier = 3;
    public float DriverExpertiseWeightMultiplier = 1;
    /// <summary>
    /// Falls from 1 at no expertise to 0 at full expertise, so weak drivers raise the weight.
    /// </summary>
    public Curve DriverExpertiseWeightCurve = Curve.EaseInOut(0, 1, 1, 0);
    public float DriverLevelWeightMultiplier = 1;

    // So much better than those of the team is the one that is offered.
    public float OfferedDriverExpertiseAdd = 0.1f;
    public int OfferedDriverLevelAdd = 5;

    readonly MatchCompletionHistory matches = new();
    float averageExpertise, averageLevel, matchesWeight, expertiseWeight, levelWeight;

    public override string NodeName => "DRIVER";

    static DriverAssetDatabase Drivers => ChampionshipManager.Instance.DriverAssetDatabase;

    public override void Initialize() => PlayerStatsTracker.OnStatsWritten += matches.AddMatchRecord;

    protected override float GetWeightInternal()
    {
        // Without a career team, or with a full one, the weight is 0 and the fields keep what the
        // last full weighing left in them.
        if (BrakkaPlayerProfile.Instance is not { } profile || profile.ChampionshipModule.Offline.Career.Team is not { IsAtCapacity: false } team) return 0;
        var others = team.GetActiveDrivers(excludePlayerDriver: true);
        // Dividing by the places, not by the drivers present, lets an empty place count as a
        // driver of 0: with three places and two drivers of 0.6 the average is 0.4.
        int places = Team.MaxActiveDrivers - 1;
        averageExpertise = others.Sum(driver => driver.Stats.Expertise) / places;
        averageLevel = (float)others.Sum(driver => driver.Stats.Level) / places;
        matchesWeight = Maths.InverseLerp(MatchesPerHourRange.X, MatchesPerHourRange.Y, matches.GetMatchesPerHour()) * MatchPerHourWeightMultiplier;
        expertiseWeight = DriverExpertiseWeightCurve[averageExpertise] * DriverExpertiseWeightMultiplier;
        var market = Drivers.MarketSettings;
        // The further the team lies below the player's level, the higher the weight. Were both
        // limits 5, an average 3 levels below him would give 1 - 0.2 = 0.8.
        levelWeight = (1 - Maths.InverseLerp(-market.LevelRangeMin, market.LevelRangeMax, averageLevel - profile.Level)) * DriverLevelWeightMultiplier;
        return matchesWeight * (levelWeight + expertiseWeight) * 0.5f;
    }

    protected override bool CanCreateOfferProductsInternal() => true;

    protected override bool TryFillOfferProduct(DriverOfferProduct product, int maxPrice, out int totalSoftValue)
    {
        float expertise = Math.Clamp(averageExpertise + OfferedDriverExpertiseAdd, 0, 1);
        // The cap follows the player's own level, not the team's average: at level 12 he is
        // offered 17 at most, however much the price allows.
        int level = Math.Min(Drivers.GetDriverLevel(expertise, maxPrice), BrakkaPlayerProfile.Instance!.Level + OfferedDriverLevelAdd);
        // Never reports more than the budget, so a caller that subtracts it from maxPrice doesn't
        // fall below 0.
        totalSoftValue = Math.Min(Drivers.GetDriverPrice(level, expertise), maxPrice);
        product.Driver = ChampionshipManager.Instance.GenerateDriver(level, expertise);
        return true;
    }

    /// <summary>
    /// The history needs a node of its own, because its Load takes every child of the node it gets
    /// for a record.
    /// </summary>
    public override void Save(Node node) => matches.Save(node.CreateNode(HistoryNodeName));

    public override void Load(Node node)
    {
        if (node.FindChildNode(HistoryNodeName) is { } history) matches.Load(history);
    }

    public override void AppendDebug(StringBuilder text)
    {
        base.AppendDebug(text);
        text.Append(CultureInfo.InvariantCulture, $"\t* Matches/hour weight: {matchesWeight}, matches/hour: {matches.GetMatchesPerHour()}\n")
            .Append(CultureInfo.InvariantCulture, $"\t* Driver expertise weight: {expertiseWeight}\n\t* Driver level weight: {levelWeight}\n");
    }
}

/// <summary>When the player played his last matches, in seconds of play, and which of them were for a league.</summary>
public sealed class MatchCompletionHistory
{
    const int MaxRecords = 20, MaxRecordLifetime = 7200;
    /// <summary>
    /// These keys are in saved profiles; with other numbers, Load would fall back to 0 and false
    /// for old records.
    /// </summary>
    const int TotalTimePlayedKey = 0, IsChampionshipMatchKey = 1;

    readonly List<MatchCompletionRecord> matchRecords = [];

    public void AddMatchRecord() =>
        AddMatchRecord(new(BrakkaPlayerProfile.Instance?.PlayTime ?? 0, BrakkaGameMode.Instance.OrNull()?.GameRules?.Match is not null), trimRecords: true);

    public void AddMatchRecord(MatchCompletionRecord record, bool trimRecords)
    {
        matchRecords.Add(record);
        if (trimRecords) TrimRecords();
    }

    public void TrimRecords()
    {
        // Records are appended, so the oldest are at the front: of 23 the first 3 go. The Max
        // keeps the count from turning negative, at which RemoveRange throws.
        matchRecords.RemoveRange(0, Math.Max(matchRecords.Count - MaxRecords, 0));
        // Before 7200 seconds of play nothing can be too old, and the check keeps the subtraction
        // from going below 0. At 9000, records of 1800 and earlier go.
        if (BrakkaPlayerProfile.Instance?.PlayTime is >= MaxRecordLifetime and var now)
            matchRecords.RemoveAll(record => record.TotalTimePlayed <= now - MaxRecordLifetime);
    }

    /// <summary>Only those of leagues; the others merely tell how long he has played.</summary>
    public float GetMatchesPerHour()
    {
        // One record spans no time to divide by, so the count itself is the answer, whatever the
        // record's flag.
        if (matchRecords.Count <= 1) return matchRecords.Count;
        // Widened to long, as unsigned numbers would wrap if the last stamp were below the first;
        // the Max makes that 0. From 1800 to 9000 is 2 hours, so 10 league matches give 5.
        float hours = Math.Max(0, (long)matchRecords[^1].TotalTimePlayed - matchRecords[0].TotalTimePlayed) / 3600f;
        return hours == 0 ? 0 : matchRecords.Count(record => record.IsChampionshipMatch) / hours;
    }

    public void Save(Node node)
    {
        for (int i = 0; i < matchRecords.Count; i++)
        {
            var attributes = node.CreateNode($"{i}").GetIntAttributes();
            attributes.SetPackedUInt32(TotalTimePlayedKey, matchRecords[i].TotalTimePlayed);
            attributes.SetBool(IsChampionshipMatchKey, matchRecords[i].IsChampionshipMatch);
        }
    }

    public void Load(Node node)
    {
        // The order of the children becomes that of the list, on which both the trimming and the
        // rate depend. Trimming waits until all are in.
        matchRecords.Clear();
        foreach (var child in node.ChildNodes)
        {
            var attributes = child.GetIntAttributes();
            AddMatchRecord(new(attributes.GetPackedUInt32(TotalTimePlayedKey, 0), attributes.GetBool(IsChampionshipMatchKey, false)), trimRecords: false);
        }
        TrimRecords();
    }
}

/// <summary>
/// TotalTimePlayed is the profile's play time when the record was made, not the length of the
/// match.
/// </summary>
public readonly record struct MatchCompletionRecord(uint TotalTimePlayed, bool IsChampionshipMatch);
