using Brakka.Bots;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

/// <summary>Gathers players for a match. A public one begins by itself; friends say when.</summary>
[InitialisedAtStart]
public sealed class BrakkaLobbyGameMode : LobbyGameMode
{
    /// <summary>Seconds, before the first match and between two.</summary>
    const float FirstCountdown = 5, IntermissionTime = 15;

    public const int PlayersForStart = 2;

    static readonly ConCommand start = new("lobby_start", () => Instance.OrNull()?.StartMatchCountdown(0));

    /// <summary>The one that is on its way from a match to the lobby.</summary>
    static Server? returning;

    bool isInIntermission;

    public static bool AutoStart { get; set; } = true;
    public static bool AutoStartPrivate { get; set; }

    bool StartsByItself => AutoStart && (AutoStartPrivate || !Server.Settings.IsPrivate);

    /// <summary>Takes the players of a match that is over to the lobby, to wait for the next one.</summary>
    public static void ReturnFromGameplay(Server server, ServerSettings next)
    {
        if (GameTypeManager.GetGameMode<BrakkaLobbyGameMode>().OrNull() is not { } lobby) return;
        returning = server;
        PendingServerSettings = next;
        server.ChangeSettings(server.Settings with
        {
            GameMode = lobby, Scene = SceneManager.Instance.MainMenuScene!.FileName, MaxPlayers = next.MaxPlayers,
        });
    }

    public override void StartMatchCountdown(float duration) =>
        base.StartMatchCountdown(isInIntermission && StartsByItself ? IntermissionTime : duration);

    protected override void OnCreate()
    {
        base.OnCreate();
        (isInIntermission, returning) = (returning == Server, null);
        BotQuota = (Server.Settings.GameRules as BrakkaGameRules)?.BotQuota ?? -1;
    }

    protected override void Tick()
    {
        base.Tick();
        if (isInIntermission && StartsByItself && !HasMatchStarted && !IsMatchStarting && HumanPlayers.Count > 0) StartMatchCountdown();
    }

    // Also when somebody leaves whom the others have waited for.
    protected override void EvaluateMatchStartPossible()
    {
        base.EvaluateMatchStartPossible();
        if (StartsByItself && CanMatchStart && !HasMatchStarted && !IsMatchStarting && GetTotalReadyPlayers(filterBots: true) >= PlayersForStart)
            StartMatchCountdown(FirstCountdown);
    }

    protected override string GetBotName() => BrakkaAiManager.Instance.GetFreeName([.. Players.Select(player => player.Name)]);
}
