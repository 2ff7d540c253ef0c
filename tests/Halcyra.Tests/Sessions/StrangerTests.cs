/*
 * Plays guests against a test server to see how long it bears those who connect but don't report
 * ready. Come lets a guest in by name alone, ComeToPlay follows it with a PlayerProfile message,
 * and Pass moves the clock, so each timed test is a timetable of arrivals and departures. A lobby
 * has to be opened before Lobby is read, since that takes the running instance.
 */
using Halcyra.Sessions;
using Runtime.Networking;

namespace Tests.Sessions;

/// <summary>Those who come, say their names and nothing more.</summary>
public class StrangerTests : ServerTest
{
    static LobbyGameMode Lobby => LobbyGameMode.Instance!;

    sealed class Ready : INetworkMessage
    {
        public void Serialize(MessageWriter writer) => writer.Write((short)0);
        public void Deserialize(MessageReader reader) { }
    }

    void ComeToPlay(string name) => Say(Come(name), MessageType.PlayerProfile, new Ready());

    /// <summary>
    /// The pending settings must be taken first, or they would hold the lobby's own. The second
    /// that passes lets the new mode start.
    /// </summary>
    static void OpenLobby(string password)
    {
        LobbyGameMode.PendingServerSettings = Server.Settings;
        Server.Settings = Server.Settings with { GameMode = GameTypeManager.GetGameMode("lobby"), Password = password };
        Pass(1);
    }

    static void Leave(string name) => Server.RemoveClientInfo(Server.GetPlayerInfo(name)!.ClientInfo);

    [Theory]
    [InlineData("", true)]
    [InlineData("friends", false)]
    public void A_lobby_waits_ten_seconds_for_strangers_whoever_comes_and_goes_but_for_friends_as_long_as_it_takes(string password, bool canStart)
    {
        OpenLobby(password);
        ComeToPlay("Ada");
        Come("First");
        ComeToPlay("Ben");
        // 5 + 4.5 makes 9.5 seconds, still too early, and one more makes 10.5. Second arrives at
        // 5, so a wait begun anew by him would last until 15 and fail the case without a password.
        Pass(5);
        Come("Second");
        Leave("First");
        Pass(4.5);
        Assert.False(Lobby.CanMatchStart);
        Pass(1);
        Assert.Equal(canStart, Lobby.CanMatchStart);
    }

    [Fact]
    public void A_countdown_among_strangers_is_stopped_only_by_too_few()
    {
        OpenLobby(password: "");
        ComeToPlay("Ada");
        ComeToPlay("Ben");
        Lobby.StartMatchCountdown(5);
        Come("Stranger");
        // Ada and the stranger are still two, and only without Ada is one left. No time passes, so
        // the countdown can't run out by itself.
        Leave("Ben");
        Assert.True(Lobby.IsMatchStarting);
        Leave("Ada");
        Assert.False(Lobby.IsMatchStarting);
    }

    [Theory]
    [InlineData("", DisconnectReason.TimedOut)]
    [InlineData("friends", DisconnectReason.None)]
    public void Who_isnt_ready_after_a_minute_has_to_go_unless_he_is_a_friend(string password, DisconnectReason reason)
    {
        Server.Setup(Server.Settings with { Password = password });
        ComeToPlay("Ada");
        var stranger = Come("Stranger");
        // 59 and then 61 seconds lie on either side of the minute.
        Pass(59);
        Assert.Equal(DisconnectReason.None, ReasonOf(stranger));
        Pass(2);
        Assert.Equal(reason, ReasonOf(stranger));
        Assert.NotNull(Server.GetPlayerInfo("Ada"));
    }

    /// <summary>Directly several may come from one machine.</summary>
    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 0)]
    public void In_a_match_of_the_match_service_a_guest_brings_one_player(bool isMatch, int players)
    {
        GameMode.BotQuota = -1;
        if (isMatch) Server.Setup(Server.Settings with { MatchInfo = new(1, MatchInfo.HostNode, "127.0.0.1", 1, IsRelay: true, 1, 1) });
        Pass(0.1);
        // One message names two players. In a match both are refused, not just the second.
        Say(new Guest("Crowd") { Id = 1 }, MessageType.ClientInfo, new ClientInfoMessage { Players = { (0, "Ada", "Ada"), (1, "Ben", "Ben") } });
        Pass(0.1);
        Assert.Equal(players, Server.PlayerInfos.Count(player => !player.IsBot));
        // Bots fill the places up to MaxPlayers, whether two players came or none.
        Assert.Equal(Server.MaxPlayers, Server.PlayerInfos.Count);
    }
}
