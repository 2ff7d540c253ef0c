/*
 * Plays a bowling match up to a chosen moment and takes a picture there. Turn starts a fresh match
 * for each picture, waits until it can be played, then runs the entry of moments with that number.
 * Those entries press keys and let the game run until a condition holds, so one builds on another:
 * Throw begins with Aim, and Finish with whole throws.
 */
using Brakka.Menus;
using Brakka.Progression;
using Brakka.Rules;
using Halcyra.Menus;
using Runtime.Devices;

namespace Gallery.Scenes;

/// <summary>A throw from the run-up to the cards, by keys, and the guide who explains it.</summary>
sealed class Bowling : MatchScene
{
    /// <summary>
    /// The index is the number of the picture. The first nine are played without the guide, the
    /// rest with him; Turn relies on that border at 9.
    /// </summary>
    static readonly Action[] moments =
    [
        () => { }, Aim, () => Throw(0.6), () => Throw(1.75), () => Throw(2.15), () => Throw(2.6), () => Throw(4), () => ThrowUntil(() => Round.HasRoundEnded), Finish,
        () => Listen("STEP_001"), () => Listen("STEP_003"), () => Listen("STEP_006"), () => Listen("STEP_008"), () => Listen("STEP_009"), () => Listen("STEP_010"), () => Listen("STEP_011"),
    ];

    static BowlingGameState Lane => (BowlingGameState)State;

    public override int Pictures => moments.Length;
    public override float Seconds => 0.1f;
    public override int Sample => 1;

    public override void Turn(int picture)
    {
        Chance.Seed(2);
        TutorialManager.StopTutorial();
        // Completed for pictures 0 to 8, so the guide stays away, and open again from 9 on.
        TutorialManager.GetTutorial("BOWLING")!.SetCompleted(picture < 9, saveProfile: false);
        Play("Bowling", "Bowling1-Day", () =>
        {
            // With the guide there may be no go to wait for, so his start ends the wait as well.
            PassUntil(() => Round.HasGo && Lane.LocalCar.Exists() || TutorialManager.IsTutorialInProgress);
            moments[picture]();
        });
    }

    static void Aim()
    {
        Input.Keyboard.Press(Key.W);
        PassUntil(() => Lane.LocalCar!.Transform.Position.Z > -12);
        Input.Keyboard.Press(Key.E);
        PassUntil(() => Lane.LocalCar!.DriverEjector!.CurrentPickingAngle > 14);
    }

    static void Throw(double secondsAgo)
    {
        Aim();
        // Letting go of E at the angle Aim waited for makes the throw; secondsAgo is how much of
        // the flight has passed.
        Input.Keyboard.Release(Key.E);
        Input.Keyboard.Release(Key.W);
        Pass(secondsAgo);
    }

    static void ThrowUntil(Func<bool> isTime)
    {
        Throw(0);
        PassUntil(isTime);
        Pass(0.6);
    }

    static void Finish()
    {
        // Two throws at most; the loop ends early if the match is over after the first.
        for (int i = 0; i < 2 && !Lane.Round.HasEnded; i++)
        {
            ThrowUntil(() => Round.HasRoundEnded);
            PassUntil(() => Lane.Round.HasEnded || Round.HasGo);
        }
        PassUntil(() => MenuManager.TopMenu.Exists());
        // An offer may come before the summary and has to be left first.
        if (MenuManager.TopMenu is OfferMenu offer) offer.PressBack();
        PassUntil(() => MenuManager.TopMenu is MatchSummaryMenu);
        Pass(9);
    }

    /// <summary>Says yes to the guide until he is there, and does as he says.</summary>
    static void Listen(string step)
    {
        PassUntil(() =>
        {
            if (TutorialStep.MessageBox.OrNull() is not { } box) return false;
            // Checked before any button is pressed, so the box of the wanted step is still open in
            // the picture.
            if (TutorialManager.Step!.Id == step) return true;
            if (box.Buttons.Count > 0) box.Buttons[0].Press();
            Input.Keyboard.Press(Key.W);
            if (TutorialManager.Step.Id == "STEP_009") Input.Keyboard.Press(Key.E);
            return false;
        }, () =>
        {
            if (Lane.LocalCar.OrNull()?.DriverEjector .OrNull() is { CurrentPickingAngle: > 14 }) Input.Keyboard.Release(Key.E);
        });
        for (int i = 0; i < 60; i++) FrameLoop.Step(Clock.PhysicsStep);
        Input.Keyboard.Release(Key.W);
    }

    /// <summary>
    /// Calls each before the test on every try, so E is let go even while the test still says no.
    /// </summary>
    static void PassUntil(Func<bool> isTime, Action each) => PassUntil(() =>
    {
        each();
        return isTime();
    });
}
