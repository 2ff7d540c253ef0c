using Brakka.Rules;
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Shows everybody in his colour, and wrecks in the dark.</summary>
public sealed class BrakkaMinimap : Minimap
{
    public Color PlayerSpriteDeathColor = new(0, 0, 0, 0.5f);

    protected override void UpdateIndicator(Indicator indicator)
    {
        base.UpdateIndicator(indicator);
        if (indicator.Player is BrakkaPlayerState player && player.Exists())
            indicator.Image.Color = player.Car.OrNull()?.IsAlive == true ? player.Color : PlayerSpriteDeathColor;
    }
}
