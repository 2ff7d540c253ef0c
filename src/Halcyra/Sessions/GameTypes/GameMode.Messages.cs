/*
 * Handles three kinds of client messages: profiles, spawn requests and chat. OnCreate registers
 * the handlers and OnRemoved takes them away. Profile and spawn requests go the same way: the
 * connection leads to a client, the controller id to one of that client's players, and only then
 * is anything done. An unknown client or player is logged and dropped, while a client that isn't
 * ready is passed over silently.
 */
using Runtime.Networking;

namespace Halcyra.Sessions;

// What clients send to the mode.
public abstract partial class GameMode
{
    protected virtual void RegisterMessageHandlers()
    {
        Server.RegisterMessageHandler(MessageType.PlayerProfile, OnPlayerProfileReceived);
        Server.RegisterMessageHandler(MessageType.RequestSpawn, OnPlayerRequestedSpawn);
        Server.RegisterMessageHandler(MessageType.Chat, OnChatMessageReceived);
    }

    /// <summary>The next mode may have set its own by now: they stay.</summary>
    protected virtual void UnregisterMessageHandlers()
    {
        Server.UnregisterMessageHandler(MessageType.PlayerProfile, OnPlayerProfileReceived);
        Server.UnregisterMessageHandler(MessageType.RequestSpawn, OnPlayerRequestedSpawn);
        Server.UnregisterMessageHandler(MessageType.Chat, OnChatMessageReceived);
    }

    /// <param name="senderNumId">0: the server itself.</param>
    public void SendChatMessage(uint senderNumId, string text, bool logMessage)
    {
        GameState.SendChatMessageToAll(senderNumId, text);
        if (logMessage) Log.Info(text);
    }

    public void SendChatMessage(string text, bool logMessage) => SendChatMessage(0, text, logMessage);

    void OnPlayerProfileReceived(MessageReader received)
    {
        // Read first, because DeserializePlayerProfile goes on with the same reader, which must
        // then stand at the profile itself.
        short controllerId = received.ReadInt16();
        if (Server.GetClientInfo(received.Sender) is not { } client)
            Log.Warning("Received player profile but no client could be found for the provided connection.");
        else if (!client.IsReady) return; // Sent before it heard that the scene changes: it sends it again there.
        else if (client.GetPlayerInfoByControllerId(controllerId) is not { } player)
            Log.Warning($"Received player profile for player with unknown controller ID \"{controllerId}\".");
        else if (!player.PlayerState.Exists())
            Log.Warning($"Received player profile but can't write it because player \"{player.Name}\" has no player state.");
        else DeserializePlayerProfile(received, player.PlayerState);
    }

    void OnPlayerRequestedSpawn(MessageReader received)
    {
        short controllerId = (short)received.Read<IntegerMessage>().Value;
        // Serves only the warnings below; a message without a sender gives an empty text there.
        string address = received.Sender?.Address ?? "";
        if (Server.GetClientInfo(received.Sender) is not { } client)
            Log.Warning($"Can't spawn player for connection \"{address}\" because no ClientInfo could be found for the connection.");
        else if (!client.IsReady) return;
        else if (client.GetPlayerInfoByControllerId(controllerId) is not { } player)
            Log.Warning($"Can't respawn player for connection \"{address}\" because no player with controller ID {controllerId} is registered for this client.");
        else OnPlayerRequestedSpawn(player);
    }

    /// <summary>Nobody speaks for another player, nor so much that the others hear nothing else.</summary>
    void OnChatMessageReceived(MessageReader received)
    {
        var chat = received.Read<ChatMessage>();
        // Searches only the players of the connection that sent the message, so a SenderNumId
        // belonging to another client finds nobody and the text is dropped.
        var player = Server.GetClientInfo(received.Sender)?.Players.FirstOrDefault(player => player.NumId == chat.SenderNumId);
        // The order matters: Take runs only for a text that isn't empty and a player that was
        // found, so other messages use up nothing of the player's allowance. The comparison with
        // true also turns a missing player into a refusal.
        if (chat.Message != "" && player?.Chat.Take(1, Environment.TickCount64) == true)
            SendChatMessage(chat.SenderNumId, chat.Message, logMessage: false);
    }
}
