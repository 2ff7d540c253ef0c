namespace Halcyra.Sessions;

/// <summary>What one mode needs to know of one level. It lies in the level, below its <see cref="World.WorldSettings"/>.</summary>
public abstract class GameModeWorldSettings : Component;
