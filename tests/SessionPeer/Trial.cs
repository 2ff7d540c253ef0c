/*
 * A bare game mode and its state, worked from outside through console commands. When the local
 * player has joined, the state asks for a spawn, and the mode counts requests and makes pawns at
 * spawn points. The state logs what happens to players in Events. The commands either act, by
 * moving, hosting or joining, or print one line that can be compared with that of another peer.
 */
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Networking;

namespace SessionPeer;

/// <summary>A mode that gives everybody a pawn, and nothing else.</summary>
public sealed class Trial : GameMode
{
    /// <summary>Its designer data.</summary>
    public static string Resources => Path.Combine(AppContext.BaseDirectory, "trial");

    /// <summary>
    /// Must be set before the first spawn, as CreatePlayerPawn takes it as present.
    /// </summary>
    public Pawn? PawnTemplate;

    /// <summary>Profiles that came and pawns that were asked for, since the mode began.</summary>
    public int Profiles { get; private set; }
    public int Requests { get; private set; }

    protected override GameModeWorldSettings? GetGameModeWorldSettings(WorldSettings settings) => null;

    protected override void OnPlayerFinishedJoiningInternal(PlayerInfo player)
    {
        base.OnPlayerFinishedJoiningInternal(player);
        // The state asks on behalf of the local player, and a bot is not one, so the mode asks for
        // it.
        if (player.IsBot) GameState.RequestSpawn(player.ControllerId, isBot: true);
    }

    protected override void OnPlayerProfileUpdated(PlayerInfo player)
    {
        base.OnPlayerProfileUpdated(player);
        Profiles++;
    }

    protected override void OnPlayerRequestedSpawn(PlayerInfo player)
    {
        base.OnPlayerRequestedSpawn(player);
        Requests++;
    }

    protected override Pawn? CreatePlayerPawn(PlayerInfo player)
    {
        // The scene must offer a spawn point for this player.
        var point = GetSpawnPoint(player.PlayerState)!;
        return SceneObject.Instantiate(PawnTemplate!, point.Position, point.Rotation);
    }
}

/// <summary>
/// The commands are made by static fields, so they exist once the type is initialised, without a
/// state in the scene.
/// </summary>
[InitialisedAtStart]
public sealed class TrialState : GameState
{
    static readonly ConCommand seen = new("seen", ShowSeen, "Tells what this peer sees of the players and their pawns.");

    static readonly ConCommand badRoad = new("bad_road", () =>
    {
        var manager = NetplayManager.Instance.NetworkManager;
        (manager.AddedDelayMilliseconds, manager.AddedLossPercent) = (100, 5);
    }, "Worsens the road of the next connection.");

    /// <summary>
    /// Needs a local pawn and one number. "move 12" puts the pawn at (12, 0, 0), whatever its
    /// height and depth were.
    /// </summary>
    static readonly ConCommand move = new("move", words => Instance!.LocalPlayerPawn!.Transform.Position = new(float.Parse(words[0]), 0, 0), "<x>", "Moves the player's pawn.");

    static readonly ConCommand games = new("games", CountGames, "Tells how many modes and states there are, and what the mode has been asked for.");

    static readonly ConCommand openLobby = new("open_lobby", OpenLobby, "Creates a match and gathers players for it.");

    /// <summary>Everything that happened to players on this peer, to be told from what should have.</summary>
    public static List<string> Events { get; } = [];

    protected override void OnLocalPlayerFinishedJoining(PlayerState player) => RequestSpawn();

    protected override void OnPlayerStateAdded(PlayerState player)
    {
        base.OnPlayerStateAdded(player);
        Events.Add($"{player.Name} came");
    }

    protected override void OnPlayerStateRemoved(PlayerState player)
    {
        base.OnPlayerStateRemoved(player);
        Events.Add($"{player.Name} left");
    }

    protected override void OnPlayerPawnChanged(PlayerState player, Pawn? newPawn, Pawn? oldPawn)
    {
        base.OnPlayerPawnChanged(player, newPawn, oldPawn);
        // A pawn that is lost or replaced by none comes here too, but is not logged.
        if (newPawn.Exists()) Events.Add($"{player.Name} got a pawn");
    }

    /// <summary>With the time of the wall, which all processes of one machine share.</summary>
    static readonly ConCommand begins = new("begins", () =>
    {
        // Seconds until the start, added to the present UTC time and printed as seconds since
        // midnight. With a start at 50 and a network time of 47.5, a peer asked at 00:01:00 tells
        // 62.5. Without a lobby the start counts as 0.
        double left = (LobbyGameState.Instance.OrNull()?.MatchStartTime ?? 0) - NetplayManager.Time;
        Console.Print($"begins {DateTime.UtcNow.AddSeconds(left).TimeOfDay.TotalSeconds:0.000}");
    }, "Tells when the match begins.");

    static readonly ConCommand joinFirst = new("join_first", () =>
    {
        var list = new ListMatchesCommand(true, true, true);
        // The answer comes through callbacks: the list leads to the join, and a successful join
        // starts the client. Each handler is attached before its command starts.
        list.OnListingReceived += matches =>
        {
            if (matches.Count == 0)
            {
                Console.Print("There is no match.");
                return;
            }
            var join = new JoinMatchCommand(matches[0], "");
            join.OnJoinSuccessful += NetplayManager.Instance.StartClient;
            join.Start();
        };
        list.Start();
    }, "Joins the first match on the list.");

    static void CountGames()
    {
        var modes = new List<GameMode>();
        var states = new List<GameState>();
        Scenes.Active.FindAll(modes);
        Scenes.Active.FindAll(states);
        // While another mode runs, or none, the line ends after the two counts. Otherwise it reads
        // like "games 1 1, 2 profiles, 1 requests".
        string asked = (GameMode.Instance as Trial).OrNull() is { } trial ? $", {trial.Profiles} profiles, {trial.Requests} requests" : "";
        Console.Print($"games {modes.Count} {states.Count}{asked}");
    }

    /// <summary>The scene, then each player with the pawn it drives and where that is, then the number of pawns there are.</summary>
    static void ShowSeen()
    {
        // Sorted as text, so the order in which a peer holds its players does not matter. "1:7@12"
        // is player 1 with the pawn of network id 7 near x = 12. Without a state the list and the
        // count stay blank.
        string[] players = [.. (Instance.OrNull()?.Players ?? []).Select(player => $"{player.NumId}:{Describe(player.Controller.OrNull()?.Pawn)}").Order()];
        Console.Print($"seen {Scenes.Active.Name} {string.Join(' ', players)} of {Instance.OrNull()?.Pawns.Count}, ready {NetworkClient.IsReady}");
    }

    /// <summary>
    /// Rounding hides small differences between peers: 11.8 and 12.2 both give 12.
    /// </summary>
    static string Describe(Pawn? pawn) => pawn.Exists() ? $"{pawn.NetworkObject.NetworkId}@{MathF.Round(pawn.Transform.Position.X)}" : "none";

    static void OpenLobby()
    {
        var match = ServerSettings.GetDefault();
        (match.Scene, match.GameMode) = ("SecondTrial", GameTypeManager.GetGameMode("trial"));
        // The match to come is stored before the lobby is created, so it is in place when hosting
        // begins. The host starts in the callback, with the settings that CreateMatch hands back.
        LobbyGameMode.PendingServerSettings = match;
        var lobby = ServerSettings.GetDefault();
        (lobby.Scene, lobby.GameMode) = ("FirstTrial", GameTypeManager.GetGameMode("lobby"));
        NetplayManager.CreateMatch(lobby, settings => NetplayManager.Instance.StartHost(settings));
    }
}
