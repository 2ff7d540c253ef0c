using System.Numerics;
using System.Runtime.InteropServices;

namespace Runtime.Drawing;

public enum EffectShape { Soft, Smoke, Spark, Chip, Ring, Band, Blob, Star }

/// <summary>How bright an effect is drawn: covering what is behind it, or adding light to it.</summary>
readonly record struct EffectPaint(Vector4 Light)
{
    /// <param name="glow">0 is matter in the light of the scene; above that it shines by itself, so many times as bright.</param>
    /// <param name="density">How much of what is behind it a shining one hides.</param>
    public static EffectPaint Of(Color color, float glow, Vector3 sceneLight, float density = 0.15f) =>
        glow > 0 ? new(new(color.Linear() * color.A * glow, color.A * density)) : new(new(color.Linear() * sceneLight * color.A, color.A));
}

/// <summary>The particles, trails and lines of a frame, as quads for one drawing call.</summary>
sealed class EffectList
{
    [StructLayout(LayoutKind.Sequential)]
    public record struct Corner(Vector3 Position, Vector4 Color, Vector3 Shape);

    readonly List<Corner> corners = [];

    public Vector3 Eye { get; private set; }
    public Vector3 Right { get; private set; }
    public Vector3 Up { get; private set; }

    /// <summary>What falls on matter in the air.</summary>
    public Vector3 SceneLight { get; private set; }

    public ReadOnlySpan<Corner> Corners => CollectionsMarshal.AsSpan(corners);

    public void Begin(Camera camera)
    {
        corners.Clear();
        (Eye, Right, Up) = (camera.Transform.Position, camera.Transform.Right, camera.Transform.Up);
        SceneLight = Light.Current.Linear * 0.24f + Sky.Current.Horizon.Linear() * 0.7f;
    }

    /// <param name="right">Half its width.</param>
    /// <param name="up">Half its height.</param>
    public void AddQuad(Vector3 center, Vector3 right, Vector3 up, EffectPaint paint, EffectShape shape, float seed = 0)
    {
        float kind = KindOf(shape, seed);
        corners.Add(new(center - right - up, paint.Light, new(-1, -1, kind)));
        corners.Add(new(center + right - up, paint.Light, new(1, -1, kind)));
        corners.Add(new(center + right + up, paint.Light, new(1, 1, kind)));
        corners.Add(new(center - right + up, paint.Light, new(-1, 1, kind)));
    }

    /// <summary>A piece of a band between two places across it.</summary>
    public void AddBand(Vector3 from, Vector3 fromSide, EffectPaint fromPaint, Vector3 to, Vector3 toSide, EffectPaint toPaint)
    {
        float kind = KindOf(EffectShape.Band, 0);
        corners.Add(new(from - fromSide, fromPaint.Light, new(0, -1, kind)));
        corners.Add(new(to - toSide, toPaint.Light, new(0, -1, kind)));
        corners.Add(new(to + toSide, toPaint.Light, new(0, 1, kind)));
        corners.Add(new(from + fromSide, fromPaint.Light, new(0, 1, kind)));
    }

    /// <summary>Both in one number, a little off the whole ones: the graphics card blends it between the corners.</summary>
    static float KindOf(EffectShape shape, float seed) => (float)shape + 0.01f + seed * 0.98f;
}
