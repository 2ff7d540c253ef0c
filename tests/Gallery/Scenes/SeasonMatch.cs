using Brakka.Leagues;

namespace Gallery.Scenes;

/// <summary>A match of a league: its teams by name, and the player's own marked.</summary>
sealed class SeasonMatch : MatchScene
{
    public override float Seconds => 0.4f;

    public override void Turn(int picture)
    {
        Chance.Seed(7);
        var manager = ChampionshipManager.Instance;
        Play(() => manager.StartNextMatch(League.Generate(manager.ChampionshipAssetDatabase!.TemplateDatabase!.LeagueTemplates[1])), () => Drive(50));
    }
}
