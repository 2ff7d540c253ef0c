using System.Globalization;
using Brakka.Leagues;
using Brakka.Menus;
using Brakka.Progression;
using Brakka.Rules;
using Brakka.Storage;
using Halcyra.Economy;

namespace PowerCut.Trials;

/// <summary>
/// From the whistle of a league's match over podium and cards to the table: result, prize and next match are all there, or the
/// match is still to be played.
/// </summary>
public sealed class LeagueMatches : Trial
{
    static int Dollars => BrakkaPlayerProfile.Instance!.GetCurrencyAmount(CurrencyType.Soft);
    static League? League => Career.Instance.GetActiveChampionship<League>();

    public override double Seconds => 14;

    /// <summary>The last note tells of the match that was just played: its league, its number, and the dollars before its whistle.</summary>
    public override string Compare()
    {
        if (Notes.LastOrDefault()?.Split(' ').Select(number => int.Parse(number, CultureInfo.InvariantCulture)).ToArray() is not [var leagueId, var matchId, var before]) return "nothing played";
        if (League is not { } league || league.NumId != leagueId) return "the season is over";
        var match = league.GetMatch(matchId)!;
        bool isPending = league.Record.PendingMatchRewards.Any(reward => reward.Match == match);
        Demand(!isPending || match.HasBeenPlayed, "There is a prize for a match that wasn't played.");
        if (!match.HasBeenPlayed)
        {
            Demand(league.Record.NextMatch == match, "The match is neither played nor the next one.");
            Demand(Dollars == before, $"It isn't played, but {Dollars - before} dollars came.");
            return "still to be played";
        }
        Demand(league.Record.NextMatch != match, "The match was played, and is the next one.");
        Demand(isPending == (Dollars == before), $"{Dollars - before} dollars came, and the prize {(isPending ? "waits" : "is gone")}.");
        return isPending ? "played, the prize waits" : "played and paid";
    }

    /// <summary>The player leads when the whistle blows.</summary>
    public override IEnumerator<Wait> Prepare()
    {
        yield return Wait.For(AcceptUntil<MainMenu>());
        if (League is { Record.HasBeenCompleted: true } over) over.Close();
        var league = League ?? League.Generate(ChampionshipManager.Instance.ChampionshipAssetDatabase!.TemplateDatabase!.LeagueTemplates[0]);
        ChampionshipManager.Instance.StartNextMatch(league);
        while (BrakkaGameState.Instance.OrNull() is not { RoundManager.HasGo: true } match || !match.LocalCar.Exists()) yield return Wait.Frame;
        BrakkaGameState.Instance!.LocalPlayer!.Team!.Score = 3;
        RetentionManager.Instance.SetActiveDailies([]); // Their money comes by itself.
        Note(string.Create(CultureInfo.InvariantCulture, $"{league.NumId} {league.Record.NextMatch!.NumId} {Dollars}"));
    }

    public override IEnumerator<Wait> Play()
    {
        BrakkaGameState.Instance!.RoundManager.EndRound();
        yield return Wait.For(AcceptUntil<LeagueOverviewMenu>());
        yield return Wait.RealSeconds(60);
    }
}
