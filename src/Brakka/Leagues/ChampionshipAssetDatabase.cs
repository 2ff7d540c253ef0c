/*
 * Ties together the databases of championships, drivers, teams, qualities and trophies, and loads
 * them one after another; all five must be assigned before Load is called.
 */
namespace Brakka.Leagues;

/// <summary>All that designers write about championships.</summary>
public sealed class ChampionshipAssetDatabase : DataAsset
{
    public ChampionshipTemplateDatabase? TemplateDatabase;
    public DriverAssetDatabase? DriverAssetDatabase;
    public TeamAssetDatabase? TeamAssetDatabase;
    public QualityDatabase? QualityDatabase;
    public TrophyDatabase? TrophyDatabase;
    public ChampionshipType? LeagueType, TournamentType;

    public void Load()
    {
        QualityDatabase!.Load();
        TemplateDatabase!.Load();
        TrophyDatabase!.Load();
        DriverAssetDatabase!.Load();
        TeamAssetDatabase!.Load();
    }

    /// <summary>
    /// Whatever isn't League gets the tournament type, so a third kind would need its own case.
    /// </summary>
    public ChampionshipType GetChampionshipType(ChampionshipTypeId id) => (id == ChampionshipTypeId.League ? LeagueType : TournamentType)!;
}
