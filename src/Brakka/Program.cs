using System.Globalization;
using System.Runtime.InteropServices;
using Halcyra.Core;
using Matchmaker;
using Runtime.Drawing;
using Runtime.Networking;

namespace Brakka;

static class Program
{
    static int Main(string[] arguments)
    {
        App.Start(arguments, App.FindResources(), typeof(HalcyraCore).Assembly, typeof(Program).Assembly);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitOn);
        using var termination = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitOn);
        Matches.StartService = MatchService.StartWithinGame;
        if (arguments.Contains("-low")) Quality.Current = Quality.Low;
        HalcyraCore.KickStart();
        if (App.Argument("-quit-after") is { } seconds) HalcyraCore.Instance.StartRoutine(QuitAfter(double.Parse(seconds, CultureInfo.InvariantCulture)));
        Scenes.Load(App.Argument("-scene") ?? "TestDrive");
        try { GameWindow.Run("Brakka"); }
        catch (InvalidOperationException exception) when (!GameWindow.IsOpen)
        {
            Log.Error($"{exception.Message}. With -batchmode the game runs without one.");
            return 1;
        }
        return App.ExitCode;
    }

    /// <summary>Ends the frames in order, so that everything is saved.</summary>
    static void QuitOn(PosixSignalContext signal)
    {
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
