using Brakka.Rules;
using Halcyra.Sessions;
using ProvingGround;

namespace Gallery;

/// <summary>A moment of a real match, with bots.</summary>
abstract class MatchScene : GalleryScene
{
    /// <summary>Seconds of the game, after which something that never comes counts as broken.</summary>
    const double LongestWait = 200;

    protected static BrakkaGameState State => BrakkaGameState.Instance!;
    protected static RoundManager Round => State.RoundManager;

    public override void Build() { }

    /// <summary>Begins a match and goes on to the moment.</summary>
    protected static void Play(string mode, string arena, Action toMoment) => Play(() => QuickMatch.Start(arena, mode), toMoment);

    protected static void Play(Action start, Action toMoment)
    {
        Picture.IsWanted = false; // Drawing takes the most time by far.
        if (BrakkaGameState.Instance.Exists()) NetplayManager.DisconnectImmediate();
        var load = Runtime.Scenes.Load("Transition");
        PassUntil(() => load.IsDone);
        start();
        PassUntil(() => BrakkaGameState.Instance.Exists());
        toMoment();
        Picture.IsWanted = true;
    }

    /// <summary>The computer takes the player's wheel for so long.</summary>
    protected static void Drive(double seconds)
    {
        PassUntil(() => Round.HasGo && State.LocalCar.Exists());
        for (double end = Clock.Time + seconds; Clock.Time < end; Pass(Clock.PhysicsStep)) Autopilot.Steer();
    }

    protected static void Pass(double seconds)
    {
        for (double end = Clock.Time + seconds; Clock.Time < end;) FrameLoop.Step(Clock.PhysicsStep);
    }

    protected static void PassUntil(Func<bool> isTime)
    {
        for (double start = Clock.UnscaledTime; !isTime(); FrameLoop.Step(Clock.PhysicsStep))
            if (Clock.UnscaledTime - start > LongestWait) throw new InvalidOperationException("The moment doesn't come.");
    }
}
