using System.Net;
using System.Numerics;

namespace Runtime.Networking;

/// <summary>The client of this process, if one runs. It follows the server's objects; a host's client shares them.</summary>
public static class NetworkClient
{
    static readonly MessageWriter message = new();

    /// <summary>New objects wait here until all that belong together have arrived.</summary>
    static readonly Queue<MessageReader> arriving = [];
    static NetworkManager? manager;
    static UdpTransport? transport;
    static Task<IPEndPoint?>? target;
    static byte[] ticket = [];
    static byte lastSnapshot;

    public static bool IsActive { get; private set; }

    /// <summary>None until the server has let it in.</summary>
    public static Connection? Connection { get; private set; }

    public static bool IsReady => Connection is { IsReady: true };
    public static MessageHandlers Handlers { get; } = CreateHandlers();

    /// <summary>
    /// Tells the server that this client wants its objects. The server decides when they come. A client that is about to
    /// change its scene would lose them, so it must ask afterwards.
    /// </summary>
    public static void SetReady()
    {
        if (Connection is null || Scenes.IsChanging && !Connection.IsLocal) return;
        Connection.IsReady = true;
        message.Start(LayerMessage.Ready);
        message.Write(Connection.TimesNotReady);
        Connection.Send(message.Finish());
    }

    internal static void Start(NetworkManager by) => (manager, lastSnapshot, IsActive) = (by, 0, true);

    /// <param name="address">Where to connect as soon as it is known.</param>
    internal static void Start(NetworkManager by, UdpTransport over, Task<IPEndPoint?> address, byte[] connectionTicket)
    {
        Start(by);
        (transport, target, ticket) = (over, address, connectionTicket);
        over.Connected = Welcome;
        over.Disconnected = OnDisconnected;
    }

    /// <summary>"Network in".</summary>
    internal static void Receive()
    {
        if (!IsActive) return;
        ConnectWhenFound();
        transport?.Receive();
        if (NetworkServer.OwnClient is null) return;
        if (Connection is { IsOpen: true }) NetworkServer.OwnClient.Other.Receive(Handlers);
        else if (Connection is not null) Lifecycle.Guard(manager!, static () => OnDisconnected(Connection, NetworkError.Closed));
        else WelcomeOwn(NetworkServer.OwnClient); // Apart, since its closures would be made in every frame.
    }

    static void WelcomeOwn(LocalConnection ownClient)
    {
        Lifecycle.Guard(manager!, () => NetworkServer.Welcome(ownClient));
        if (IsActive) Lifecycle.Guard(manager!, () => Welcome(ownClient.Other));
    }

    /// <summary>"Network out".</summary>
    internal static void Send() => transport?.Flush();

    internal static Task Stop()
    {
        Task closing = transport?.StopAsync() ?? Task.CompletedTask;
        (IsActive, Connection, manager, transport, target) = (false, null, null, null, null);
        arriving.Clear();
        return closing;
    }

    static void ConnectWhenFound()
    {
        if (target is not { IsCompleted: true } found) return;
        target = null;
        if (found.IsCompletedSuccessfully && found.Result is { } address) transport!.Connect(address, ticket);
        else Lifecycle.Guard(manager!, () => OnDisconnected(null, NetworkError.UnknownAddress));
    }

    static void Welcome(Connection connection)
    {
        Connection = connection;
        manager!.OnClientConnect(connection);
    }

    static void OnDisconnected(Connection? connection, NetworkError error)
    {
        NetworkManager told = manager!;
        if (error != NetworkError.Closed) told.OnClientError(error);
        if (IsActive) told.OnClientDisconnect(connection);
    }

    static MessageHandlers CreateHandlers()
    {
        var handlers = new MessageHandlers();
        handlers.Set(LayerMessage.Spawn, spawn => arriving.Enqueue(spawn.Rest()));
        handlers.Set(LayerMessage.Start, _ => StartArrived());
        handlers.Set(LayerMessage.Update, update => Updates.Read(update, isInitial: false));
        handlers.Set(LayerMessage.Snapshot, OnSnapshot);
        handlers.Set(LayerMessage.Own, OnOwnership);
        handlers.Set(LayerMessage.Destroy, OnDestroy);
        handlers.Set(LayerMessage.Gone, gone => FindPlaced(gone.ReadString()).OrNull()?.Object.Destroy());
        handlers.Set(LayerMessage.Call, OnCall);
        handlers.Set(LayerMessage.NotReady, _ => OnNotReady());
        return handlers;
    }

