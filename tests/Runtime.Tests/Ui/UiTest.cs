using System.Numerics;
using Runtime.Devices;
using Runtime.Ui;

namespace Tests;

/// <summary>A canvas of 1920 x 1080 units that covers the screen, and a mouse to work it with.</summary>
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
        var events = SceneObject.Create("Events");
        events.Add<EventSystem>();
        events.Add<PointerModule>();
    }

    protected static void MoveTo(float x, float y = 50)
    {
        Input.Mouse.MoveTo(new(x, y));
        FrameLoop.Step(0.02);
    }

    protected static void Press()
    {
        Input.Mouse.Buttons.Press(0);
        FrameLoop.Step(0.02);
    }

    protected static void Release()
    {
        Input.Mouse.Buttons.Release(0);
        FrameLoop.Step(0.02);
    }

    /// <summary>Puts the mouse on a point of a rectangle, 0 to 1 from its lower left corner.</summary>
    protected static void MoveTo(Component target, float x = 0.5f, float y = 0.5f)
    {
        var rect = target.Get<Rect>()!;
        var point = rect.ToScreen(rect.Area.Min + rect.Size * new Vector2(x, y));
        MoveTo(point.X, point.Y);
    }

    protected static void Click(Component target)
    {
        MoveTo(target);
        Press();
        Release();
    }

    /// <summary>A copy of a base template.</summary>
    protected T Show<T>(string template, Rect? parent = null) where T : Component
    {
        var shown = SceneObject.Instantiate(Assets.Find<T>("UI/" + template)!, (parent.OrNull() ?? Canvas).Transform);
        UiLayout.Update();
        return shown;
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
