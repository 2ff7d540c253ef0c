using System.Numerics;
using Halcyra.World;
using Runtime.Networking;

namespace Halcyra.Sessions;

// From a player's coming to its pawn, and to its leaving.
public abstract partial class GameMode
{
    /// <summary>A pawn this near to a spawn point, in metres, keeps others from appearing there.</summary>
    const float SpawnDistance = 4;

    /// <summary>Seconds that a stranger may take to finish joining.</summary>
    const double LongestJoining = 60;

    int currentSpawnPointIndex;

    /// <summary>The server has the player's profile: now others may see it play.</summary>
    public event Action<PlayerInfo>? OnPlayerFinishedJoining;
    public event Action<Pawn>? OnPawnCreated;
    public event Action<Pawn>? OnPawnDestroyed;

    public IReadOnlyList<Transform> SpawnPoints => GlobalWorldSettings.SpawnPoints;

    public PlayerState? GetPlayer(uint numId) => Server.GetPlayerInfo(numId)?.PlayerState.OrNull();
    public PlayerState? GetPlayer(string id) => Server.GetPlayerInfo(id)?.PlayerState.OrNull();

    // ---- Coming and leaving

    /// <summary>Asked after the server itself has no objection.</summary>
    public virtual bool IsClientAllowedToJoin(ClientInfo client, out DisconnectReason reason)
    {
        reason = DisconnectReason.None;
        return true;
    }

    protected virtual void OnClientJoined(ClientInfo client) { }
    protected virtual void OnClientReady(ClientInfo client) { }
    protected virtual void OnClientLeft(ClientInfo client) { }

    protected virtual void OnPlayerJoined(PlayerInfo player)
    {
        var state = SpawnPlayerState(player);
        if (!Server.Settings.IsPrivate && !player.ClientInfo.IsLocalClient) state.StartRoutine(SendAwayIfNeverReady(state));
    }

    /// <summary>Or a few who only take places would keep the others out.</summary>
    IEnumerator<Wait> SendAwayIfNeverReady(PlayerState player)
    {
        yield return Wait.UnscaledSeconds(LongestJoining);
        if (!player.HasFinishedJoining) Server.DisconnectPlayer(player, DisconnectReason.TimedOut);
    }

    protected virtual void OnPlayerReady(PlayerInfo player)
    {
        if (player.IsBot) DeserializePlayerProfile(null, player.PlayerState!);
    }

    protected virtual void OnPlayerLeft(PlayerInfo player)
    {
        if (!player.PlayerState.Exists()) return;
        if (player.PlayerState.Controller.OrNull()?.Pawn.OrNull() is { } pawn) DestroyLeavingPlayerPawn(player, pawn);
        DestroyPlayerState(player.PlayerState);
    }

    /// <summary>A mode may keep it, for example for the winners' stage.</summary>
    protected virtual void DestroyLeavingPlayerPawn(PlayerInfo player, Pawn pawn) => NetworkServer.Destroy(pawn.Object);

    // ---- Player states

    public PlayerState SpawnPlayerState(PlayerInfo player)
    {
        Log.Info($"Adding new player \"{player.Name}\".");
        var state = CreatePlayerState(player);
        player.PlayerState = state;
        ConfigurePlayerState(state);
        NetworkServer.Spawn(state.Object);
        OnPlayerStateSpawned(state);
        return state;
    }

    protected virtual PlayerState CreatePlayerState(PlayerInfo player) =>
        SceneObject.Instantiate(PlayerStateTemplate.OrNull() ?? NetplayManager.Instance.DefaultPlayerStateTemplate!);

    /// <summary>What is set here travels with the state.</summary>
    protected virtual void ConfigurePlayerState(PlayerState state) { }

    protected virtual void OnPlayerStateSpawned(PlayerState state) { }

    /// <summary>Also called on the template, by clients.</summary>
    public virtual PlayerController? CreatePlayerController(PlayerState state)
    {
        var template = PlayerControllerTemplate.OrNull() ?? NetplayManager.Instance.DefaultPlayerControllerTemplate.OrNull();
        if (!template.Exists())
        {
            Log.Error($"Game mode \"{Id}\" needs a player controller template, or the netplay manager a default one.", this);
            return null;
        }
        var controller = SceneObject.Instantiate(template, state.Transform);
        controller.Player = state;
        return controller;
    }

    public void DestroyPlayerState(PlayerInfo player)
    {
        if (player.PlayerState.Exists()) DestroyPlayerState(player.PlayerState);
    }

