/*
 * Recolours and resizes the indicators that the base Minimap makes. Size is set once, when a
 * player's indicator is created; colour is chosen again at each update, because a car can be
 * wrecked or replaced in between.
 */
using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.Sessions;

namespace Brakka.Menus;

/// <summary>Shows everybody in his colour, the player himself large and white, and wrecks in the dark.</summary>
public sealed class BrakkaMinimap : Minimap
{
    public Color PlayerSpriteDeathColor = new(0, 0, 0, 0.5f), OwnColor = Color.White;
    public float OwnScale = 1.5f;

    protected override void UpdateIndicator(Indicator indicator)
    {
        base.UpdateIndicator(indicator);
        // A player without a car gets the death colour too, since null is not true.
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
