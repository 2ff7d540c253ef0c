using System.Numerics;
using Runtime.Drawing;
using Runtime.Ui;

namespace Halcyra.Toolkit;

/// <summary>Shapes for developers. Each is seen for one frame.</summary>
public static class GizmoHelper
{
    const float ArrowWidth = 0.05f, ArrowHead = 0.2f;

    /// <summary>Of everything that is drawn from now on.</summary>
    public static Color Color { get; set; } = Color.White;

    public static void DrawCube(Vector3 center, Vector3 size, Quaternion rotation) => DebugBoxes.Show(PlaceOf(center, size, rotation), Color);

    public static void DrawWireCube(Vector3 center, Vector3 size, Quaternion rotation) =>
        DebugBoxes.Show(PlaceOf(center, size, rotation), Color, isWire: true);

    public static void DrawBorderedCube(Vector3 center, Vector3 size, Quaternion rotation)
    {
        DrawCube(center, size, rotation);
        DrawWireCube(center, size, rotation);
    }

    public static void DrawArrow(Vector3 from, Vector3 to)
    {
        var rotation = Maths.LookRotation(to - from);
        DrawCube((from + to) / 2, new(ArrowWidth, ArrowWidth, Vector3.Distance(from, to)), rotation);
        DrawCube(to, new(ArrowHead), rotation);
    }

    static Matrix4x4 PlaceOf(Vector3 center, Vector3 size, Quaternion rotation) =>
        Matrix4x4.CreateScale(size) * Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(center);
}

public static class GuiHelper
{
    /// <summary>A text in the top left corner, for one frame, within the given parts of the screen.</summary>
    public static void DrawDebugText(string text, float width = 0.4f, float height = 1)
    {
        DebugText.Size = new(width, height);
        DebugText.Show(text);
    }
}
