using Halcyra.Menus;
using Halcyra.World;
using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>
/// What everybody knows about the running game, on every peer: who plays, with what, and what the mode adds to it. A mode
/// derives its own.
/// </summary>
[InitialisedAtStart]
public abstract partial class GameState : HcNetworkBehaviour
{
    const uint ReceiveChatMessageCall = 0xB73F2541;

    static readonly ConCommand say = new("say", Say, "Prints a chat message.");
    static readonly ConCommand respawn = new("respawn", () => Instance.OrNull()?.RequestSpawn(), "Respawns the local player.", ConFlags.Cheat);

    static readonly MessageWriter message = new();

    readonly IntSyncVar minPlayers = new("Min players"), maxPlayers = new("Max players");
    bool hasClientReadyEventFired, isClientReadyEventPending, hasSentProfiles;
    Server? watchedServer;
    Client? watchedClient;

    /// <summary>The state of the running game.</summary>
    public static GameState? Instance { get; private set; }

    /// <summary>On clients too: the template of the mode, to look things up in.</summary>
    public GameMode? GameModeTemplate { get; private set; }

    public int MinPlayers { get => minPlayers; set => minPlayers.Value = value; }
    public int MaxPlayers { get => maxPlayers; set => maxPlayers.Value = value; }

    /// <summary>None on a dedicated server.</summary>
    public static Client? Client => NetplayManager.Instance.Client;

    /// <summary>Shows the chat.</summary>
    public SocialHudPart? SocialHudPart { get; private set; }

    /// <summary>The game on this peer ends, and why.</summary>
    public event Action<DisconnectReason>? OnStopping;

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        GameModeTemplate = GameTypeManager.GetGameMode(this);
        RegisterSyncVars(minPlayers, maxPlayers);
        watchedClient = Client;
        watchedServer = watchedClient.Exists() ? null : Server.Instance;
        if (watchedClient.Exists()) watchedClient.OnStopping += Stop;
        if (watchedServer.Exists()) watchedServer.OnStopping += OnServerStopping;
    }

    protected override void OnStart()
    {
        RegisterMessageHandlers();
        GameTypeManager.OnGameStateStartedInternal(this);
    }

    protected virtual void RegisterMessageHandlers() => Client.RegisterMessageHandler(MessageType.ActorMove, Actor.OnMoveMessageReceived);

    protected virtual void UnregisterMessageHandlers() => Client.UnregisterMessageHandler(MessageType.ActorMove, Actor.OnMoveMessageReceived);

    protected override void OnStartClient()
    {
        if (!NetworkServer.IsActive && NetworkClient.IsReady) DelayFireClientReadyEvent();
        Transform.SetParent(NetplayManager.Instance.NetworkRoot);
        LoadHudParts();
    }

    /// <summary>
    /// The client may become ready before this state is there or after it. Either way the profiles go out once, in the next
    /// frame.
    /// </summary>
    public void DelayFireClientReadyEvent()
    {
        if (hasClientReadyEventFired) return;
        hasClientReadyEventFired = isClientReadyEventPending = true;
    }

    protected override void Tick()
    {
        if (isClientReadyEventPending)
        {
            isClientReadyEventPending = false;
            OnClientReady();
        }
        UpdateHud();
    }

    protected virtual void OnClientReady()
    {
        if (NetworkClient.IsActive) OnNetworkPlayerControllerAdded(0);
        hasSentProfiles = true;
        SendPlayerProfiles();
    }

    protected virtual void OnNetworkPlayerControllerAdded(short controllerId) { }

    /// <summary>The chat waits, switched off, until somebody wants to see it.</summary>
    protected virtual void LoadHudParts()
    {
        var hud = HudManager.Instance;
        if (!hud.Exists() || hud.GetHudPartTemplate<SocialHudPart>().OrNull() is not { } template) return;
        SocialHudPart = hud.ActivateHudPart(template);
        SocialHudPart.Object.IsActive = false;
    }

    protected virtual void UpdateHud() { }

    protected virtual void Stop(DisconnectReason reason) => OnStopping.InvokeEach(reason);

    void OnServerStopping() => Stop(DisconnectReason.ManualStop);

    /// <summary>Where to go when the game is over.</summary>
    public virtual void LoadExitScene() => SceneManager.Instance.LoadMainMenuScene();

    protected override void OnRemoved()
    {
        if (watchedClient.Exists()) watchedClient.OnStopping -= Stop;
        if (watchedServer.Exists()) watchedServer.OnStopping -= OnServerStopping;
        if (!HalcyraCore.IsShuttingDown) HudManager.Instance.OrNull()?.DestroyHud();
    }

    // ---- What this player sends

    public void SendPlayerProfiles()
    {
        foreach (var player in LocalPlayers) SendPlayerProfile(player);
    }

    public static void SendPlayerProfile(PlayerState player)
    {
        if (!player.IsLocalPlayer) Log.Warning($"Can't send player info for player \"{player.Name}\" because it is not a local player.");
        else if (NetworkClient.Connection is { } server)
        {
            message.Start(MessageType.PlayerProfile);
            message.Write(player.ControllerId);
            player.SerializePlayerProfile(message);
            server.Send(message.Finish());
        }
    }

    public void RequestSpawn() => RequestSpawn(0, isBot: false);

    /// <param name="isBot">It lives on this server, and its request goes there directly.</param>
    public void RequestSpawn(short controllerId, bool isBot)
    {
        var request = new IntegerMessage(controllerId);
        if (isBot) ServerTransport.SendLocal(MessageType.RequestSpawn, request);
        else ServerTransport.Send(MessageType.RequestSpawn, request);
    }

    public void SendChatMessage(string text)
    {
        if (LocalPlayerState.Exists())
            ServerTransport.Send(MessageType.Chat, new ChatMessage { SenderNumId = LocalPlayerState.NumId, Message = PlayerText.CleanChat(text) });
    }

    static void Say(string[] words)
    {
        if (words.Length > 0) Instance.OrNull()?.SendChatMessage(string.Join(' ', words));
    }

    // ---- Chat from the server

    internal void SendChatMessageToAll(uint senderNumId, string text)
    {
        var call = NetworkServer.StartCall(NetworkObject, ReceiveChatMessageCall);
        call.WritePacked(senderNumId);
        call.Write(text);
        NetworkServer.SendCall();
    }

    protected override bool OnRemoteCall(uint call, MessageReader arguments)
    {
        if (call != ReceiveChatMessageCall) return false;
        ReceiveChatMessage(arguments.ReadPackedUInt32(), arguments.ReadString());
        return true;
    }

    void ReceiveChatMessage(uint senderNumId, string text)
    {
        string sender = senderNumId == 0 ? "^yellow^Server^white^" : GetPlayerState(senderNumId).OrNull()?.Name ?? "?";
        SocialHudPart.OrNull()?.AddChatMessage(sender, text);
        Console.Print($"{sender}: {text}");
    }
}
