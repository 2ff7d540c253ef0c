/*
 * Keeps the server's books on connections and players. A new connection gets a time limit,
 * introduces itself in OnClientInfoReceived, waits in LetIn if its player still has an older line,
 * and is judged and entered by Admit; later OnClientReadyInternal marks it ready. On the way out
 * DisconnectClient sends the reason and closes, and OnClientDisconnected removes the records. The
 * lists of clients, players and bots must agree, so changes go through the Add and Remove methods,
 * which also raise the events. Bots share one ClientInfo without a connection and stand in both
 * player lists.
 */
using Halcyra.World;
using Runtime.Networking;

namespace Halcyra.Sessions;

// Who is connected, and who plays.
public sealed partial class Server
{
    static readonly MessageWriter message = new();

    readonly List<ClientInfo> clientInfos = [];
    readonly List<PlayerInfo> playerInfos = [], botPlayerInfos = [];
    uint lastPlayerNumber;

    /// <summary>The ids of all who have been let in and weren't sent away.</summary>
    readonly HashSet<string> members = [];

    /// <summary>Every connection that was let in, and the one that stands for all bots.</summary>
    public IReadOnlyList<ClientInfo> ClientInfos => clientInfos;
    public IReadOnlyList<PlayerInfo> PlayerInfos => playerInfos;

    /// <summary>The oldest first.</summary>
    public IReadOnlyList<PlayerInfo> BotPlayerInfos => botPlayerInfos;

    public event Action<ClientInfo>? OnClientJoined;
    public event Action<ClientInfo>? OnClientReady;
    public event Action<ClientInfo>? OnClientLeft;
    public event Action<PlayerInfo>? OnPlayerJoined;
    public event Action<PlayerInfo>? OnPlayerReady;
    public event Action<PlayerInfo>? OnPlayerLeft;

    /// <param name="connection">None for the bots.</param>
    public ClientInfo? GetClientInfo(Connection? connection) => GetClientInfo(connection?.Id ?? ClientInfo.BotConnectionId);
    public ClientInfo? GetClientInfo(int connectionId) => clientInfos.Find(client => client.ConnectionId == connectionId);
    public PlayerInfo? GetPlayerInfo(string id) => playerInfos.Find(player => player.Id == id);
    public PlayerInfo? GetPlayerInfo(uint numId) => playerInfos.Find(player => player.NumId == numId);
    public PlayerInfo? GetPlayerInfo(PlayerState player) => GetPlayerInfo(player.Id);
    public PlayerInfo? GetPlayerInfo(Connection? connection, int controllerId) => GetClientInfo(connection)?.GetPlayerInfoByControllerId(controllerId);
    public IReadOnlyList<PlayerInfo>? GetPlayerInfos(Connection? connection) => GetClientInfo(connection)?.Players;

    // ---- Coming

    internal void OnClientConnected(Connection connection)
    {
        this.LogNetwork(NetworkLogLevel.Full, $"Received new connection from \"{connection.Address}\".");
        StartRoutine(CloseIfSilent(connection));
    }

    /// <summary>Or a few who never say who they are would fill the server.</summary>
    IEnumerator<Wait> CloseIfSilent(Connection connection)
    {
        yield return Wait.UnscaledSeconds(PatienceInSeconds);
        // A client that still waits in LetIn has no record yet and counts as silent too, so this
        // limit covers that wait as well.
        if (connection is { IsOpen: true, IsLocal: false } && GetClientInfo(connection) is null) connection.Close(atOnce: true);
    }

    void OnClientInfoReceived(MessageReader received)
    {
        if (received.Sender is not { } connection) return;
        this.LogNetwork(NetworkLogLevel.Full, $"Received client info for connection \"{connection.Address}\".");
        var introduction = received.Read<ClientInfoMessage>();
        // Nothing is entered before Admit, so a throw from here on leaves the server's lists as
        // they were. A second introduction sent while the first still waits in LetIn passes this
        // check and is stopped there.
        if (GetClientInfo(connection) is not null) throw new BadMessageException("a client introduces itself twice");
        if (MatchInfo is not null && introduction.Players.Count > 1) throw new BadMessageException("a place in a match is for one player");
        var client = new ClientInfo(connection, introduction.Tickrate, connection.NodeId);
        foreach (var (controllerId, id, playerName) in introduction.Players)
        {
            // Each player is compared with those before it: (0, a) and (1, a) fail on the ID, (0,
            // a) and (0, b) on the controller.
            if (id == "" || client.Players.Any(player => player.Id == id || player.ControllerId == controllerId))
                throw new BadMessageException("its players can't be told apart");
            client.AddPlayerInfo(new(controllerId, id, playerName));
        }
        StartRoutine(LetIn(connection, client));
    }

