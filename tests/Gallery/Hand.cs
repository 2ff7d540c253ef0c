using System.Numerics;
using Runtime.Devices;
using Runtime.Ui;

namespace Gallery;

/// <summary>Works the controls of a menu with the mouse and the keyboard, one step a frame.</summary>
sealed class Hand
{
    readonly Queue<Action> steps = new([() => { }]); // In the first frame nothing has its place yet.

    public void Step()
    {
        if (steps.Count > 0) steps.Dequeue()();
    }

    public Hand Click(SceneObject target) => Drag(target, new(0.5f), new(0.5f));

    /// <summary>From one point of it to another, 0 to 1 from the lower left corner.</summary>
    public Hand Drag(SceneObject target, Vector2 from, Vector2 to)
    {
        steps.Enqueue(() => Input.Mouse.MoveTo(PointOf(target, from)));
        steps.Enqueue(() => Input.Mouse.Buttons.Press(0));
        if (from != to) steps.Enqueue(() => Input.Mouse.MoveTo(PointOf(target, (from + to) / 2)));
        steps.Enqueue(() => Input.Mouse.MoveTo(PointOf(target, to)));
        steps.Enqueue(() => Input.Mouse.Buttons.Release(0));
        return this;
    }

    /// <summary>Carries something to another object and doesn't let go.</summary>
    public Hand Hold(SceneObject target, SceneObject over)
    {
        steps.Enqueue(() => Input.Mouse.MoveTo(PointOf(target, new(0.5f))));
        steps.Enqueue(() => Input.Mouse.Buttons.Press(0));
        steps.Enqueue(() => Input.Mouse.MoveTo(PointOf(over, new(0.4f))));
        return this;
    }

    public Hand Type(string text)
    {
        foreach (char letter in text) steps.Enqueue(() => Input.Keyboard.Type(letter.ToString()));
        return this;
    }

    static Vector2 PointOf(SceneObject target, Vector2 share)
    {
        var rect = target.Get<Rect>()!;
        return rect.ToScreen(rect.Area.Min + rect.Size * share);
    }
}
