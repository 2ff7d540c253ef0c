/*
 * Answers the client's empty message of the same id; the client divides by 1000 to get seconds.
 */
using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>The server's clock in milliseconds.</summary>
public sealed class SyncTimeMessage : INetworkMessage
{
    public ulong TimeStamp { get; set; }

    public void Serialize(MessageWriter writer) => writer.WritePacked(TimeStamp);
    public void Deserialize(MessageReader reader) => TimeStamp = reader.ReadPackedUInt64();
}
