using System.Diagnostics;
using Brakka.Menus;
using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.World;
using Runtime.Drawing;

namespace Benchmarks;

/// <summary>What a player waits for after he has pressed "Start", with the arena and all cars still unread. Its frames take as long as they take.</summary>
static class WayIn
{
    const double SecondsInMenu = 1;

    public static void Run()
    {
        GameWindow.OpenBlank();
        HalcyraCore.KickStart();
        SceneManager.Instance.LoadMainMenuScene();
        PassUntil(() => MenuManager.TopMenu is ChangeNameMenu or MainMenu);
        HostMenu.Open(HostMenu.HostMode.Lan);
        var watch = Stopwatch.StartNew();
        PassUntil(() => watch.Elapsed.TotalSeconds > SecondsInMenu);
        watch.Restart();
        ((HostMenu)MenuManager.TopMenu!).StartButton.Press();
        PassUntil(() => BrakkaGameState.Instance.OrNull() is { RoundManager.IsCountdownInProgress: true });
        Measure.Print("From Start to the countdown", watch.Elapsed.TotalMilliseconds, "ms", "under 2000");
        Halcyra.Sessions.NetplayManager.DisconnectImmediate();
        GameWindow.Close();
    }

    static void PassUntil(Func<bool> isDone)
    {
        for (long frame = Stopwatch.GetTimestamp(); !isDone();)
        {
            double seconds = Stopwatch.GetElapsedTime(frame).TotalSeconds;
            frame = Stopwatch.GetTimestamp();
            FrameLoop.Step(seconds);
        }
    }
}
