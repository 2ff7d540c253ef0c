using System.Numerics;
using Runtime.Devices;

namespace Runtime.Ui;

/// <summary>The UI's two places in a frame: events at the beginning, layout at the end.</summary>
static class UiFrame
{
    static Vector2 screenSeen;
    static int treeSeen = -1;
    static bool mustGather = true;

    public static Vector2 ScreenSize => new(Screen.Width, Screen.Height);

    /// <summary>Grows when all canvases look different than before.</summary>
    public static int Version { get; private set; }

    public static void Redraw() => Version++;

    /// <summary>Something in a rectangle looks different: its canvas is painted anew, but none of the others.</summary>
    public static void Redraw(Rect rect)
    {
        if (rect.Canvas.Exists()) rect.Canvas.Changes++;
    }

    /// <summary>Something was switched on or off, covered or uncovered.</summary>
    public static void Recollect() => mustGather = true;

    public static void HandleEvents()
    {
        if (screenSeen == ScreenSize) CheckScreen();
        else UiLayout.Update(); // Or the focus would leave what seems to lie outside of the new screen.
        if (EventSystem.Current.OrNull() is { } events) events.Process();
    }

    public static void Finish()
    {
        DebugText.Update();
        Graphic.AdvanceFades(Clock.UnscaledDelta);
        for (int i = ScrollView.Active.Count - 1; i >= 0; i--) ScrollView.Active[i].Advance(Clock.UnscaledDelta);
        UiLayout.Update();
        for (int i = ScrollView.Active.Count - 1; i >= 0; i--) ScrollView.Active[i].Settle();
        FocusRing.Follow();
        Gather();
    }

    /// <summary>Rectangles follow the screen at once, not only when they are drawn.</summary>
    public static void CheckScreen()
    {
        bool isNew = screenSeen != ScreenSize;
        screenSeen = ScreenSize;
        if (isNew) Upright.TurnAll();
        foreach (var canvas in Canvas.Active)
        {
            if (isNew) canvas.Transform.Moved();
            canvas.Follow();
        }
    }

    /// <summary>Brings the lists of what is shown up to date.</summary>
    public static void Gather()
    {
        if (!mustGather && treeSeen == SceneObject.TreeVersion) return;
        (mustGather, treeSeen) = (false, SceneObject.TreeVersion);
        Canvas.Stack();
        int place = 0;
        foreach (var canvas in Canvas.Active)
            if (canvas.IsRoot) place = canvas.Content.Gather(canvas, place);
        CanvasContent.TellControls();
    }
}