    /// <summary>
    /// All new objects are made before the first one is filled, since their states name each other, and all are filled before
    /// the first one starts.
    /// </summary>
    static void StartArrived()
    {
        var made = new List<MessageReader>();
        while (arriving.TryDequeue(out MessageReader? spawn))
            if (TryRead(spawn, MakeArrived)) made.Add(spawn);
        foreach (MessageReader spawn in made) TryRead(spawn, static state => Updates.Read(state, isInitial: true));
        for (int i = NetworkObjects.All.Count - 1; i >= 0; i--)
            if (NetworkObjects.All[i].IsOutdated) Remove(NetworkObjects.All[i]);
        for (int i = 0; i < NetworkObjects.All.Count; i++) NetworkObjects.All[i].StartOnClient();
    }

    static bool TryRead(MessageReader spawn, Action<MessageReader> read)
    {
        try { read(spawn); }
        catch (BadMessageException problem)
        {
            Log.Error($"A new object can't be made: {problem.Message}.");
            return false;
        }
        return true;
    }

    /// <summary>Its state is left to read.</summary>
    static void MakeArrived(MessageReader spawn)
    {
        uint id = spawn.ReadPackedUInt32();
        string scenePlace = spawn.ReadString();
        string template = spawn.ReadString();
        bool isMine = spawn.ReadBool();
        Vector3 position = spawn.ReadVector3();
        Quaternion rotation = spawn.ReadQuaternion();
        // One that gets ready again may still have the object: then it is only refilled.
        if (!NetworkObjects.Find(id).Exists()) NetworkObjects.Add(scenePlace != "" ? Adopt(scenePlace) : Make(template, position, rotation), id);
        NetworkObject spawned = NetworkObjects.Find(id)!;
        spawned.IsOutdated = false;
        spawned.Transform.SetPose(position, rotation);
        spawned.SetLocalPlayer(isMine);
    }

    /// <summary>Only what is made for the network: a host could otherwise make anything appear, down to what runs the program.</summary>
    static NetworkObject Make(string template, Vector3 position, Quaternion rotation)
    {
        if (NetworkObjects.FindTemplate(template).OrNull() is not { } found || !found.Get<NetworkBehaviour>().Exists())
            throw new BadMessageException($"there is no template {template}");
        SceneObject made = SceneObject.Instantiate(found, position, rotation);
        made.IsActive = true;
        return made.GetOrAdd<NetworkObject>();
    }

    static NetworkObject Adopt(string scenePlace) =>
        FindPlaced(scenePlace).OrNull() ?? throw new BadMessageException($"{scenePlace} isn't in the scene {Scenes.Active.Name}");

    static NetworkObject? FindPlaced(string scenePlace)
    {
        var placed = new List<NetworkObject>();
        Scenes.Active.FindAll(placed);
        return placed.Find(candidate => candidate.ScenePlace == scenePlace && !candidate.IsSpawned);
    }

    static void OnSnapshot(MessageReader snapshot)
    {
        byte number = snapshot.ReadByte();
        if (lastSnapshot != 0) snapshot.Sender!.PacketsLost += (byte)(number - lastSnapshot - 1);
        lastSnapshot = number;
        Updates.Read(snapshot, isInitial: false);
    }

    static void OnOwnership(MessageReader ownership)
    {
        if (NetworkObjects.Find(ownership.ReadPackedUInt32()).OrNull() is { } owned) owned.SetLocalPlayer(ownership.ReadBool());
    }

    static void OnDestroy(MessageReader destruction)
    {
        if (NetworkObjects.Find(destruction.ReadPackedUInt32()).OrNull() is { } destroyed) Remove(destroyed);
    }

    static void Remove(NetworkObject removed)
    {
        NetworkObjects.Remove(removed);
        removed.RunDestroyHooks();
        removed.Object.Destroy();
    }

    static void OnCall(MessageReader call)
    {
        uint id = call.ReadPackedUInt32();
        NetworkObject? target = NetworkObjects.Find(call.ReadPackedUInt32());
        if (!target.Exists()) return;
        foreach (NetworkBehaviour behaviour in target.Behaviours)
            if (behaviour.OnRemoteCall(id, call)) return;
    }

    /// <summary>What the server doesn't name again when this client is ready again is gone.</summary>
    static void OnNotReady()
    {
        if (Connection is not { } connection) return;
        connection.IsReady = false;
        connection.TimesNotReady++;
        lastSnapshot = 0; // those sent in the meantime aren't lost
        if (!NetworkServer.IsActive)
            foreach (NetworkObject known in NetworkObjects.All) known.IsOutdated = true;
        manager!.OnClientNotReady(connection);
    }
}
