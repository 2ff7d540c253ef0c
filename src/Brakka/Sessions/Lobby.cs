using Brakka.Rules;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Sessions;

/// <summary>The way into every match with others: its players gather in a lobby first, which the match service lists.</summary>
public static class Lobby
{
    /// <summary>Opens a lobby for a match, and hosts it as soon as the match service has a place for it.</summary>
    public static CreateMatchCommand Create(ServerSettings match, Action<string> onFailure)
    {
        var lobby = ServerSettings.GetDefault();
        lobby.GameMode = GameTypeManager.GetGameMode<BrakkaLobbyGameMode>();
        lobby.MaxPlayers = match.MaxPlayers;
        (lobby.Name, lobby.Password, lobby.GameRules) = (match.Name, match.Password, match.GameRules);
        lobby.Scene = SceneManager.Instance.MainMenuScene!.FileName;
        return NetplayManager.CreateMatch(lobby, created =>
        {
            AnalyticsManager.TrackEvent(match.IsPrivate ? "match.created.private" : "match.created.public", GetHostParameters(match));
            match.MatchInfo = created.MatchInfo;
            LobbyGameMode.PendingServerSettings = match;
            NetplayManager.Instance.StartHost(created);
        }, onFailure);
    }

    /// <summary>What is told of a match that somebody hosts.</summary>
    public static EventParameter[] GetHostParameters(ServerSettings settings)
    {
        var rules = settings.GameRules as BrakkaGameRules ?? new();
        return
        [
            new("gamemode", settings.GameModeId), new("level", settings.Scene), new("level_rotation", rules.UseLevelRotation),
            new("bots", rules.BotQuota), new("time_limit", rules.TimeLimit),
        ];
    }
}
