/*
 * Hosts a lobby twice, once with a password and once without, and checks what BrakkaLobbyMenu
 * shows in each case. Open starts the host, and AssertExplained clicks away the message boxes that
 * cover the menu the first time.
 */
using Brakka.Menus;
using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.Sessions;

namespace Tests.Menus;

public class LobbyMenuTests : RuntimeTest
{
    const string Code = "EKWQZAB";

    [Fact]
    public void Friends_see_the_code_and_the_best_first_and_hosts_are_told_once_what_they_are()
    {
        HalcyraCore.KickStart();
        Open(password: Code);
        AssertExplained("Lobby host", "Lobby ID");
        var menu = Assert.IsType<BrakkaLobbyMenu>(MenuManager.TopMenu);
        Assert.Equal((true, Code, false), (menu.LobbyIdBox.IsActive, menu.LobbyIdText.Text, menu.HeaderContent.IsActive));

        ((BrakkaPlayerState)menu.Rows[3].Player!).Level = 30;
        ((BrakkaPlayerState)menu.Rows[5].Player!).Level = 40;
        // Rows keeps its own order, while the sibling index is the order on screen: level 40 (row
        // 5) comes first, level 30 (row 3) second, and row 0 leads the rest.
        Assert.Equal([menu.Rows[5], menu.Rows[3], menu.Rows[0]], menu.Rows.OrderBy(row => row.Transform.SiblingIndex).Take(3));

        NetplayManager.Disconnect();
        Pass(1);
        Open(password: "");
        menu = Assert.IsType<BrakkaLobbyMenu>(MenuManager.TopMenu); // Nothing is explained again.
        Assert.Equal((false, true), (menu.LobbyIdBox.IsActive, menu.HeaderContent.IsActive));
        Assert.Contains("(1/8)", menu.SearchingForPlayersText.Text); // Bots make room.
        Assert.Empty(Complaints);
    }

    static void Open(string password)
    {
        var match = ServerSettings.GetDefault();
        (match.Name, match.Password, match.Scene, match.GameMode) = (Code, password, "ParkingLot1-Day", GameTypeManager.GetGameMode("Deathmatch"));
        // The match to be played waits here, while the host starts with a copy that has the
        // lobby's scene and mode.
        LobbyGameMode.PendingServerSettings = match;
        NetplayManager.Instance.StartHost(match with { Scene = "MainMenu", GameMode = GameTypeManager.GetGameMode<BrakkaLobbyGameMode>() });
        Pass(2);
    }

    static void AssertExplained(params string[] titles)
    {
        // Titles must be given in the order in which the boxes come up, as only the top one is
        // looked at.
        foreach (string title in titles)
        {
            var box = Assert.IsType<MessageBox>(MenuManager.TopMenu);
            Assert.Equal(title, box.Title);
            box.Buttons[0].Press();
            Pass(0.5);
        }
    }
}
