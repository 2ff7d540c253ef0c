using Brakka.Leagues;

namespace Brakka.Menus;

/// <summary>A screen of the league that the player takes part in. Whenever it is seen again, it shows how that stands now.</summary>
public abstract class LeagueMenu : BrakkaMenu
{
    /// <summary>None only where a screen is looked at by itself.</summary>
    protected League? League { get; private set; }

    protected override void OnGainedFocus()
    {
        base.OnGainedFocus();
        ShowLeague(Career.Instance.GetActiveChampionship<League>());
    }

    void ShowLeague(League? league)
    {
        if (league is null) return;
        League = league;
        UpdateUi(league);
    }

    protected abstract void UpdateUi(League league);

    /// <summary>A league in mid-season, if the player has none.</summary>
    public override void ShowSample()
    {
        if (League is null) ShowLeague(CreateSample());
    }

    static League CreateSample()
    {
        var league = League.Generate(ChampionshipManager.Instance.ChampionshipAssetDatabase!.TemplateDatabase!.LeagueTemplates[1]);
        for (int played = 0; played < 2; played++) league.SimulateMatchCompletion();
        return league;
    }
}