    /// <summary>Whoever was here a moment ago waits until it is clear whether that line is lost.</summary>
    IEnumerator<Wait> LetIn(Connection connection, ClientInfo client)
    {
        // Goes on as long as the old line's silence grows from check to check: 2, then 3 seconds
        // means more waiting, and a drop to 0 means that the line lives. It also ends when that
        // line is gone or its silence exceeds LongestSilence. The first check passes because
        // before starts at -1.
        for (float before = -1; GetFormerLine(client)?.SilentSeconds is { } silence && silence > before && silence <= LongestSilence; before = silence)
            yield return Wait.UnscaledSeconds(SilenceCheckInterval);
        // During the wait the connection may have closed, or another introduction of the same
        // client may have been entered.
        if (!connection.IsOpen || GetClientInfo(connection) is not null) yield break;
        // Has to come before Admit, which refuses a player whose ID is still in the list.
        foreach (var player in client.Players) ForgetLostLine(player.Id);
        Admit(connection, client);
    }

    Connection? GetFormerLine(ClientInfo client) => client.Players.Select(player => GetPlayerInfo(player.Id)?.Connection).FirstOrDefault(line => line is not null);

    void Admit(Connection connection, ClientInfo client)
    {
        if (!IsClientAllowedToJoin(client, out var reason))
        {
            DisconnectClient(connection, reason);
            return;
        }
        if (client.Players.Count == 0)
        {
            Log.Warning(this.Tagged($"Client with connection \"{connection.Address}\" has no players. Disconnecting client."), this);
            DisconnectClient(connection, DisconnectReason.Error);
            return;
        }
        // Bots go only after the client has passed the checks, and before it is entered, because
        // MakeRoomFor adds the new players to those present.
        MakeRoomFor(client.Players);
        AddClientInfo(client);
        client.Send(MessageType.ClientAccepted, new EmptyMessage());
    }

    /// <summary>
    /// A player comes back before the old connection has timed out. As long as that one is alive it stays: everybody
    /// knows everybody's id, and could throw others out with it.
    /// </summary>
    void ForgetLostLine(string playerId)
    {
        if (GetPlayerInfo(playerId) is not { Connection: { SilentSeconds: > LongestSilence } lost } player) return;
        // The record goes first, so that a report of the closed line finds no client and removes
        // nothing twice. The ID stays in members, so ReasonToRefuse doesn't keep the returning
        // player out.
        RemoveClientInfo(player.ClientInfo);
        lost.Close(atOnce: true);
    }

    /// <summary>Bots don't count: they make room.</summary>
    public bool IsClientAllowedToJoin(ClientInfo client, out DisconnectReason reason)
    {
        // The first reason that applies wins, and the mode is asked only when none does. With 8
        // places, 5 humans and 3 bots, 3 newcomers fit (3 + 8 - 3 = 8) and 4 don't. ReasonToRefuse
        // spares a client only if all its players are members.
        reason = DisconnectReason.None;
        if (client.Players.Any(player => GetPlayerInfo(player.Id) is not null)) reason = DisconnectReason.PlayerAlreadyInServer;
        else if (client.Players.Count + playerInfos.Count - botPlayerInfos.Count > MaxPlayers) reason = DisconnectReason.ServerFull;
        else if (IsStopping) reason = DisconnectReason.ServerClosing;
        else if (ReasonToRefuse != DisconnectReason.None && !client.Players.All(player => members.Contains(player.Id))) reason = ReasonToRefuse;
        else if (GameMode.Instance.Exists()) return GameMode.Instance.IsClientAllowedToJoin(client, out reason);
        return reason == DisconnectReason.None;
    }

    /// <summary>A bot that is called like one of them goes first.</summary>
    void MakeRoomFor(IReadOnlyCollection<PlayerInfo> newPlayers)
    {
        // With 2 newcomers, 7 present and 8 places, 1 bot has to go; zero or less means there is
        // room. A client that passed IsClientAllowedToJoin doesn't need more bots than there are,
        // as that check leaves the bots out of its count.
        int needed = newPlayers.Count + playerInfos.Count - MaxPlayers;
        if (needed > botPlayerInfos.Count)
        {
            Log.Warning(this.Tagged($"Could not kick any more bots to free up {needed} player slots."), this);
            return;
        }
        for (; needed > 0; needed--)
        {
            var bot = botPlayerInfos.Find(bot => newPlayers.Any(player => player.Name == bot.Name)) ?? botPlayerInfos[0];
            this.LogNetwork(NetworkLogLevel.Informational, $"Kicking bot \"{bot.Name}\" to free up a player slot.");
            DisconnectPlayer(bot, DisconnectReason.None);
        }
    }

