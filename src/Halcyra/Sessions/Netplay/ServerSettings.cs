using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>Describes a game to start. A value: whoever gets it has a copy of their own.</summary>
public struct ServerSettings
{
    const int FewestPlayers = 2;

    public string Name = "";

    /// <summary>Asked for by the match service. The server itself never checks or sends it.</summary>
    public string Password = "";

    /// <summary>The file name of the scene to play in.</summary>
    public string Scene = "";

    public GameRules? GameRules;

    /// <summary>Without a player on this device.</summary>
    public bool IsDedicated;

    /// <summary>The place in a match of the match service; none for direct and offline games.</summary>
    public MatchInfo? MatchInfo;

    int maxPlayers;
    int port;
    GameMode? gameMode;

    public ServerSettings() { }

    public static ServerSettings GetDefault() =>
        new() { MaxPlayers = FewestPlayers, Name = NetplayManager.Instance.ServerName, Port = NetplayManager.Instance.DefaultPort };

    /// <summary>At least 2, and no more than the mode can take.</summary>
    public int MaxPlayers
    {
        readonly get => maxPlayers;
        set => maxPlayers = Math.Min(Math.Max(value, FewestPlayers), gameMode.OrNull()?.MaxPlayers ?? int.MaxValue);
    }

    /// <summary>Takes over the mode's number of players too: set fewer afterwards.</summary>
    public GameMode? GameMode
    {
        readonly get => gameMode;
        set
        {
            if (!value.Exists())
            {
                HcDebug.LogError("The provided game mode is null.");
                return;
            }
            gameMode = value;
            MaxPlayers = value.MaxPlayers;
        }
    }

    public int Port
    {
        readonly get => MatchInfo?.Port ?? port;
        set => port = value;
    }

    public readonly string GameModeId => gameMode.OrNull()?.Id ?? "";
    public readonly bool IsPrivate => !string.IsNullOrEmpty(Password);
    public readonly bool IsUsingMatchmaking => MatchInfo is not null;
    public readonly bool IsUsingRelay => MatchInfo is { IsRelay: true };
    public readonly bool IsValid => !string.IsNullOrEmpty(Name) && gameMode.Exists() && !string.IsNullOrEmpty(Scene);
}
