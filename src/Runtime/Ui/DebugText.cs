using System.Numerics;
using System.Text;
using Runtime.Drawing;

namespace Runtime.Ui;

/// <summary>Lines for developers in the top left corner. Each is seen for one frame: whoever wants it to stay says it again.</summary>
public static class DebugText
{
    static readonly StringBuilder lines = new();
    static Label? label;

    /// <summary>The part of the screen that this frame's lines may fill, from its top left corner on.</summary>
    public static Vector2 Size { get; set; } = Vector2.One;

    public static void Show(string line)
    {
        if (GameWindow.CanDraw) lines.AppendLine(line);
    }

    internal static void Update()
    {
        if (lines.Length == 0 && !label.Exists()) return;
        if (!label.Exists()) label = Make();
        label.Text = lines.ToString();
        (label.Rect.AnchorMin, label.Rect.AnchorMax) = (new(0, 1 - Size.Y), new(Size.X, 1));
        lines.Clear();
        Size = Vector2.One;
    }

    static Label Make()
    {
        var root = SceneObject.Create("DebugText");
        root.Add<Rect>();
        var canvas = root.Add<Canvas>();
        canvas.Order = int.MaxValue;
        root.Add<CanvasScaler>();
        var made = SceneObject.Create("Lines", root.Transform).Add<Label>();
        made.Rect.Fill();
        (made.Align, made.Size, made.Outline, made.IsRich, made.Wraps) = (Alignment.TopLeft, 24, 3, false, true);
        return made;
    }
}
