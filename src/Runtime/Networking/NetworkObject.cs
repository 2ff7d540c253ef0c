namespace Runtime.Networking;

/// <summary>Makes a scene object the same one on every peer, under one network id.</summary>
public sealed class NetworkObject : Component
{
    /// <summary>The player who owns it decides about it; without this the server always does.</summary>
    public bool OwnerHasAuthority = true;

    /// <summary>The place in a scene file: clients have such an object already, and know it by this. Empty for others.</summary>
    [Setting] internal string ScenePlace = "";

    NetworkBehaviour[]? behaviours;

    /// <summary>0 until it is spawned.</summary>
    public uint NetworkId { get; internal set; }

    /// <summary>Spawned by this process, as a server or host.</summary>
    public bool IsServer { get; internal set; }

    /// <summary>It has started on a client in this process, a host's own included.</summary>
    public bool IsClient { get; internal set; }

    /// <summary>True only on the machine of the player whose object this is.</summary>
    public bool IsLocalPlayer { get; private set; }

    /// <summary>This peer decides about the object. It stays so when the game stops and the object goes on.</summary>
    public bool HasAuthority { get; private set; }

    /// <summary>On a server: the client whose object it is, if any.</summary>
    public Connection? Owner { get; private set; }

    /// <summary>On a server: who gets its updates.</summary>
    public IReadOnlyList<Connection> Observers => IsSpawned ? NetworkServer.ReadyConnections : [];

    public bool IsSpawned => NetworkObjects.Find(NetworkId) == this;

    internal bool IsAnnounced { get; set; }
    internal bool IsOutdated { get; set; }
    bool hasEnded;

    /// <summary>In the order of the components. Later additions don't replicate.</summary>
    internal NetworkBehaviour[] Behaviours => behaviours ??= FindBehaviours();

    /// <summary>
    /// Runs the destroy hooks, once. Clients do so when the server destroys the object; a server without a client runs
    /// them only when it is told to.
    /// </summary>
    public void RunDestroyHooks()
    {
        if (hasEnded) return;
        hasEnded = true;
        Each(behaviour => behaviour.OnNetworkDestroy());
    }

    protected internal override void OnRemoved() => NetworkObjects.OnRemoved(this);

    internal void StartOnServer()
    {
        IsServer = true;
        SetAuthority(Owner is null || IsLocalPlayer || !OwnerHasAuthority); // it may have been given away already
        Each(behaviour => behaviour.OnStartServer());
    }

    internal void StartOnClient()
    {
        if (IsClient) return;
        IsClient = true;
        Each(behaviour => behaviour.PreStartClient());
        Each(behaviour => behaviour.OnStartClient());
    }

    /// <summary>On a server: the owner decides about its object, the server about the rest.</summary>
    internal void SetOwner(Connection? owner)
    {
        Owner = owner;
        IsLocalPlayer = owner is { IsLocal: true };
        SetAuthority(owner is null || IsLocalPlayer || !OwnerHasAuthority);
    }

    /// <summary>On a client, when the server says so.</summary>
    internal void SetLocalPlayer(bool isLocalPlayer)
    {
        IsLocalPlayer = isLocalPlayer;
        SetAuthority(isLocalPlayer && OwnerHasAuthority);
    }

    void SetAuthority(bool hasAuthority)
    {
        if (HasAuthority == hasAuthority) return;
        HasAuthority = hasAuthority;
        Each(behaviour => behaviour.OnAuthorityChanged(behaviour.NetworkObject.HasAuthority));
    }

    NetworkBehaviour[] FindBehaviours()
    {
        var found = new List<NetworkBehaviour>();
        Object.GetOwn(found);
        for (int i = 0; i < found.Count; i++) found[i].Index = (byte)i;
        return [.. found];
    }

    void Each(Action<NetworkBehaviour> hook)
    {
        foreach (NetworkBehaviour behaviour in Behaviours)
        {
            try { hook(behaviour); }
            catch (Exception exception) { Log.Exception(exception, behaviour); }
        }
    }
}