    protected virtual void DestroyPlayerState(PlayerState state) => NetworkServerTools.Destroy(state.Object);

    // ---- Profiles

    /// <param name="profile">None for a bot, which makes one up.</param>
    void DeserializePlayerProfile(MessageReader? profile, PlayerState state)
    {
        if (profile is null) state.DeserializeBotPlayerProfile();
        else state.DeserializePlayerProfile(profile);
        OnPlayerProfileUpdatedInternal(state.PlayerInfo!);
    }

    void OnPlayerProfileUpdatedInternal(PlayerInfo player)
    {
        if (!player.PlayerState!.HasFinishedJoining)
        {
            player.PlayerState.HasFinishedJoining = true;
            OnPlayerFinishedJoiningInternal(player);
        }
        OnPlayerProfileUpdated(player);
    }

    /// <summary>Once for each player.</summary>
    protected virtual void OnPlayerFinishedJoiningInternal(PlayerInfo player) => OnPlayerFinishedJoining.InvokeEach(player);

    /// <summary>Also when a player sends a newer profile later on.</summary>
    protected virtual void OnPlayerProfileUpdated(PlayerInfo player) { }

    // ---- Pawns

    /// <summary>Makes, places and spawns the player's pawn.</summary>
    protected abstract Pawn? CreatePlayerPawn(PlayerInfo player);

    protected virtual void OnPlayerRequestedSpawn(PlayerInfo player)
    {
        if (HasInitialized) RespawnPlayer(player);
    }

    public Pawn? SpawnPlayerPawn(PlayerInfo player)
    {
        var pawn = CreatePlayerPawn(player);
        if (!pawn.Exists()) return null;
        player.PlayerState.OrNull()?.Controller.OrNull()?.Possess(pawn);
        return pawn;
    }

    public Pawn? RespawnPlayer(PlayerInfo player) => RespawnPlayer(player.PlayerState, keepCurrentPawn: false);

    public virtual Pawn? RespawnPlayer(PlayerState? player, bool keepCurrentPawn)
    {
        if (!player.Exists())
        {
            Log.Warning("Could not respawn player because the player is null.", this);
            return null;
        }
        if (!keepCurrentPawn) DestroyPawn(player);
        return SpawnPlayerPawn(player.PlayerInfo!);
    }

    /// <summary>All begin anew, from the first spawn point on.</summary>
    public virtual void RespawnPlayers()
    {
        ReleaseSpawnPoints();
        foreach (var player in PlayerInfos)
            if (player.PlayerState.Exists()) DestroyPawn(player.PlayerState);
        foreach (var player in PlayerInfos.ToArray()) RespawnPlayer(player);
    }

    static void DestroyPawn(PlayerState player)
    {
        if (player.Controller.OrNull()?.Pawn.OrNull() is { } pawn) DestroyPawn(pawn);
    }

    protected static void DestroyPawn(Pawn pawn)
    {
        pawn.Object.IsActive = false; // Or the next one would bump into it before it is gone.
        NetworkServer.Destroy(pawn.Object);
    }

    protected virtual void OnPawnCreatedInternal(Pawn pawn) => OnPawnCreated.InvokeEach(pawn);
    protected virtual void OnPawnDestroyedInternal(Pawn pawn) => OnPawnDestroyed.InvokeEach(pawn);

    // ---- Spawn points

    /// <summary>The next one in turn on which nobody stands.</summary>
    public virtual Transform? GetSpawnPoint(PlayerState? player)
    {
        if (SpawnPoints.Count == 0)
        {
            Log.Warning("Could not return a spawn point because no spawn points have been registered.", this);
            return null;
        }
        for (int i = 0; i < SpawnPoints.Count; i++)
        {
            var candidate = SpawnPoints[(currentSpawnPointIndex + i) % SpawnPoints.Count];
            if (!IsFree(candidate.Position)) continue;
            currentSpawnPointIndex += i;
            break;
        }
        return SpawnPoints[currentSpawnPointIndex++ % SpawnPoints.Count];
    }

    public Transform? GetSpawnPoint(int index) => index >= 0 && index < SpawnPoints.Count ? SpawnPoints[index] : null;

    public void ReleaseSpawnPoints() => currentSpawnPointIndex = 0;

    /// <summary>Nobody is there who would bump into a new pawn.</summary>
    protected bool IsFree(Vector3 place)
    {
        foreach (var pawn in GameState.Pawns)
            if (pawn.Exists() && Vector3.Distance(pawn.Transform.Position, place) < SpawnDistance) return false;
        return true;
    }
}
