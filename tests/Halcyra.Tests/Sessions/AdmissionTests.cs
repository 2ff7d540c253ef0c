/*
 * Checks whom the server admits, by letting guests come under chosen ids and reading the reason
 * for which each was turned away. Bots give way to guests, an id in use can be taken over only
 * once its connection has fallen silent, and a running match takes back only players who were
 * lost. Silence and removals are set by hand to stand for a broken line.
 */
using Halcyra.Sessions;

namespace Tests.Sessions;

/// <summary>Whom a server lets in, and who has to go for it.</summary>
public class AdmissionTests : ServerTest
{
    [Fact]
    public void Bots_make_room_the_oldest_first_until_the_server_is_full()
    {
        // With -1 the bots fill the places that are free, four here.
        GameMode.BotQuota = -1;
        Pass(0.1);
        Assert.Equal(["Bot 1", "Bot 2", "Bot 3", "Bot 4"], Players);
        foreach (string name in (string[])["Ada", "Ben", "Cleo", "Dan"]) Come(name);
        Pass(0.1);
        Assert.Equal(["Ada", "Ben", "Cleo", "Dan"], Players);
        // No bot is left to make room, so the fifth guest is refused.
        Assert.Equal(DisconnectReason.ServerFull, ReasonOf(Come("Eve")));
    }

    /// <summary>Ids are no secret: whoever plays here knows those of all others.</summary>
    [Fact]
    public void Only_who_has_lost_the_line_can_come_again()
    {
        var first = Come("Ada");
        var stranger = Come("Ada");
        Pass(0.3);
        Assert.Equal(DisconnectReason.PlayerAlreadyInServer, ReasonOf(stranger));

        first.Silence = 0.5f; // It may still be heard of.
        var second = Come("Ada");
        // Half a second of silence is too short to count as lost, so the first connection keeps
        // the place while the second waits.
        Assert.Same(first, Server.GetPlayerInfo("Ada")!.Connection);
        // At 3 seconds the first counts as lost, and the second takes over its place instead of
        // adding another Ada.
        first.Silence = 3;
        Pass(0.3);
        Assert.Equal(DisconnectReason.None, ReasonOf(second));
        Assert.Same(second, Server.GetPlayerInfo("Ada")!.Connection);
        Assert.Equal(["Ada"], GameState.Instance!.Players.Select(player => player.Id));
    }

    [Fact]
    public void A_match_that_has_begun_takes_back_only_who_was_lost()
    {
        Guest ada = Come("Ada"), ben = Come("Ben");
        Server.ReasonToRefuse = DisconnectReason.LobbyGameAlreadyStarted;
        Server.RemoveClientInfo(Server.GetClientInfo(ada)!); // as if it had timed out
        // Ben is sent away before his client is removed. That is the difference from Ada, whose
        // place is kept: she may return, while he is refused like Cleo, who was never there.
        Server.DisconnectPlayer(Server.GetPlayerInfo("Ben")!, DisconnectReason.PlayerKicked);
        Server.RemoveClientInfo(Server.GetClientInfo(ben)!);
        Assert.Equal([DisconnectReason.None, DisconnectReason.LobbyGameAlreadyStarted, DisconnectReason.LobbyGameAlreadyStarted],
            new[] { "Ada", "Ben", "Cleo" }.Select(name => ReasonOf(Come(name))));
    }
}
