using System.Globalization;
using Brakka.Rules;
using Brakka.World;
using Halcyra.Controls;
using Halcyra.Sessions;
using Runtime.Drawing;

namespace ProvingGround;

/// <summary>Throws one driver after the other down Pin Alley, each at all ten pins and none of them steered, and tells what it brought.</summary>
/// <param name="aside">How far from the middle he comes down the lane, in metres, and how far off the angle, in degrees: two of three throws are better.</param>
sealed class BowlingNight(float angle, float aside, float off)
{
    /// <summary>Metres along the lane where the driver lets go, a little before the edge.</summary>
    const float LaunchZ = -6;

    /// <summary>Seconds of the game, after which something is broken.</summary>
    const double LongestWait = 100;

    /// <summary>Seconds between two pictures.</summary>
    const double PictureInterval = 0.2;

    /// <summary>Leaves pictures of the throws there.</summary>
    public string? Folder { get; init; }
    public bool HasDetails { get; init; }

    double lastPicture;

    static BowlingGameMode Mode => BowlingGameMode.Instance!;
    static RoundManager Round => Mode.RoundManager;
    static BrakkaCar? Car => Mode.BrakkaGameState.LocalCar.OrNull();

    public void Play(int throws, int seed)
    {
        Chance.Seed(seed);
        if (Folder is not null) GameWindow.Open("Proving ground", isSeen: false);
        Begin();
        var (pins, strikes, nothing, seconds) = (0, 0, 0, 0d);
        for (int i = 0; i < throws; i++)
        {
            var (x, pitch, start) = (aside * Luck(), angle + off * Luck(), Clock.Time);
            int fallen = Throw(x, pitch);
            (pins, seconds) = (pins + fallen, seconds + Clock.Time - start);
            if (fallen == Mode.PinMachine.Pins.Count) strikes++;
            if (fallen == 0) nothing++;
            if (HasDetails) Print($"{x,6:0.00} m {pitch,5:0.0}° {fallen,3} pins {Clock.Time - start,5:0.0} s");
        }
        Print($"{throws} throws, {aside} m aside, {off}° off: {(float)pins / throws:0.0} pins, {100f * strikes / throws:0} % strikes, {100f * nothing / throws:0} % nothing, {seconds / throws:0.0} s a turn");
        NetplayManager.DisconnectImmediate();
        if (Folder is not null) GameWindow.Close();
    }

    void Begin()
    {
        Step();
        InputManager.Instance.IsEnabled = false; // No hand on the keys: they would hold the wheel too.
        var settings = ServerSettings.GetDefault();
        (settings.Scene, settings.GameMode, settings.MaxPlayers) = ("Bowling1-Day", GameTypeManager.GetGameMode("Bowling")!, 1);
        NetplayManager.Instance.StartHost(settings);
        PassUntil(() => BowlingGameMode.Instance.OrNull() is { RoundManager.IsRoundInProgress: true });
        Round.HasCountdown = false;
        Round.EndRound();
    }

    /// <returns>The pins that fell.</returns>
    int Throw(float x, float pitch)
    {
        Round.StartRound();
        Mode.PinMachine.SetupForNewRound();
        PassUntil(() => Round.HasRoundEnded || Car.Exists() && DriveTo(x, Car));
        Car.OrNull()?.DriverEjector!.EjectDriver(pitch);
        PassUntil(() => Round.HasRoundEnded);
        return Mode.BowlingGameState.TotalFallenPins;
    }

    /// <returns>Whether he is there.</returns>
    static bool DriveTo(float x, BrakkaCar car)
    {
        var axes = car.Controller!.Input.AnalogAxes;
        axes[1].Value = 1;
        axes[0].Value = Math.Clamp((x - car.Transform.Position.X) * 0.25f - car.Transform.Forward.X * 3, -1, 1);
        return car.Transform.Position.Z > LaunchZ;
    }

    void PassUntil(Func<bool> isDone)
    {
        double start = Clock.Time;
        while (!isDone())
        {
            if (Clock.Time - start > LongestWait) throw new InvalidOperationException("The lane is stuck.");
            Step();
        }
    }

    void Step()
    {
        bool isPictured = Folder is not null && Clock.Time - lastPicture >= PictureInterval && BowlingGameMode.Instance.Exists();
        Picture.IsWanted = isPictured;
        FrameLoop.Step(Clock.PhysicsStep);
        if (!isPictured) return;
        lastPicture = Clock.Time;
        GameWindow.SavePicture(Path.Combine(Folder!, Clock.Time.ToString("0000.0", CultureInfo.InvariantCulture) + ".png"));
        if (HasDetails) Print($"{Clock.Time:0.0}: {Picture.DrawCalls} drawing calls");
    }

    /// <summary>Normally distributed: two of three lie within 1.</summary>
    static float Luck() => MathF.Sqrt(-2 * MathF.Log(Chance.Float(1e-6f))) * MathF.Cos(MathF.Tau * Chance.Float());

    static void Print(FormattableString line) => System.Console.WriteLine(line.ToString(CultureInfo.InvariantCulture));
}
