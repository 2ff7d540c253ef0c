using System.Numerics;
using Runtime.Drawing;

namespace Halcyra.World;

/// <summary>Moves the picture on a surface: tile by tile of a sheet, or smoothly.</summary>
public sealed class MaterialAnimator : Component
{
    public enum AnimationStyle { SheetAnimation, Smoothed }

    const string Map = "_DiffuseMap";

    public AnimationStyle Style;

    /// <summary>Tiles in a row and rows, and how many the sheet has beyond these.</summary>
    public int TilesX = 1, TilesY = 1, EmptyTilesX, EmptyTilesY;

    /// <summary>Seconds for all tiles.</summary>
    public float Duration = 1;

    /// <summary>Widths and heights of the picture in a second.</summary>
    public Vector2 SmoothedSpeed = Vector2.UnitX;

    Material? material;
    double startTime;
    Vector2 offset;

    /// <summary>The sheet begins with its first tile again.</summary>
    public void Reset() => startTime = Clock.Time;

    protected override void OnCreate() => material = Get<Renderer>().OrNull()?.OwnMaterial();
    protected override void OnStart() => Reset();

    protected override void Tick()
    {
        if (!material.Exists()) return;
        if (Style == AnimationStyle.Smoothed) offset += SmoothedSpeed * Clock.Delta;
        else ShowTile();
        material.SetOffset(Map, offset);
    }

    void ShowTile()
    {
        if (Clock.Time >= startTime + Duration) Reset();
        int tile = (int)((Clock.Time - startTime) / Duration * TilesX * TilesY);
        offset = new((float)(tile % TilesX) / (TilesX + EmptyTilesX), -(float)(tile / TilesX) / (TilesY + EmptyTilesY));
    }
}
