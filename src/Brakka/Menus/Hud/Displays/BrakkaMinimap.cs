using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Shows everybody in his colour, the player himself large and white, and wrecks in the dark.</summary>
public sealed class BrakkaMinimap : Minimap
{
    public Color PlayerSpriteDeathColor = new(0, 0, 0, 0.5f), OwnColor = Color.White;
    public float OwnScale = 1.5f;
    public Sprite? GoalSprite;
    public Color GoalColor = Color.White;

    Indicator? goalMark;

    /// <summary>Where the player wants to go next, like the flag. He sees it all the time, if need be at the rim.</summary>
    public void MarkGoal(Transform? goal)
    {
        if (!Object.IsActive) return; // This arena has no map.
        if (goalMark is not null) DestroyIndicator(goalMark);
        goalMark = goal.Exists() ? CreateIndicator(goal, GoalSprite, GoalColor) : null;
        if (goalMark is not null) goalMark.StaysInFrame = true;
    }

    protected override void UpdateIndicator(Indicator indicator)
    {
        base.UpdateIndicator(indicator);
        if (indicator.Player is BrakkaPlayerState player && player.Exists())
            indicator.Image.Color = player.Car.OrNull()?.IsAlive != true ? PlayerSpriteDeathColor : player.IsLocalPlayer ? OwnColor : player.Color.OnDark();
    }

    protected override Indicator CreatePlayerIndicator(PlayerState player)
    {
        var indicator = base.CreatePlayerIndicator(player);
        if (player.IsLocalPlayer) indicator.Image.Transform.LocalScale *= OwnScale;
        return indicator;
    }
}
