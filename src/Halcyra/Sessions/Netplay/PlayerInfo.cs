using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>The server's record of one player. It stays through changes of scene and mode, unlike the player's state.</summary>
public sealed class PlayerInfo(short controllerId, string id, string name)
{
    /// <summary>That of the player's profile, or the bot's name.</summary>
    public string Id { get; set; } = id;

    /// <summary>Given by the server, counted from 1 and never used twice.</summary>
    public uint NumId { get; set; }

    /// <summary>Which player of its client this is.</summary>
    public short ControllerId => controllerId;

    public ClientInfo ClientInfo { get; set; } = null!;
    public bool IsBot => ClientInfo.IsBot;
    public Connection? Connection => ClientInfo.Connection;
    public int ConnectionId => ClientInfo.ConnectionId;

    public string Name
    {
        get;
        set
        {
            field = value;
            if (PlayerState.Exists()) PlayerState.Name = value;
        }
    } = name;

    /// <summary>Lines of chat.</summary>
    public Allowance Chat { get; } = new(perSecond: 3);

    /// <summary>The player's replicated state in the present mode. It gets everything that stands here.</summary>
    public PlayerState? PlayerState
    {
        get;
        set
        {
            field = value;
            if (value.Exists()) value.TakeOver(this);
        }
    }
}
