using System.Numerics;
using Runtime.Ui;

namespace Brakka.Progression;

/// <summary>A frame around something on the screen, and a line to it from the guide's box.</summary>
public sealed class TutorialPointer(Rect origin, Rect target)
{
    public Rect Origin => origin;
    public Rect Target => target;
    public bool ShowLine { get; set; } = true;

    public void SetSelectionFramePadding(float padding) => SetSelectionFramePadding(new(padding), new(padding));
    public void SetSelectionFramePadding(Vector2 min, Vector2 max) { }
    public void StopPulsate() { }
    public void Destroy() { }
}
