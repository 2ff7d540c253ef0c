/*
 * Carries a chat line as packed sender id and text; the reader cleans the text, which drops
 * control characters and cuts it to 200, whatever the sender wrote.
 */
using Runtime.Networking;

namespace Halcyra.Sessions;

public sealed class ChatMessage : INetworkMessage
{
    /// <summary>The numeric player id; 0 is the server itself.</summary>
    public uint SenderNumId { get; set; }

    public string Message { get; set; } = "";

    public void Serialize(MessageWriter writer)
    {
        writer.WritePacked(SenderNumId);
        writer.Write(Message);
    }

    public void Deserialize(MessageReader reader)
    {
        SenderNumId = reader.ReadPackedUInt32();
        Message = PlayerText.CleanChat(reader.ReadString());
    }
}
