using Runtime.Physics;

namespace Runtime;

/// <summary>Runs the frames. Whoever calls <see cref="Step"/> owns the clock: the program the real one, a test its own.</summary>
public static class FrameLoop
{
    static readonly TickList physicsTicks = new(nameof(Component.PhysicsTick), static c => c.PhysicsTick());
    static readonly TickList ticks = new(nameof(Component.Tick), static c => c.Tick());
    static readonly TickList animations = new(nameof(Component.Animate), static c => c.Animate());
    static readonly TickList lateTicks = new(nameof(Component.LateTick), static c => c.LateTick());
    static readonly TickList focusListeners = new(nameof(Component.OnFocusChanged), static c => c.OnFocusChanged(App.HasFocus));
    static readonly TickList pauseListeners = new(nameof(Component.OnPauseChanged), static c => c.OnPauseChanged(App.IsPaused));
    static readonly TickList quitListeners = new(nameof(Component.OnQuit), static c => c.OnQuit());

    /// <summary>They may never run, and would keep all that ever was.</summary>
    static readonly TickList[] rareLists = [focusListeners, pauseListeners, quitListeners];
    static readonly TickList[] lists = [physicsTicks, ticks, animations, lateTicks, focusListeners, pauseListeners, quitListeners];

    /// <summary>The first frame that ticks a component which is started or switched on now.</summary>
    internal static int JoiningFrame { get; private set; }

    /// <summary>One whole frame, in the order that everything relies on.</summary>
    public static void Step(double seconds)
    {
        Clock.BeginFrame(seconds);
        JoiningFrame = Clock.Frame;
        Devices.SystemEvents.Poll();
        Scenes.Advance();
        Networking.Network.Receive();
        Ui.UiFrame.HandleEvents();
        Lifecycle.StartNew();
        JoiningFrame = Clock.Frame + 1;
        while (Clock.BeginStep())
        {
            PhysicsWorld.ShowTruth();
            physicsTicks.Run(Clock.Frame);
            PhysicsWorld.Step();
            Routines.Advance(afterPhysics: true);
        }
        Clock.EndSteps();
        PhysicsWorld.Blend(Clock.StepFraction);
        ticks.Run(Clock.Frame);
        Routines.Advance(afterPhysics: false);
        animations.Run(Clock.Frame);
        Lifecycle.StartNew();
        lateTicks.Run(JoiningFrame);
        Lifecycle.DestroyLeaving();
        foreach (var rare in rareLists) rare.Settle();
        Lifecycle.StartNew(); // What LateTick and OnRemoved made isn't drawn unstarted either.
        Ui.UiFrame.Finish();
        if (!Drawing.GameWindow.IsHidden) Drawing.Picture.Draw();
        Drawing.ModelFile.EndFrame();
        Networking.Network.Send();
        Sound.Mixer.Update(Clock.UnscaledDelta);
        Devices.Input.EndFrame();
    }

    internal static void TellFocus() => focusListeners.RunAll();
    internal static void TellPause() => pauseListeners.RunAll();
    internal static void TellQuit() => quitListeners.RunAll();

    internal static TickList[] ListsOf(Type type) =>
        type.IsAssignableTo(typeof(Component)) ? [.. lists.Where(list => list.IsFor(type))] : [];

    internal static void Enlist(Component component)
    {
        foreach (var list in component.Info.TickLists) list.Add(component);
    }
}
