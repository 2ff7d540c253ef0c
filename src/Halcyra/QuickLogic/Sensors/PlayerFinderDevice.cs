using Halcyra.Sessions;

namespace Halcyra.QuickLogic;

/// <summary>Knows what the player of this screen drives, or walks in.</summary>
public sealed class PlayerFinderDevice : Device
{
    [QlOutput("Player")] public QlComponent Player = new();

    protected override void Tick()
    {
        base.Tick();
        if (GameState.Instance.OrNull() is { } game) Player.Value = game.LocalPlayerPawn.OrNull();
    }
}
