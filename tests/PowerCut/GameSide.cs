using Halcyra.Sessions;
using Halcyra.Storage;
using Runtime.Networking;
using Tests;

namespace PowerCut;

/// <summary>The game that is played until the power fails.</summary>
static class GameSide
{
    /// <summary>Begin the lines by which it says how far it is.</summary>
    public const string Compared = "compared ", Playing = "playing ";

    public static int Run(Trial trial)
    {
        Log.Output = ConsolePeer.TellExceptions;
        App.Start(["-batchmode", .. trial.Arguments], App.FindResources(), typeof(HalcyraCore).Assembly, typeof(Brakka.Menus.MainMenu).Assembly, typeof(MatchPeer.Commands).Assembly, typeof(Trial).Assembly);
        Matches.SearchesLan = false;
        HalcyraCore.KickStart();
        Scenes.Load("MainMenu");
        NetplayManager.Instance.StartRoutine(Play(trial)); // It stays while scenes change.
        return ConsolePeer.Run("Power cut");
    }

    static IEnumerator<Wait> Play(Trial trial)
    {
        yield return Wait.Until(() => PlayerProfileManager.IsProfileLoaded);
        Console.Print(Compared + trial.Compare());
        yield return Wait.For(trial.Prepare());
        Console.Print(FormattableString.Invariant($"{Playing}{trial.Seconds}"));
        while (true)
        {
            yield return Wait.For(trial.Play());
            yield return Wait.Frame;
        }
    }
}
