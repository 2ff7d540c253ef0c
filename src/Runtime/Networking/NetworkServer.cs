namespace Runtime.Networking;

/// <summary>The server of this process, if one runs: its connections, and what it tells them about its objects.</summary>
public static class NetworkServer
{
    static readonly List<Connection> connections = [], ready = [];
    static readonly MessageWriter message = new(), call = new();

    /// <summary>Objects of scene files that are destroyed by now: who loads the scene later still has them.</summary>
    static readonly List<(Scene Scene, string Place)> gone = [];

    static NetworkManager? manager;
    static UdpTransport? transport;
    static uint lastObjectId;

    public static bool IsActive { get; private set; }

    /// <summary>Where it listens; 0 for a host without a socket.</summary>
    public static int Port => transport?.Port ?? 0;

    public static MessageHandlers Handlers { get; } = new();
    public static IReadOnlyList<Connection> Connections => connections;

    /// <summary>Those that get the objects and their updates.</summary>
    public static IReadOnlyList<Connection> ReadyConnections => ready;

    internal static LocalConnection? OwnClient { get; private set; }

    public static void SendToAll(ReadOnlySpan<byte> frame, Channel channel = Channel.Reliable)
    {
        foreach (Connection connection in connections) connection.Send(frame, channel);
    }

    public static void SendToReady(ReadOnlySpan<byte> frame, Channel channel = Channel.Reliable) => SendToReady(frame, channel, exceptOwn: false);

    /// <summary>What concerns the objects themselves is no news to the host's own client.</summary>
    internal static void SendToReady(ReadOnlySpan<byte> frame, Channel channel, bool exceptOwn)
    {
        foreach (Connection connection in ready)
            if (!exceptOwn || !connection.IsLocal) connection.Send(frame, channel);
    }

    /// <summary>Gives a connection every object: first all of them filled, then their start hooks.</summary>
    public static void SetReady(Connection connection)
    {
        if (connection.IsReady) return;
        connection.IsReady = true;
        ready.Add(connection);
        gone.RemoveAll(lost => lost.Scene != Scenes.Active);
        if (connection.IsLocal)
        {
            for (int i = 0; i < NetworkObjects.All.Count; i++) NetworkObjects.All[i].StartOnClient(); // hooks may spawn more
            return;
        }
        foreach (var (_, place) in gone)
        {
            message.Start(LayerMessage.Gone);
            message.Write(place);
            connection.Send(message.Finish());
        }
        foreach (NetworkObject existing in NetworkObjects.All) Announce(existing, connection);
        message.Start(LayerMessage.Start);
        connection.Send(message.Finish());
    }

    /// <summary>Stops the object traffic and tells the client, also when there was none.</summary>
    public static void SetNotReady(Connection connection)
    {
        connection.IsReady = false;
        connection.TimesNotReady++;
        ready.Remove(connection);
        message.Start(LayerMessage.NotReady);
        connection.Send(message.Finish());
    }

    /// <summary>Gives an object its network id and makes it appear on every ready client.</summary>
    public static void Spawn(SceneObject spawned)
    {
        NetworkObject added = spawned.GetOrAdd<NetworkObject>();
        if (!IsActive || added.IsSpawned)
        {
            Log.Error(IsActive ? $"{spawned.Name} has been spawned already." : $"Can't spawn {spawned.Name}: no server is running.", spawned);
            return;
        }
        NetworkObjects.Add(added, ++lastObjectId);
        foreach (Connection connection in ready) connection.Held ??= []; // server hooks may send what names the object
        added.StartOnServer();
        AnnounceNew();
        if (OwnClient is { IsReady: true }) added.StartOnClient();
    }

    /// <summary>Destroys an object here and on every client.</summary>
    public static void Destroy(SceneObject destroyed)
    {
        if (destroyed.Get<NetworkObject>().OrNull() is { } leaving) Forget(leaving);
        destroyed.Destroy();
    }

    /// <summary>Hands an object to a client, in place of the one it had for that controller.</summary>
    public static void SetPlayerObject(Connection owner, NetworkObject owned, short controllerId = 0)
    {
        NetworkObject? previous = owner.PlayerObjects.GetValueOrDefault(controllerId);
        if (previous == owned) return;
        if (previous.Exists()) SetOwner(previous, null);
        SetOwner(owned, owner);
        owner.PlayerObjectsById[controllerId] = owned;
    }

    public static void DestroyPlayerObjects(Connection owner)
    {
        foreach (NetworkObject owned in owner.PlayerObjects.Values.ToArray())
            if (owned.Exists()) Destroy(owned.Object);
    }

    /// <summary>
    /// Starts a call that runs on every ready client, the host's own included. The caller writes its arguments and
    /// then calls <see cref="SendCall"/>.
    /// </summary>
    public static MessageWriter StartCall(NetworkObject target, uint callId)
    {
        call.Start(LayerMessage.Call);
        call.WritePacked(callId);
        call.WritePacked(target.NetworkId);
        return call;
    }

    public static void SendCall() => SendToReady(call.Finish());

    /// <param name="over">None for a host that nobody else can join.</param>
    internal static void Start(NetworkManager by, UdpTransport? over, bool hasOwnClient)
    {
        (manager, transport, OwnClient, lastObjectId, IsActive) = (by, over, hasOwnClient ? new() : null, 0, true);
        Handlers.Set(LayerMessage.Ready, OnReadyRequest);
        Scenes.Leaving += OnLeavingScene;
        if (transport is null) return;
        transport.Connected = Welcome;
        transport.Disconnected = (connection, _) => SayGoodbye(connection);
    }

