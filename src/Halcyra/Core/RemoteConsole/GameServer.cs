using System.Net;

namespace Halcyra.Core.RemoteConsole;

/// <summary>A server that also tells what goes on in the game.</summary>
public class GameServer : Server
{
    /// <summary>Tools ask on their own threads, while the game changes its state: they get what was sent last.</summary>
    volatile byte[] lastState;

    public GameServer(IPAddress address, int port) : base(address, port)
    {
        GameState = CreateGameState();
        lastState = Describe();
    }

    public GameState GameState { get; }

    protected virtual GameState CreateGameState() => new();

    /// <summary>Sends the state as it is now to everybody.</summary>
    public void SendGameState() => Send(lastState = Describe());

    public void SendGameState(ClientState client) => client.WriteToPayload(lastState);

    protected override void RegisterMessageHandlers()
    {
        base.RegisterMessageHandlers();
        RegisterMessageHandler(MessageType.GameState, (client, _) => SendGameState(client));
    }

    byte[] Describe() => NetworkWriter.GetMessageData(MessageType.GameState, new GameStateMessage { GameState = GameState });
}
