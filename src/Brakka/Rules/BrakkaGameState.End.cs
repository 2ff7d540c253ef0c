using Halcyra.Sessions;
using Runtime.Networking;

namespace Brakka.Rules;

// The game on the network ends, but its cars stay in the scene, and the winners can still be seen.
public abstract partial class BrakkaGameState
{
    /// <summary>How long before the next match a player leaves who has had enough.</summary>
    const float AutoDisconnectLead = 5;

    static readonly ConCommand destroyRetained =
        new("cl_destroyretainedobjects", () => Instance.OrNull()?.DestroyRetainedSpawnedObjects(), flags: ConFlags.Development);

    readonly List<SceneObject> retainedSpawnedObjects = [];

    /// <summary>On a host whose game is over: the match that comes next.</summary>
    public ServerSettings ServerSettings { get; private set; }

    /// <summary>In the middle of the round. Whoever is left has won, whatever the points say.</summary>
    public bool HasHostLeft { get; private set; }

    /// <summary>This player leaves by himself before the next match begins.</summary>
    public bool IsAutoDisconnecting { get; set; }
    public float AutoDisconnectTime => NextMatchTime - AutoDisconnectLead;

    public void DestroyRetainedSpawnedObjects()
    {
        foreach (var retained in retainedSpawnedObjects)
            if (retained.Exists()) retained.Destroy();
        retainedSpawnedObjects.Clear();
    }

    /// <summary>For a host whose game is over.</summary>
    public void PlayNextMatch()
    {
        DestroyRetainedSpawnedObjects();
        NetplayManager.Instance.StartHost(ServerSettings);
    }

    protected override void Stop(DisconnectReason reason)
    {
        if (reason is DisconnectReason.ManualStop or DisconnectReason.ClientPaused) SettleMatch();
        foreach (var spawned in NetworkObjects.All) retainedSpawnedObjects.Add(spawned.Object);
        NetworkObjects.Release();
        NextMatchTime = 0; // Nobody would begin it.
        if (BrakkaGameMode.Instance.Exists()) ServerSettings = BrakkaGameMode.Instance.GetNextSettings();
        if (RoundManager.IsRoundInProgress && StaysForWinners(reason)) StartRoutine(EndWithoutServer());
        base.Stop(reason);
    }

    /// <summary>The others go back to the menu, which says why.</summary>
    public override void LoadExitScene()
    {
        if (!StaysForWinners(Client.DisconnectReason)) base.LoadExitScene();
    }

    /// <summary>Nobody wins by being thrown out, and without a round there is nobody to see.</summary>
    bool StaysForWinners(DisconnectReason reason) => reason switch
    {
        DisconnectReason.ManualStop or DisconnectReason.ClientPaused => false,
        DisconnectReason.PlayerKicked => RoundManager.HasRoundEnded,
        _ => RoundManager.HasRoundStarted,
    };

    /// <summary>The match service doesn't wait for machines that sleep.</summary>
    protected override void OnPauseChanged(bool isPaused)
    {
        if (!isPaused || !Client.Exists() || Client.IsLanGame || Server.Instance.OrNull() is { Settings.IsPrivate: true }) return;
        Client.DisconnectReason = DisconnectReason.ClientPaused;
        NetplayManager.DisconnectImmediate();
    }

    IEnumerator<Wait> EndWithoutServer()
    {
        yield return Wait.Seconds(0.5);
        HasHostLeft = true;
        UpdateRankings();
        if (LocalPlayerState is BrakkaPlayerState local) SetWinners([local]);
        RoundManager.EndRound();
    }

    void UpdateAutoDisconnect()
    {
        if (IsAutoDisconnecting && RoundManager.HasRoundEnded && NextMatchTime > 0 && NetplayManager.Time >= AutoDisconnectTime) NetplayManager.Disconnect();
    }
}
