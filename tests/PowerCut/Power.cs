using System.Globalization;
using Tests;

namespace PowerCut;

/// <summary>The killing side: starts the game, lets it play, and ends it as a power cut would.</summary>
public static class Power
{
    internal const string InGame = "--in-game";

    /// <param name="folder">Holds what the player and the services beside the game have saved.</param>
    /// <param name="tell">Gets what each start has found.</param>
    public static void Cut(Trial trial, int cuts, DirectoryInfo folder, Action<string> tell)
    {
        for (int cut = 0; cut <= cuts; cut++)
        {
            using var beside = trial.StartBeside(folder);
            using var game = new PeerProcess(typeof(Power).Assembly, "MainMenu", folder.CreateSubdirectory("data"), InGame, trial.GetType().Name);
            tell($"after {cut} cuts: {game.WaitFor(GameSide.Compared)[GameSide.Compared.Length..]}");
            if (cut == cuts) return;
            double longest = double.Parse(game.WaitFor(GameSide.Playing)[GameSide.Playing.Length..], CultureInfo.InvariantCulture);
            Thread.Sleep(TimeSpan.FromSeconds(Random.Shared.NextDouble() * longest));
            game.AssertHasNoErrors();
        }
    }
}
