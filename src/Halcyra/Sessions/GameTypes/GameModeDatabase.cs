namespace Halcyra.Sessions;

/// <summary>All game modes, in the order in which they are offered.</summary>
public sealed class GameModeDatabase : DataAsset
{
    public GameMode[] GameModes = [];
}
