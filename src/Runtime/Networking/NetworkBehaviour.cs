namespace Runtime.Networking;

/// <summary>
/// One replicated part of an object. Only what is marked dirty travels, from the server to every ready client; the
/// order of an object's behaviours must be the same everywhere, as it is in copies of one template.
/// </summary>
public abstract class NetworkBehaviour : Component
{
    NetworkObject? networkObject;

    /// <summary>Its place among the object's behaviours.</summary>
    internal byte Index;
    internal double NextUpdate;
    internal bool HasFailed;

    /// <summary>What the object is on the network. Every object with a behaviour has one.</summary>
    public NetworkObject NetworkObject => networkObject.Exists() ? networkObject : networkObject = Object.GetOrAdd<NetworkObject>();

    /// <summary>One bit for each thing that changed since the last update was sent.</summary>
    public uint DirtyBits { get; internal set; }

    public virtual Channel Channel => Channel.Reliable;

    /// <summary>The shortest time between two updates in seconds; 0 sends one in every frame in which it is dirty.</summary>
    public virtual float SendInterval => 0;

    public void SetDirtyBit(uint mask) => DirtyBits |= mask;

    /// <summary>Writes everything for a new copy, or else what <see cref="DirtyBits"/> says.</summary>
    /// <returns>False when nothing has changed: then no update is sent.</returns>
    protected internal virtual bool OnSerialize(MessageWriter writer, bool isInitial) => false;

    protected internal virtual void OnDeserialize(MessageReader reader, bool isInitial) { }

    /// <summary>A copy on a client is filled and about to start.</summary>
    protected internal virtual void PreStartClient() { }

    /// <summary>The object lives on a client, a host's own included: filled, and before its first tick.</summary>
    protected internal virtual void OnStartClient() { }

    /// <summary>The object is being spawned by this server: what is set here travels with it, and what is sent here behind it.</summary>
    protected internal virtual void OnStartServer() { }

    /// <summary>This peer now decides about the object, or no longer does.</summary>
    protected internal virtual void OnAuthorityChanged(bool hasAuthority) { }

    /// <summary>The server has destroyed the object.</summary>
    protected internal virtual void OnNetworkDestroy() { }

    /// <summary>The server calls something on every client: see <see cref="NetworkServer.StartCall"/>.</summary>
    /// <returns>False when it isn't a call of this behaviour.</returns>
    protected internal virtual bool OnRemoteCall(uint call, MessageReader arguments) => false;
}
