using System.Globalization;
using Brakka.Rules;
using Halcyra.Sessions;

namespace MatchPeer;

[InitialisedAtStart]
public static class Commands
{
    static readonly ConCommand host = new("host_match", Host, "<mode> <port> <seconds>", "Plays a mode with bots, which others can join.");
    static readonly ConCommand hostLobby = new("host_lobby", HostLobby, "<mode> <port> <seconds>", "Waits for strangers to play a mode with.");
    static readonly ConCommand seen = new("seen", ShowSeen, "Tells what this peer sees of the match.");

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
