/*
 * Collects match results, adds them up for each team and tracks the rewards owed to the player.
 * During play, Championship hands in each finished match, then asks for a pending reward if the
 * player's team took part; at the end the prize for the final place becomes pending until
 * ExtendPrizes pays it. Loading must follow the order Load, ResolveReferences, OnLoaded: first the
 * match records are read, then the teams' sums are counted again from them, and last the pending
 * rewards are rebuilt, since they depend on the results.
 */
using Brakka.Garage;
using Brakka.Progression;
using Brakka.World;
using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>How a championship stands: what was played, each team's sums, and what the player is still to be paid.</summary>
public class ChampionshipRecord(Championship championship)
{
    /// <summary>
    /// Saves hold their values under these numbers and names, so changing one loses that value from
    /// existing saves.
    /// </summary>
    const int CompletedKey = 0, ExtendedKey = 1, WonCarKey = 2, PendingCountKey = 150;
    const string TeamsName = "T", MatchesName = "M";

    readonly List<TeamChampionshipRecord> teamRecords = [];
    readonly Database<MatchRecord> matchRecords = new();
    readonly List<PendingMatchReward> pendingMatchRewards = [];

    /// <summary>
    /// Ids wait here from Load until OnLoaded, when they can be turned into rewards.
    /// </summary>
    int[] pendingRewardIds = [];
    BrakkaCar? wonCar;

    public Championship Championship => championship;

    /// <summary>In the order of the teams.</summary>
    public IReadOnlyList<TeamChampionshipRecord> TeamRecords => teamRecords;

    /// <summary>In the order in which they were played.</summary>
    public IReadOnlyList<MatchRecord> MatchRecords => matchRecords.Records;

    /// <summary>For matches of the player, until he has claimed them.</summary>
    public IReadOnlyList<PendingMatchReward> PendingMatchRewards => pendingMatchRewards;

    public bool HasBeenCompleted { get; private set; }

    /// <summary>The prize for the final place was paid.</summary>
    public bool HasExtendedPrizes { get; private set; }

    /// <summary>That prize, from the end until it is paid.</summary>
    public ChampionshipPrize? PendingPrize { get; private set; }

    /// <summary>The car that the player gets for his place, and also afterwards the one that he got. None if he had it before.</summary>
    public BrakkaCar? PrizeCar => HasExtendedPrizes ? wonCar : GetPrize(Career.Instance.Team)?.NewCar;

    public event Action? OnPrizesExtended;

    // Teams

    public TeamChampionshipRecord? GetTeamRecord(Team team) => teamRecords.Find(record => record.Team == team);

    /// <summary>
    /// Appends without looking for earlier entries, so it must run once for a record, and after the
    /// championship has its teams.
    /// </summary>
    internal void AddTeamRecords()
    {
        foreach (var team in championship.Teams) teamRecords.Add(new(this, team));
    }

    /// <summary>Another one takes its place.</summary>
    internal void Discard()
    {
        foreach (var record in teamRecords) record.Remove();
    }

    /// <summary>The place of a team, counted from 1.</summary>
    public virtual bool TryGetRankingPosition(Team team, out int position)
    {
        // There is no ranking at this level, so GetPrize gives null unless a subclass overrides
        // one of the two.
        position = -1;
        return false;
    }

    // Matches

    public MatchRecord? GetMatchRecord(int matchId) => matchRecords.Get(matchId);

    /// <summary>A match counts once.</summary>
    internal bool AddMatchRecord(MatchRecord matchRecord)
    {
        // The refusal comes before counting, so a repeated match can't add to the sums twice. On
        // false, Championship also leaves out the reward and the event.
        if (!matchRecords.Add(matchRecord))
        {
            Log.Error($"Tried to add a match record of match {matchRecord.Match} to {championship.Name} but a record for this match already exists.");
            return false;
        }
        Count(matchRecord);
        return true;
    }

    /// <summary>
    /// Shared by live results and by loading, so both arrive at the same sums. A team that is
    /// missing or doesn't take part is logged and passed over, while the other team of the match
    /// still counts.
    /// </summary>
    void Count(MatchRecord matchRecord)
    {
        foreach (var played in matchRecord.MatchTeamRecords)
            if (played.Team is { } team && GetTeamRecord(team) is { } record) record.AddMatchRecord(matchRecord, played);
            else Log.Error($"Match {matchRecord.NumId} of {championship.Name} contains team \"{played.Team}\" which does not participate in the championship!");
    }

    // Prizes

    /// <summary>For a match of the player; none before it is played.</summary>
    public MatchPrize? GetMatchPrize(Match match)
    {
        var prizes = championship.Template.OrNull()?.MatchPrizes ?? [];
        var record = match.GetRecord();
        if (prizes.Length == 0) Log.Warning($"Tried to fetch the match reward for match {match} but the match has no prizes.");
        else if (record is null) Log.Warning($"Tried to fetch match reward for match {match} but the match has no match record (not played yet?)");
        if (prizes.Length == 0 || record is null) return null;
        // The first prize is for a win, the second for any other result. ElementAtOrDefault lets a
        // template list just one prize without an exception.
        return record.WinningTeam == Career.Instance.Team ? prizes[0] : prizes.ElementAtOrDefault(1);
    }