    public void AddClientInfo(ClientInfo client)
    {
        clientInfos.Add(client);
        foreach (var player in client.Players.ToArray()) AddPlayerInfo(client, player);
        OnClientJoined.InvokeEach(client);
        // Bots have no connection that could report ready, so it happens here, after those of this
        // client have joined.
        if (client.IsBot) SetClientReady(client);
    }

    public void AddPlayerInfo(ClientInfo client, PlayerInfo player)
    {
        if (!client.HasPlayerInfo(player)) client.AddPlayerInfo(player);
        player.NumId = ++lastPlayerNumber;
        playerInfos.Add(player);
        if (player.IsBot) botPlayerInfos.Add(player);
        else members.Add(player.Id);
        this.LogNetwork(NetworkLogLevel.Full, $"Added PlayerInfo for new player \"{player.Name}\" with ID \"{player.Id}\".");
        OnPlayerJoined.InvokeEach(player);
        // A player added to a client that is already ready, such as another bot, would otherwise
        // miss the event, as SetClientReady has run before.
        if (client.IsReady) OnPlayerReady.InvokeEach(player);
    }

    // ---- Getting ready

    /// <summary>A client asks for the objects of the scene.</summary>
    internal void OnClientReadyInternal(Connection connection)
    {
        if (GetClientInfo(connection) is not { } client)
        {
            Log.Warning(this.Tagged($"Client \"{connection.Address}\" is ready but no associated ClientInfo could be found. Disconnecting client."), this);
            DisconnectClient(connection, DisconnectReason.Error);
        }
        else if (IsChangingScenes)
        {
            this.LogNetwork(NetworkLogLevel.Full, $"Client \"{connection.Address}\" tried to set itself as ready during a scene change. Setting client connection to not-ready.");
            client.SetReady(false); // It asks again in the new scene.
        }
        else if (!client.IsReady) SetClientReady(client);
    }

    public void SetClientReady(ClientInfo client)
    {
        // Comes before the events, because GivePawn sets a player object only on a ready
        // connection.
        client.SetReady(true);
        OnClientReady.InvokeEach(client);
        foreach (var player in client.Players.ToArray()) OnPlayerReady.InvokeEach(player);
    }

    public void SetClientsNotReady()
    {
        // Covers connections without a ClientInfo too. Bots have no connection, only a flag in
        // their ClientInfo.
        foreach (var connection in NetworkServer.Connections) NetworkServer.SetNotReady(connection);
        GetClientInfo(ClientInfo.BotConnectionId)?.SetReady(false);
    }

    /// <summary>Bots need no time to load. The new mode takes them in by itself.</summary>
    void OnGameModeStarted(GameMode mode) => GetClientInfo(ClientInfo.BotConnectionId)?.SetReady(true);

    // ---- Leaving

    internal void OnClientDisconnected(Connection connection)
    {
        if (GetClientInfo(connection) is { } client) RemoveClientInfo(client);
        this.LogNetwork(NetworkLogLevel.Full, $"Client with connection ID \"{connection.Id}\" disconnected.");
    }

    public void RemoveClientInfo(ClientInfo client)
    {
        // Runs backwards because each call shortens the list, and passes false because the last
        // call would otherwise come back into this method.
        for (int i = client.Players.Count - 1; i >= 0; i--) RemovePlayerInfo(client.Players[i], removeEmptyClient: false);
        clientInfos.Remove(client);
        OnClientLeft.InvokeEach(client);
        DropFromMatch(client);
    }

    public void RemovePlayerInfo(PlayerInfo player, bool removeEmptyClient)
    {
        playerInfos.Remove(player);
        botPlayerInfos.Remove(player);
        // Listeners find the player gone from the server's lists but still attached to its client.
        OnPlayerLeft.InvokeEach(player);
        var client = player.ClientInfo;
        client.RemovePlayerInfo(player);
        if (removeEmptyClient && client.Players.Count == 0) RemoveClientInfo(client);
    }

    /// <summary>Gives its place in the match to others.</summary>
    void DropFromMatch(ClientInfo client)
    {
        if (IsStopping || MatchInfo is null || client.MatchNodeId == 0) return;
        var command = new DropConnectionCommand(MatchInfo, client.MatchNodeId);
        command.OnConnectionDroppedSuccessfully += () => this.LogNetwork(NetworkLogLevel.Full, "Successfully dropped client.");
        command.OnConnectionDropFailed += () => this.LogNetwork(NetworkLogLevel.Full, "Failed to drop client.");
        command.Start();
    }

