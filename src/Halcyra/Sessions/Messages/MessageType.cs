namespace Halcyra.Sessions;

/// <summary>The ids of the framework's messages. Every peer knows them: only ever add lines, games begin at 2000.</summary>
public static class MessageType
{
    public const short ServerInfo = 400;
    public const short SceneChangeStarted = 401;
    public const short SceneChangeFinished = 402;
    public const short ClientInfo = 410;
    public const short ClientAccepted = 411;
    public const short ClientDisconnected = 412;
    public const short PlayerProfile = 420;
    public const short RequestSpawn = 421;
    public const short Chat = 440;
    public const short SyncTime = 441;
    public const short State = 442;
    public const short Rpc = 443;
    public const short ActorMove = 452;
}