    internal static void Welcome(Connection connection)
    {
        connections.Add(connection);
        manager!.OnServerConnect(connection);
    }

    /// <summary>"Network in".</summary>
    internal static void Receive()
    {
        transport?.Receive();
        OwnClient?.Receive(Handlers);
    }

    /// <summary>"Network out".</summary>
    internal static void Send()
    {
        if (!IsActive) return;
        SendChanges();
        Updates.Send(Channel.NewestOnly);
        transport?.Flush();
    }

    /// <summary>
    /// All that has changed reliably until now, ahead of what changes from here on. Within one frame objects are otherwise sent
    /// in any order.
    /// </summary>
    public static void SendChanges()
    {
        if (!IsActive) return;
        ForgetUnseen();
        Updates.Send(Channel.Reliable);
    }

    /// <returns>Done when everyone has got what was sent, and the port is free again.</returns>
    internal static Task Stop()
    {
        IsActive = false;
        Scenes.Leaving -= OnLeavingScene;
        connections.Clear();
        ready.Clear();
        OwnClient?.End();
        Task closing = transport?.StopAsync() ?? Task.CompletedTask;
        (manager, transport, OwnClient) = (null, null, null);
        return closing;
    }

    /// <summary>An object is gone or about to go: so it is on every client.</summary>
    internal static void Forget(NetworkObject leaving)
    {
        if (!NetworkObjects.Remove(leaving)) return;
        NoteGone(leaving);
        message.Start(LayerMessage.Destroy);
        message.WritePacked(leaving.NetworkId);
        SendToReady(message.Finish(), Channel.Reliable, exceptOwn: true);
        if (leaving.IsClient) leaving.RunDestroyHooks();
    }

    /// <summary>Whoever loads its scene will have to do without it, in the next game too.</summary>
    internal static void NoteGone(NetworkObject leaving)
    {
        if (leaving.ScenePlace != "") gone.Add((Scenes.Active, leaving.ScenePlace));
    }

    /// <summary>An object that was destroyed before it was ever active had no callback that could have told.</summary>
    static void ForgetUnseen()
    {
        for (int i = NetworkObjects.All.Count - 1; i >= 0; i--)
            if (NetworkObjects.All[i].IsDestroyed) Forget(NetworkObjects.All[i]);
    }

    static void OnReadyRequest(MessageReader request)
    {
        if (request.ReadByte() == request.Sender!.TimesNotReady) manager!.OnServerReady(request.Sender);
    }

    /// <summary>Whoever asked for the old scene's objects must not get the new one's before it has followed.</summary>
    static void OnLeavingScene(Scene left)
    {
        foreach (Connection connection in connections)
            if (!connection.IsLocal) SetNotReady(connection);
    }

    static void SayGoodbye(Connection connection)
    {
        if (!connections.Remove(connection)) return;
        ready.Remove(connection);
        Matches.LetGo(connection.NodeId);
        manager!.OnServerDisconnect(connection);
        foreach (NetworkObject owned in connection.PlayerObjects.Values.ToArray())
            if (owned.Exists()) SetOwner(owned, null);
    }

    static void SetOwner(NetworkObject owned, Connection? owner)
    {
        if (owned.Owner is { } previous)
        {
            foreach (var (controllerId, its) in previous.PlayerObjectsById)
                if (its == owned) previous.PlayerObjectsById.Remove(controllerId);
            SendOwnership(owned, previous, false);
        }
        owned.SetOwner(owner);
        if (owner is not null) SendOwnership(owned, owner, true);
    }

    static void SendOwnership(NetworkObject owned, Connection connection, bool isYours)
    {
        if (connection.IsLocal || !connection.IsReady) return;
        message.Start(LayerMessage.Own);
        message.WritePacked(owned.NetworkId);
        message.Write(isYours);
        connection.Send(message.Finish());
    }

    /// <summary>
    /// Tells the clients about new objects, in the order of spawning. A server hook may have spawned others inside its
    /// own object's spawning: then that one goes first, since the others may name it.
    /// </summary>
    static void AnnounceNew()
    {
        var held = ready.ConvertAll(connection => (connection, connection.Held));
        foreach (Connection connection in ready) connection.Held = null;
        foreach (NetworkObject existing in NetworkObjects.All)
        {
            if (existing.IsAnnounced) continue;
            foreach (Connection connection in ready) Announce(existing, connection);
            existing.IsAnnounced = true;
        }
        message.Start(LayerMessage.Start);
        SendToReady(message.Finish(), Channel.Reliable, exceptOwn: true);
        foreach (var (to, frames) in held)
            foreach (byte[] frame in frames ?? []) to.Send(frame);
    }

    static void Announce(NetworkObject spawned, Connection connection)
    {
        if (connection.IsLocal) return; // it has this very object
        message.Start(LayerMessage.Spawn);
        message.WritePacked(spawned.NetworkId);
        message.Write(spawned.ScenePlace);
        message.Write(spawned.Object.TemplatePath);
        message.Write(spawned.Owner == connection);
        message.Write(spawned.Transform.Position);
        message.Write(spawned.Transform.Rotation);
        foreach (NetworkBehaviour behaviour in spawned.Behaviours) message.Write(Updates.Section(behaviour, isInitial: true, message.Room));
        connection.Send(message.Finish());
    }
}
