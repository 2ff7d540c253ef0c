/*
 * Two rewards whose prizes belong to the leagues: one for a match, one for the final place. Each
 * wraps an object from there, takes its card's text and amounts from it, and leaves the payout to
 * it. RewardManager sets that object before the reward enters RewardStorage.
 */
using Brakka.Leagues;
using Brakka.World;
using Halcyra.Economy;
using Runtime.Ui;

namespace Brakka.Progression;

/// <summary>The prize for a league's match.</summary>
public sealed class LeagueMatchReward : Reward
{
    public PendingMatchReward? MatchReward { get; set; }

    public override IReadOnlyList<CurrencyAmount> CurrencyAmounts => MatchReward?.Prize.CurrencyRewards ?? [];
    /// <summary>
    /// A draw is tested first, so only decided matches compare teams. Without a reward or a record
    /// the last text is used.
    /// </summary>
    public override string Reason => MatchReward?.Match.GetRecord() switch
    {
        { IsDraw: true } => "Honours even",
        { } played when played.WinningTeam != Career.Instance.Team => "Lost with a grin",
        _ => "League match won",
    };

    public override void ConfigureTestData()
    {
        var prize = new MatchPrize { CurrencyRewards = [new(CurrencyType.Soft, Chance.Int(100, 300))] };
        MatchReward = new(new(new League(null), [], null, null), prize);
    }

    /// <summary>
    /// Extend sets IsPaid before this runs, so the OnConsumed handler's RemoveUnpaid leaves the
    /// card in the list that ExtendRewards is walking through.
    /// </summary>
    protected override void Pay() => MatchReward?.Consume();
}

/// <summary>The prize for the final place in a league.</summary>
public sealed class LeagueReward : Reward
{
    ChampionshipRecord? record;
    ChampionshipPrize? prize;
    string leagueName = "";

    /// <summary>Counted from 1.</summary>
    public int RankingPosition { get; private set; } = -1;

    BrakkaCar? Car => record?.PrizeCar;

    public override IReadOnlyList<CurrencyAmount> CurrencyAmounts => prize?.Currency ?? [];
    /// <summary>
    /// Third place reads "Scrap League: #3", followed by the car's name if there is a prize car.
    /// </summary>
    public override string Reason => $"{leagueName}: #{RankingPosition}{(Car.OrNull() is { } car ? $" and {car.Name}" : "")}";

    public override Sprite? Picture => (Car.OrNull()?.Product.OrNull()?.Icon).OrNull() ?? ChampionshipManager.Instance.TrophyDatabase.GetPicture(prize, RankingPosition);

    public void SetRecord(ChampionshipRecord newRecord)
    {
        (record, prize, leagueName) = (newRecord, newRecord.PendingPrize, newRecord.Championship.Name);
        // -1 stands for a team without a place in the record.
        RankingPosition = record.TryGetRankingPosition(Career.Instance.Team, out int position) ? position : -1;
    }

    /// <summary>
    /// Leaves the record unset, so a fresh test card names no car and pays nothing.
    /// </summary>
    public override void ConfigureTestData() => (leagueName, prize, RankingPosition) =
        ("Scrap League", new() { Currency = [new(CurrencyType.Soft, Chance.Int(500, 2000)), new(CurrencyType.Hard, Chance.Int(5, 50))] }, Chance.Int(1, 5));

    protected override void Pay() => record?.ExtendPrizes();
}
