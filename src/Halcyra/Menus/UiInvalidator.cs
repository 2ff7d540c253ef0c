/*
 * Waits for changes of screen, orientation, size or scale to settle before it rebuilds. Tick and
 * OnSizeChanged turn those changes that InvalidationTriggers selects into InvalidateUi, which
 * notes the frame; Tick calls Rebuild once enough frames have passed without another. OnStart
 * records the first values and builds once without waiting.
 */
using System.Numerics;
using Runtime.Devices;
using Runtime.Ui;

namespace Halcyra.Menus;

[Flags]
public enum UiInvalidationTriggers { None, ScreenResized = 1, ScreenOrientationChanged = 2, RectTransformDimensionsChanged = 4, ScaleChanged = 8 }

/// <summary>Has something built anew once what it depends on has changed and come to rest.</summary>
public class UiInvalidator : Component, ISizeListener
{
    const float SameScale = 0.001f;

    public UiInvalidationTriggers InvalidationTriggers;

    /// <summary>Frames between the last change and the rebuild.</summary>
    public int RebuildDelayFrames = 2;

    /// <summary>
    /// An invalidationFrame of -1 means that no rebuild is due.
    /// </summary>
    int invalidationFrame = -1, lastRebuildFrame = -1;
    (int Width, int Height) screenSeen;
    bool wasUpright;
    Vector3 scaleSeen;

    public event Action? OnInvalidated;
    public event Action? OnRebuildLayout;

    protected override void OnStart()
    {
        (screenSeen, wasUpright, scaleSeen) = ((Screen.Width, Screen.Height), UiManager.IsUpright, Transform.WorldScale);
        Rebuild();
    }

    void Rebuild()
    {
        (invalidationFrame, lastRebuildFrame) = (-1, Clock.Frame);
        // The pending frame is cleared before this, so an invalidation made during the rebuild is
        // kept and leads to another one.
        RebuildLayout();
        OnRebuildLayout.InvokeEach();
    }

    /// <summary>For a subclass; others listen to <see cref="OnRebuildLayout"/>.</summary>
    protected virtual void RebuildLayout() { }

    public void InvalidateUi()
    {
        // Several causes in one frame raise OnInvalidated once. A later frame moves the wait
        // forward: with a delay of 2, changes in frames 10 and 11 give one rebuild in frame 13.
        if (invalidationFrame == Clock.Frame) return;
        invalidationFrame = Clock.Frame;
        OnInvalidated.InvokeEach();
    }

    protected override void Tick()
    {
        var (screen, scale) = ((Screen.Width, Screen.Height), Transform.WorldScale);
        if (screen != screenSeen && Has(UiInvalidationTriggers.ScreenResized)) InvalidateUi();
        if (wasUpright != UiManager.IsUpright && Has(UiInvalidationTriggers.ScreenOrientationChanged)) InvalidateUi();
        (screenSeen, wasUpright) = (screen, UiManager.IsUpright);
        // The scale seen moves only when this fires, so slow drift adds up: three steps of 0.0004
        // make 0.0012 and pass the limit.
        if (Has(UiInvalidationTriggers.ScaleChanged) && Vector3.Distance(scale, scaleSeen) >= SameScale)
        {
            scaleSeen = scale;
            InvalidateUi();
        }
        if (invalidationFrame >= 0 && Clock.Frame - invalidationFrame >= RebuildDelayFrames) Rebuild();
    }

    /// <summary>Not when the rebuild itself has changed the size.</summary>
    void ISizeListener.OnSizeChanged()
    {
        // After a rebuild in frame 20, size changes in frames 20 and 21 are ignored; otherwise a
        // rebuild could set off the next one without end.
        if (Has(UiInvalidationTriggers.RectTransformDimensionsChanged) && Clock.Frame - lastRebuildFrame >= 2) InvalidateUi();
    }

    bool Has(UiInvalidationTriggers trigger) => InvalidationTriggers.HasFlag(trigger);
}
