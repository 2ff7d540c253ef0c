/*
 * Starts a host for a full match, steps frames until its round is under way, and times giving each
 * player a point, with all that a change of score sets off on the host.
 */
using Brakka.Rules;
using Halcyra.Sessions;

namespace Benchmarks;

/// <summary>A host that keeps the books of a full match: each player scores a point.</summary>
static class Progress
{
    public static void Run()
    {
        HalcyraCore.KickStart();
        var settings = ServerSettings.GetDefault();
        (settings.Scene, settings.GameMode) = ("ParkingLot1-Day", GameTypeManager.GetGameMode("Deathmatch")!);
        settings.GameRules = new BrakkaGameRules { BotQuota = -1 };
        NetplayManager.Instance.StartHost(settings);
        while (BrakkaGameState.Instance.OrNull() is not { RoundManager.HasGo: true }) FrameLoop.Step(0.02);
        var players = BrakkaGameState.Instance!.Players.Cast<BrakkaPlayerState>().ToArray();
        // No frame is stepped in between, so only the work done within the setter itself is
        // measured.
        Measure.Milliseconds($"A point for each of {players.Length} players", 0.02, () =>
        {
            foreach (var player in players) player.Score++;
        }, mostGarbage: 1);
        NetplayManager.DisconnectImmediate();
    }
}