    /// <summary>Tells the client why, and hears it no more.</summary>
    public void DisconnectClient(Connection connection, DisconnectReason reason)
    {
        this.LogNetwork(NetworkLogLevel.Informational, $"Disconnecting client \"{connection.Address}\". Reason: {reason}");
        connection.Send(message.Frame(MessageType.ClientDisconnected, new IntegerMessage((int)reason)));
        // The records of an admitted client stay until OnClientDisconnected is called. This close
        // may leave the connection open for a while, so CloseSoon ends it after
        // LongestFarewellSeconds.
        connection.Close();
        NetplayManager.Instance.StartRoutine(CloseSoon(connection)); // That one is still there when the server is gone.
    }

    static IEnumerator<Wait> CloseSoon(Connection connection)
    {
        yield return Wait.UnscaledSeconds(LongestFarewellSeconds);
        if (connection.IsOpen) connection.Close(atOnce: true);
    }

    public void DisconnectClient(ClientInfo client, DisconnectReason reason)
    {
        // Whoever is sent away here loses the pass that members have when ReasonToRefuse is set; a
        // player whose line was merely lost keeps it.
        foreach (var player in client.Players) members.Remove(player.Id);
        if (client.Connection is { } connection) DisconnectClient(connection, reason);
        else RemoveClientInfo(client);
    }

    public void DisconnectPlayer(PlayerState player, DisconnectReason reason)
    {
        if (GetPlayerInfo(player) is { } info) DisconnectPlayer(info, reason);
        else Log.Warning(this.Tagged($"Could not disconnect player \"{player.Name}\" because its PlayerInfo could not be found."), this);
    }

    /// <summary>With a human, everybody who plays on the same device leaves.</summary>
    public void DisconnectPlayer(PlayerInfo player, DisconnectReason reason)
    {
        // Bots have to be sorted out first: their ClientInfo has no connection and therefore
        // counts as local, so the next check would take them for the host.
        if (player.IsBot) RemovePlayerInfo(player, removeEmptyClient: true);
        else if (player.ClientInfo.IsLocalClient) Log.Warning(this.Tagged($"\"{player.Name}\" is the host and can't be disconnected."), this);
        else DisconnectClient(player.ClientInfo, reason);
    }

    public void DisconnectClients(DisconnectReason reason, bool excludeLocalClients)
    {
        // Includes connections that never introduced themselves, but no bots. The loop runs over a
        // copy because closing can change the collection. The IDs stay in members, unlike with the
        // overload for a ClientInfo.
        foreach (var connection in NetworkServer.Connections.ToArray())
            if (!excludeLocalClients || !connection.IsLocal) DisconnectClient(connection, reason);
    }

    // ---- Driving

    /// <summary>Makes a pawn the player's own: the server drives those of bots, their clients the others.</summary>
    public void SetPlayerPawn(PlayerState player, Pawn? pawn, Pawn? previous)
    {
        // The old pawn is released before the new one is given, so if both are the same pawn it
        // still ends up with the right control.
        if (previous.Exists()) LetServerControl(previous, false);
        if (pawn.Exists()) GivePawn(player, pawn);
        player.PawnNetId = pawn.OrNull()?.NetworkObject.NetworkId ?? 0;
    }

    void GivePawn(PlayerState player, Pawn pawn)
    {
        // No owner means a bot or a player without a ClientInfo, and then the server drives. The
        // pawn is spawned in each case, but becomes the connection's player object only if that
        // connection is ready.
        var owner = player.ClientInfo?.Connection;
        if (!pawn.NetworkObject.OwnerHasAuthority)
            Log.Warning(this.Tagged($"Pawn \"{pawn.Name}\" of player \"{player.Name}\" can't be controlled by its client."), pawn);
        LetServerControl(pawn, owner is null);
        pawn.Spawn();
        if (owner is { IsReady: true }) NetworkServer.SetPlayerObject(owner, pawn.NetworkObject, player.ControllerId);
        else if (owner is not null)
            Log.Warning(this.Tagged($"Can't set player pawn for \"{player.Name}\" because the player's connection is not ready yet."), this);
    }

    static void LetServerControl(Pawn pawn, bool isOwn)
    {
        pawn.SetServerAuthorityOverrideEnabled(isOwn);
        pawn.ServerHasAuthority = isOwn;
    }
}
