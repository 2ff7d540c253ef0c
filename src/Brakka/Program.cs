/*
 * Starts the game from the command line and returns its exit code. Main starts the application,
 * checks the arguments and claims the data folder; only then does it start the core, choose a
 * quick match or a scene, and run the window. What stops it on the way goes through Refuse. The
 * signals and the -quit-after timer both end in App.Quit, so Main still returns in the usual way.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using Brakka.Rules;
using Matchmaker;
using Runtime.Drawing;
using Runtime.Networking;

namespace Brakka;

static class Program
{
    static int Main(string[] arguments)
    {
        App.Start(arguments, App.FindResources(), typeof(HalcyraCore).Assembly, typeof(Program).Assembly);
        // The registrations hold until Main returns; a disposed one no longer calls QuitOn.
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitOn);
        using var termination = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitOn);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, QuitOn); // Its terminal was closed.
        Matches.StartService = MatchService.StartWithinGame;
        if (App.HasArgument("-low")) Quality.Current = Quality.Low;
        string scene = App.Argument("-scene") ?? "Splash";
        if (!Scenes.Has(scene)) return Refuse($"There is no scene {scene}. These are: {string.Join(", ", Scenes.Names)}");
        // Infinity stands for no limit: the timer is started only for a finite number. The
        // invariant culture reads "2.5" as two and a half in any system language.
        double seconds = double.PositiveInfinity;
        if (App.Argument("-quit-after") is { } text && !double.TryParse(text, CultureInfo.InvariantCulture, out seconds))
            return Refuse($"{text} is no number of seconds.");
        if (!App.TryTakeDataFolder())
        {
            const string reason = "The game is running already. A second one needs a data folder of its own, named by the variable BRAKKA_DATA.";
            if (!App.IsHeadless) GameWindow.ShowMessage("Brakka", reason);
            return Refuse(reason);
        }
        HalcyraCore.KickStart();
        if (double.IsFinite(seconds)) HalcyraCore.Instance.StartRoutine(QuitAfter(seconds));
        // The scene is loaded here only when no quick match took over the start.
        if (!QuickMatch.Start(scene, App.Argument("-mode"))) Scenes.Load(scene);
        // Only a failure without an open window, outside headless mode, is told as a graphics
        // problem. Any other exception passes through.
        try { GameWindow.Run("Brakka"); }
        catch (InvalidOperationException exception) when (!App.IsHeadless && !GameWindow.IsOpen)
        {
            GameWindow.ShowMessage("Brakka", $"The game needs a graphics card with OpenGL 3.3. A newer driver for it often helps.\n\n{exception.Message}");
            return Refuse($"{exception.Message}. With -batchmode the game runs without one.");
        }
        return App.ExitCode;
    }

    static int Refuse(string reason)
    {
        Log.Error(reason);
        return 1;
    }

    /// <summary>Ends the frames in order, so that everything is saved.</summary>
    static void QuitOn(PosixSignalContext signal)
    {
        // Without this the runtime would end the process once the handler returns, before the
        // frames could finish.
        signal.Cancel = true;
        App.Quit();
    }

    /// <summary>For tools and tests, which can't press a button. The first frame always comes to its end.</summary>
    static IEnumerator<Wait> QuitAfter(double seconds)
    {
        yield return Wait.RealSeconds(seconds);
        App.Quit();
    }
}
