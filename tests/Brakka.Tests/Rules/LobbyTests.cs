/*
 * Checks when a lobby holds a match back: a player left alone stays there until the match is
 * started by command, and a public lobby with one player does not begin by itself. The lobby keeps
 * the coming match's scene and mode while it is itself the running game mode.
 */
using Brakka.Rules;
using Halcyra.Sessions;

namespace Tests;

public class LobbyTests : MatchTest
{
    [Fact]
    public void Whoever_is_left_alone_waits_in_the_lobby()
    {
        Start("Deathmatch", 1, password: "us");
        PassUntilGo();
        // The quota is cleared in the running mode and in its rules, so that no bots count as
        // company.
        GameMode.BotQuota = 0;
        Mode.GameRules!.BotQuota = 0;
        Pass(0.1);
        Mode.StartNextMatch();
        Pass(2);
        var lobby = (BrakkaLobbyGameMode)GameMode.Instance!;
        Assert.Equal("ParkingLot1-Day", LobbyGameState.Instance!.SceneName);
        Assert.Equal("Deathmatch", LobbyGameState.Instance.GameModeId);
        Pass(20);
        Assert.Same(lobby, GameMode.Instance);
        Console.ParseConfigLine("lobby_start");
        Pass(2);
        Assert.IsType<DeathmatchGameMode>(GameMode.Instance);
        PassUntilGo();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_public_lobby_waits_for_a_second_player(bool hasLeftAnotherOnTheWayThere)
    {
        HalcyraCore.KickStart();
        if (hasLeftAnotherOnTheWayThere)
        {
            Start("Deathmatch", 0, password: "us");
            Mode.StartNextMatch();
            NetplayManager.Disconnect();
            Pass(2);
        }
        var match = ServerSettings.GetDefault();
        (match.Scene, match.GameMode) = ("ParkingLot1-Day", GameTypeManager.GetGameMode("Deathmatch"));
        LobbyGameMode.PendingServerSettings = match;
        // The copy opens the lobby, while the pending settings still name the real match.
        NetplayManager.Instance.StartHost(match with { Scene = "MainMenu", GameMode = GameTypeManager.GetGameMode<BrakkaLobbyGameMode>() });
        Pass(30);
        Assert.IsType<BrakkaLobbyGameMode>(GameMode.Instance);
    }
}
