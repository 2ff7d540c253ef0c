namespace Brakka.Leagues;

/// <summary>There is none to play yet; one that a profile holds is kept.</summary>
public sealed class Tournament(TournamentTemplate? template) : Championship(template)
{
    public override ChampionshipTypeId TypeId => ChampionshipTypeId.Tournament;
}
