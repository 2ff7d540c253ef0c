/*
 * Finds what the HUD adds to a frame by switching it off and on and subtracting the medians. Run
 * hosts a match, steps until the round is under way, and lets Park quieten cars and camera.
 * Compare then alternates short turns without and with the HUD, and Change alters the numbers on
 * show before each frame.
 */
using System.Diagnostics;
using Brakka.Rules;
using Halcyra.Sessions;
using Runtime.Drawing;
using static System.Math;

namespace Benchmarks;

/// <summary>What is seen over a match of ten cars while every number of it moves: the difference that it makes to a frame.</summary>
static class Display
{
    const int Cars = 10, Turns = 80, Frames = 20;

    public static void Run()
    {
        GameWindow.OpenBlank();
        HalcyraCore.KickStart();
        var settings = ServerSettings.GetDefault();
        var mode = GameTypeManager.GetGameMode("Deathmatch")!;
        mode.MaxPlayers = Cars;
        (settings.Scene, settings.GameMode, settings.MaxPlayers) = ("ParkingLot1-Day", mode, Cars);
        // One less than the cars, because the host takes a place himself.
        settings.GameRules = new BrakkaGameRules { BotQuota = Cars - 1 };
        NetplayManager.Instance.StartHost(settings);
        while (BrakkaGameState.Instance.OrNull() is not { RoundManager.HasGo: true }) FrameLoop.Step(0.02);
        Park();
        // The first pass only warms everything up; Compare returns before it prints that one's
        // figures.
        for (int i = 0; i < 2; i++) Compare(isWarm: i > 0);
        NetplayManager.DisconnectImmediate();
        GameWindow.Close();
    }

    /// <summary>The cars go in circles by themselves and the arena isn't drawn, so that little but the display takes time.</summary>
    static void Park()
    {
        Camera.Main!.Layers = LayerMask.None;
        foreach (var player in BrakkaGameState.Instance!.Players)
        {
            // The pattern passes over a player without an AI driver; his car is still made
            // kinematic below.
            if ((player.Controller as BrakkaPlayerController).OrNull()?.AiPlayer.OrNull() is { } driver) driver.IsEnabled = false;
            ((BrakkaPlayerState)player).Car!.Rigidbody!.IsKinematic = true;
        }
    }

    static void Compare(bool isWarm)
    {
        List<double>[] times = [[], []], garbage = [[], []];
        var calls = new int[2];
        for (int turn = 0; turn < Turns; turn++) // Short ones, so that other programs disturb both alike.
        {
            // Even turns hide the display and odd ones show it, so this serves both as the
            // console's value and as the index into the arrays. 40 turns of 20 frames give each
            // side 800 figures.
            int shown = turn % 2;
            Halcyra.Core.Console.Submit($"hud_enabled {shown}");
            // Frames -5 to -1 are stepped but not counted, which keeps the cost of the switch
            // itself out of the figures.
            for (int frame = -5; frame < Frames; frame++)
            {
                // Called before the clock and the byte counter are read, so that altering the
                // numbers isn't charged to the display.
                Change(frame);
                long before = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
                FrameLoop.Step(0.02);
                if (frame < 0) continue;
                times[shown].Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                garbage[shown].Add(GC.GetAllocatedBytesForCurrentThread() - before);
                calls[shown] = Max(calls[shown], Picture.DrawCalls);
            }
        }
        if (!isWarm) return;
        Measure.Print("The display of a ten-car match, a frame", Median(times[1]) - Median(times[0]), "ms", "under 0.4");
        Measure.Print("The display of a ten-car match, garbage", Median(garbage[1]) - Median(garbage[0]), "bytes", "under 1");
        Measure.Print("The display of a ten-car match, drawing calls", calls[1] - calls[0], "", "under 21");
    }

    /// <summary>
    /// Gives the display new numbers, while keeping the match from ending. Abs lets the uncounted
    /// frames below zero act like those above: frame -5 takes 5 off the health and sets a speed of
    /// 5, just as frame 5 does.
    /// </summary>
    static void Change(int frame)
    {
        foreach (var driver in BrakkaGameState.Instance!.Players)
        {
            var car = ((BrakkaPlayerState)driver).Car!;
            car.SetHealthDirectly(car.MaxHealth - Abs(frame) % 50, processDeath: false, fireDeathEvent: false);
            car.Rigidbody!.Velocity = car.Transform.Forward * (Abs(frame) % 50);
            car.Rigidbody.AngularVelocity = new(0, 1, 0);
        }
        foreach (var timer in DestructionGameMode.Instance!.ContactTimers) timer.Reset(); // Or they would all be wrecked.
        // The time left is 10 - frame * 0.02 s from now: 10.1 s at frame -5 and 9.62 s at frame
        // 19, so it changes in each frame but never runs out.
        if (DestructionGameState.Instance!.ContactTimer is { } own) own.ExpireTime = (float)NetplayManager.Time + 10 - frame * 0.02f;
        var round = BrakkaGameState.Instance.RoundManager;
        // Duration counts from the round's start, hence the subtraction. It puts the end between
        // 60.1 and 59.62 s ahead, however long the benchmark has been running.
        round.RoundDuration = (float)NetplayManager.Time - round.RoundStartTime + 60 - frame * 0.02f;
        round.ResetRoundEndTime();
        var player = BrakkaGameState.Instance.LocalPlayer!;
        // Frame 0 of each turn starts again from 0, so the counted frames show 0 to 19 with and
        // without the display.
        player.Score = frame % 100 == 0 ? 0 : player.Score + 1;
    }

    static double Median(List<double> figures)
    {
        figures.Sort();
        return figures[figures.Count / 2];
    }
}
