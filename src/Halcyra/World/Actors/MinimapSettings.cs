using Runtime.Ui;

namespace Halcyra.World;

/// <summary>How a level looks from above.</summary>
public sealed class MinimapSettings
{
    /// <summary>What the middle of the map shows.</summary>
    public Transform? Anchor;
    public Sprite? MapSprite;
    public float MapSize = 100;
    public float MetreToPixelRatio = 1;
    public float Zoom = 1;
}
