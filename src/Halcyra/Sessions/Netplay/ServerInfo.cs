/*
 * Copies the values of a ServerInfoMessage once, at construction, into get-only properties, so
 * later changes to the message or the server's settings don't show here.
 */
namespace Halcyra.Sessions;

/// <summary>What a client knows about its server.</summary>
public sealed class ServerInfo(ServerInfoMessage message)
{
    public string Name { get; } = message.Name;
    public string Scene { get; } = message.Scene;
    public string GameModeId { get; } = message.GameModeId;
    public int MinPlayers { get; } = message.MinPlayers;
    public int MaxPlayers { get; } = message.MaxPlayers;
    public int TickRate { get; } = message.Tickrate;
    public bool IsPrivate { get; } = message.IsPrivate;
}
