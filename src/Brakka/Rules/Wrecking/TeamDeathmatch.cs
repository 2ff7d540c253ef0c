namespace Brakka.Rules;

/// <summary>A deathmatch whose template has teams. It is a class of its own because modes are told apart by theirs.</summary>
public sealed class TeamDeathmatchGameMode : DeathmatchGameMode;

public sealed class TeamDeathmatchGameState : DeathmatchGameState;
