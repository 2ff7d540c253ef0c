namespace Brakka.Rules;

/// <summary>A deathmatch whose template has teams. It is a class of its own because modes are told apart by theirs.</summary>
public class TeamDeathmatchGameMode : DeathmatchGameMode;

public class TeamDeathmatchGameState : DeathmatchGameState;

/// <summary>The same in a league.</summary>
public sealed class LeagueMatchGameMode : TeamDeathmatchGameMode;

public sealed class LeagueMatchGameState : TeamDeathmatchGameState;
