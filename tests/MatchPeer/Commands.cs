using System.Globalization;
using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Ui;

namespace MatchPeer;

[InitialisedAtStart]
public static class Commands
{
    static readonly ConCommand host = new("host_match", Host, "<mode> <port> <seconds>", "Plays a mode with bots, which others can join.");
    static readonly ConCommand hostLobby = new("host_lobby", HostLobby, "<mode> <port> <seconds>", "Waits for strangers to play a mode with.");
    static readonly ConCommand seen = new("seen", ShowSeen, "Tells what this peer sees of the match.");

    static readonly ConCommand press = new("press", names => NetplayManager.Instance.StartRoutine(Press(names)), "<button> ...",
        "Presses buttons of the top menu one after another, each as soon as it can be pressed.");
    static readonly ConCommand write = new("write", words => MenuManager.TopMenu!.Object.GetInChildren<HcInputField>()!.Text = words[0], "<text>", "Fills the top menu's field.");
    static readonly ConCommand menu = new("menu", () => Console.Print($"menu {MenuManager.TopMenu.OrNull()?.Name}"), "Tells which menu is on top.");
    static readonly ConCommand code = new("code", () => Console.Print($"code {Client.Instance.OrNull()?.ServerInfo?.Name}"), "Tells by which code friends join.");

    static readonly ConCommand badRoad = new("bad_road", () =>
    {
        var manager = NetplayManager.Instance.NetworkManager;
        (manager.AddedDelayMilliseconds, manager.AddedLossPercent) = (100, 5);
    }, "Worsens the road of the next connection.");

    static void Host(string[] words) => NetplayManager.Instance.StartHost(ReadSettings(words) with { Password = "friends" }, isOpen: true);

    static void HostLobby(string[] words)
    {
        var settings = LobbyGameMode.PendingServerSettings = ReadSettings(words);
        (settings.Scene, settings.GameMode) = ("MainMenu", GameTypeManager.GetGameMode<BrakkaLobbyGameMode>()!);
        NetplayManager.Instance.StartHost(settings, isOpen: true);
    }

    static ServerSettings ReadSettings(string[] words)
    {
        var settings = ServerSettings.GetDefault();
        (settings.GameMode, settings.Port) = (GameTypeManager.GetGameMode(words[0])!, int.Parse(words[1], CultureInfo.InvariantCulture));
        settings.Scene = "ParkingLot1-Day";
        settings.GameRules = new BrakkaGameRules { BotQuota = 4, TimeLimit = int.Parse(words[2], CultureInfo.InvariantCulture) };
        return settings;
    }

    static IEnumerator<Wait> Press(string[] names)
    {
        foreach (string name in names)
        {
            Button? button;
            while (!(button = MenuManager.TopMenu.OrNull()?.Object.Find(name).OrNull()?.Get<Button>()).Exists() || !button.IsRunning || !button.IsUsable) yield return Wait.Frame;
            button.Press();
            yield return Wait.Seconds(0.2);
        }
    }

    /// <summary>All that must be the same everywhere, in one line; then what only has to be near.</summary>
    static void ShowSeen()
    {
        if (BrakkaGameState.Instance.OrNull() is not { } state)
        {
            Console.Print("seen nothing");
            return;
        }
        string phase = state.RoundManager switch { { HasRoundEnded: true } => "over", { HasGo: true } => "running", _ => "waiting" };
        var players = state.Rankings.Select(player => $"{player.NumId}:{player.Score}/{player.Kills}/{player.Deaths}");
        var teams = state.Teams.OrderBy(team => team.Number).Select(team => $"{team.Name} {team.Score} with {team.Players.Count}");
        var winners = state.Winners.Select(winner => $"{winner.Name} {winner.Score}");
        string? flag = FlagHuntGameState.Instance.OrNull()?.Flag.OrNull()?.Carrier.OrNull()?.Player.OrNull()?.Name;
        Console.Print($"seen {phase}; {string.Join(' ', players)}; {string.Join(", ", teams)}; {string.Join(", ", winners)}; flag {flag}");
    }
}
