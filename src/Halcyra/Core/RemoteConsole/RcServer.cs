using System.Net;

namespace Halcyra.Core.RemoteConsole;

/// <summary>The server of this game, for tools on the same machine and on no other.</summary>
public sealed class RcServer(int port) : GameServer(IPAddress.Loopback, port)
{
    protected override GameState CreateGameState() => new RcGameState();
}