    /// <summary>
    /// The match must have its record by now, or GetMatchPrize finds no prize and nothing is added.
    /// A second call for a match that is still pending does nothing.
    /// </summary>
    internal void AddPendingMatchReward(Match match)
    {
        if (pendingMatchRewards.Exists(pending => pending.Match == match) || GetMatchPrize(match) is not { } prize) return;
        var reward = new PendingMatchReward(match, prize);
        pendingMatchRewards.Add(reward);
        // Once claimed, the reward leaves the list, and so the next save as well.
        reward.OnConsumed += consumed => pendingMatchRewards.Remove(consumed);
        RewardManager.AddLeagueMatchReward(reward);
    }

    /// <summary>
    /// Places count from 1 but the template's prizes from 0: the winner, at position 1, gets prize
    /// 0. A team without a place gets none.
    /// </summary>
    public virtual ChampionshipPrize? GetPrize(Team team) =>
        TryGetRankingPosition(team, out int position) ? championship.Template.OrNull()?.GetPrize(position - 1) : null;

    /// <summary>
    /// Championship checks HasBeenCompleted before it calls this, so the reward is announced once.
    /// A place without a prize announces nothing.
    /// </summary>
    internal virtual void OnCompletedInternal()
    {
        HasBeenCompleted = true;
        PendingPrize = GetPrize(Career.Instance.Team);
        if (PendingPrize is not null) RewardManager.AddLeagueReward(this);
    }

    /// <summary>Pays the prize for the final place, once.</summary>
    public void ExtendPrizes()
    {
        if (!HasBeenCompleted || HasExtendedPrizes) return;
        // Set before paying, so that a call made during the payment returns at once. Listeners are
        // told even if there was no prize to pay.
        HasExtendedPrizes = true;
        if (GetPrize(Career.Instance.Team) is { } prize) Pay(prize);
        PendingPrize = null;
        OnPrizesExtended.InvokeEach();
    }

    /// <summary>
    /// Currency is paid first, so a prize without a car, or with one that the player already owns,
    /// still pays its money.
    /// </summary>
    void Pay(ChampionshipPrize prize)
    {
        var profile = ChampionshipSystemModule.Instance.PlayerProfile;
        foreach (var amount in prize.Currency) profile.AdjustCurrencyAmount(amount);
        if (!prize.Car.Exists()) return;
        // Kept in a field because PrizeCar reads it, and no longer the prize itself, once the
        // prizes are paid.
        wonCar = prize.NewCar;
        if (wonCar.Exists()) profile.Garage.AddCarSlot(wonCar);
        else Log.Info($"Skipping championship car reward for car \"{prize.Car.Id}\" because the player already owns this car.");
    }

    public CareerChampionshipResult GenerateCareerResult()
    {
        if (!TryGetRankingPosition(Career.Instance.Team, out int position))
        {
            Log.Warning("Failed to determine the player team's ranking position whilst generating a championship result.");
            // Stands for no place, as real ones begin at 1. The career still gets its result.
            position = 0;
        }
        return new(Career.Instance.Team, position);
    }

    // Saving

    public virtual void Save(Node node)
    {
        var attributes = node.GetIntAttributes();
        attributes.SetBool(CompletedKey, HasBeenCompleted);
        attributes.SetBool(ExtendedKey, HasExtendedPrizes);
        // Written just when there is a car; Load asks for the key first and otherwise leaves
        // wonCar as it is.
        if (wonCar.Exists()) attributes.SetPackedUInt32(WonCarKey, (uint)wonCar.NumId);
        if (pendingMatchRewards.Count > 0) attributes.SetPackedUInt32s(PendingCountKey, pendingMatchRewards.Select(reward => reward.Match.NumId));
        for (int i = 0; i < teamRecords.Count; i++) teamRecords[i].Save(node.CreateNode($"{TeamsName}/{i}"));
        for (int i = 0; i < MatchRecords.Count; i++) MatchRecords[i].Save(node.CreateNode($"{MatchesName}/{i}"));
    }

    public virtual void Load(Node node)
    {
        var attributes = node.GetIntAttributes();
        HasBeenCompleted = attributes.GetBool(CompletedKey, false);
        HasExtendedPrizes = attributes.GetBool(ExtendedKey, false);
        if (attributes.HasPackedUInt32(WonCarKey)) wonCar = CarManager.Instance.GetCar((int)attributes.GetPackedUInt32(WonCarKey, 0));
        pendingRewardIds = attributes.GetPackedUInt32s(PendingCountKey);
        // A match record that can't be read comes back as null and is left out. Championship.Load
        // has already read the matches themselves.
        foreach (var matchNode in node.FindNodes(MatchesName))
            if (MatchRecord.Load(championship, matchNode) is { } matchRecord) matchRecords.Add(matchRecord);
    }

    /// <summary>The sums aren't saved: they follow from the matches.</summary>
    internal void ResolveReferences()
    {
        // Team records must exist before counting, or Count would log each team as a stranger and
        // the sums would stay empty. Each match record likewise needs its references resolved
        // before its teams can be found.
        AddTeamRecords();
        foreach (var record in MatchRecords)
        {
            record.ResolveReferences();
            Count(record);
        }
    }

    internal virtual void OnLoaded()
    {
        foreach (int id in pendingRewardIds)
            if (championship.GetMatch(id) is { } match) AddPendingMatchReward(match);
            else Log.Warning($"Failed to resolve match {id} whilst loading pending match rewards.");
        // Emptied, so that another call wouldn't go through the same ids again.
        pendingRewardIds = [];
        // PendingPrize isn't saved but follows from the two flags: completed and not yet paid
        // means that it is still owed.
        if (HasBeenCompleted && !HasExtendedPrizes) PendingPrize = GetPrize(Career.Instance.Team);
    }
}
