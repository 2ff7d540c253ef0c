using System.Numerics;
using Runtime.Ui;

namespace Tests;

/// <summary>A canvas of 1920 x 1080 units that covers the screen.</summary>
public abstract class UiTest : RuntimeTest
{
    protected readonly Rect Canvas;

    protected UiTest()
    {
        var screen = new SceneObject("Canvas");
        screen.Add<Rect>();
        screen.Add<Canvas>();
        screen.Add<CanvasScaler>();
        screen.Add<GraphicRaycaster>();
        Canvas = SceneObject.Instantiate(screen).Get<Rect>()!;
    }

    /// <summary>A rectangle below another one, as a file would state it.</summary>
    protected static Rect Make(Rect parent, string name = "Box", params (string Field, float Value)[] sides)
    {
        var template = new SceneObject(name);
        var rect = template.Add<Rect>();
        foreach (var (field, value) in sides) ClassInfo.Of(typeof(Rect)).Settings[field].SetValue(rect, value);
        return SceneObject.Instantiate(template, parent.Transform).Get<Rect>()!;
    }

    /// <summary>Left, bottom, width and height within the canvas.</summary>
    protected string Place(Rect rect)
    {
        var corner = Canvas.Transform.ToLocal(rect.Transform.ToWorld(new(rect.Area.Min, 0))) + new Vector3(Canvas.Size / 2, 0);
        return FormattableString.Invariant($"{corner.X:0.#} {corner.Y:0.#} {rect.Width:0.#} {rect.Height:0.#}");
    }
}
