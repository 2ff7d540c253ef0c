/*
 * Keeps the register of who plays and with which pawns, and passes changes on as events. A
 * PlayerState enters through AddPlayerState when it initialises and leaves through
 * RemovePlayerState when its network object is destroyed; in between, its own events run through
 * the virtual handlers here. The lists of local, bot and human players are parts of the full list
 * and change together with it. Pawns register separately, so possession leaves their list alone.
 */
using Halcyra.World;

namespace Halcyra.Sessions;

// Who plays, and with which pawns.
public abstract partial class GameState
{
    readonly List<PlayerState> players = [], localPlayers = [], botPlayers = [], humanPlayers = [];
    readonly List<Pawn> pawns = [];

    public IReadOnlyList<PlayerState> Players => players;

    /// <summary>Those of this device.</summary>
    public IReadOnlyList<PlayerState> LocalPlayers => localPlayers;
    public IReadOnlyList<PlayerState> BotPlayers => botPlayers;
    public IReadOnlyList<PlayerState> HumanPlayers => humanPlayers;

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyList<Pawn> Pawns => pawns;

    /// <summary>The player in front of the screen.</summary>
    public PlayerState? LocalPlayerState { get; private set; }
    public Pawn? LocalPlayerPawn { get; private set; }

    public Transform PlayersTransform => field.Exists() ? field : field = HalcyraCore.Instance.TransientRoot.CreateChild("Players", skipIfAlreadyExists: true);

    public event Action<PlayerState>? OnPlayerJoined;
    public event Action<PlayerState>? OnPlayerFinishedJoining;
    public event Action<PlayerState>? OnPlayerLeft;

    /// <summary>The player, the new pawn and the one before.</summary>
    public event PawnPossessionChangedHandler? OnPlayerPawnChangedEvent;
    public event PawnPossessionChangedHandler? OnLocalPlayerPawnChangedEvent;
    public event Action<Pawn>? OnPawnAdd;
    public event Action<Pawn>? OnPawnRemoved;

    /// <summary>
    /// Null when nobody has the number; ReceiveChatMessage then shows "?" as the sender.
    /// </summary>
    public PlayerState? GetPlayerState(uint numId) => players.Find(player => player.NumId == numId);
    public PlayerState? GetPlayerState(string id) => players.Find(player => player.Id == id);

    internal void AddPlayerState(PlayerState player)
    {
        // A second call must stop here, or the handlers below would be subscribed twice and each
        // event would go out twice.
        if (players.Contains(player)) return;
        player.Transform.SetParent(PlayersTransform);
        players.Add(player);
        (player.IsBot ? botPlayers : humanPlayers).Add(player);
        if (player.IsLocalPlayer)
        {
            // The first local player to come becomes the main one. This has to precede the pawn
            // replay below, because OnPlayerPawnChanged compares with LocalPlayerState.
            if (!LocalPlayerState.Exists()) LocalPlayerState = player;
            localPlayers.Add(player);
        }
        player.OnFinishedJoining += OnPlayerFinishedJoiningInternal;
        player.OnPawnChanged += OnPlayerPawnChanged;
        // The controller exists before the player is registered, so it may have possessed a pawn
        // while nobody here was listening. That change is replayed, with no old pawn.
        if (player.Controller.OrNull()?.Pawn.OrNull() is { } pawn) OnPlayerPawnChanged(player, pawn, null);
        OnPlayerStateAdded(player);
        if (player.IsLocalPlayer && hasSentProfiles) SendPlayerProfile(player); // It came later than the others.
    }

    internal void RemovePlayerState(PlayerState player)
    {
        if (!players.Remove(player)) return;
        botPlayers.Remove(player);
        humanPlayers.Remove(player);
        localPlayers.Remove(player);
        // The player has already left localPlayers, so the first entry is the successor: with A
        // and B, removing A puts B here, and removing B as well leaves null.
        if (LocalPlayerState == player) (LocalPlayerState, LocalPlayerPawn) = (localPlayers.FirstOrDefault(), null);
        player.OnFinishedJoining -= OnPlayerFinishedJoiningInternal;
        player.OnPawnChanged -= OnPlayerPawnChanged;
        OnPlayerStateRemoved(player);
    }

    protected virtual void OnPlayerStateAdded(PlayerState player) => OnPlayerJoined.InvokeEach(player);
    protected virtual void OnPlayerStateRemoved(PlayerState player) => OnPlayerLeft.InvokeEach(player);

    protected virtual void OnPlayerFinishedJoiningInternal(PlayerState player)
    {
        // The local hook runs before the public event. An override that skips the base silences
        // both.
        if (player.IsLocalPlayer) OnLocalPlayerFinishedJoining(player);
        OnPlayerFinishedJoining.InvokeEach(player);
    }

    /// <summary>The place to ask for the player's first pawn.</summary>
    protected virtual void OnLocalPlayerFinishedJoining(PlayerState player) { }

    protected virtual void OnPlayerPawnChanged(PlayerState player, Pawn? newPawn, Pawn? oldPawn)
    {
        OnPlayerPawnChangedEvent?.Invoke(player, newPawn, oldPawn);
        if (player == LocalPlayerState) OnLocalPlayerPawnChanged(player, newPawn, oldPawn);
    }

    protected virtual void OnLocalPlayerPawnChanged(PlayerState player, Pawn? newPawn, Pawn? oldPawn)
    {
        // Set before the event, so that listeners who read LocalPlayerPawn see the new pawn, or
        // null after the old one was given up.
        LocalPlayerPawn = newPawn;
        OnLocalPlayerPawnChangedEvent?.Invoke(player, newPawn, oldPawn);
    }

    public void RegisterPawn(Pawn pawn)
    {
        if (pawns.Contains(pawn))
        {
            Log.Warning($"Tried to register pawn \"{pawn.Name}\" but the pawn has already been registered.", pawn);
            return;
        }
        pawns.Add(pawn);
        OnPawnAdd.InvokeEach(pawn);
    }

    public void UnregisterPawn(Pawn pawn)
    {
        if (pawns.Remove(pawn)) OnPawnRemoved.InvokeEach(pawn);
    }
}
