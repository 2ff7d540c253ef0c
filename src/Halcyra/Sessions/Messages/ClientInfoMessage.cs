/*
 * Carries the client's node id, tick rate and players; Client sends it once connected, as soon as
 * the main profile is there.
 */
using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>How a client introduces itself and its players.</summary>
public sealed class ClientInfoMessage : INetworkMessage
{
    const int LongestId = 100;

    /// <summary>What the client says. Its connection knows the truth.</summary>
    public long MatchNodeId { get; set; }

    public byte Tickrate { get; set; }
    public List<(short ControllerId, string Id, string Name)> Players { get; } = [];

    public void Serialize(MessageWriter writer)
    {
        writer.Write(MatchNodeId);
        writer.Write(Tickrate);
        // The count travels as one byte, so at most 255 players fit.
        writer.Write((byte)Players.Count);
        foreach (var (controllerId, id, name) in Players)
        {
            writer.Write(controllerId);
            writer.Write(id);
            writer.Write(name);
        }
    }

    public void Deserialize(MessageReader reader)
    {
        MatchNodeId = reader.ReadInt64();
        Tickrate = reader.ReadByte();
        // Entries are added to the list without clearing it, so read into a new message. Names are
        // cleaned here, and one left empty becomes the default name.
        for (int left = reader.ReadByte(); left > 0; left--)
            Players.Add((reader.ReadInt16(), reader.ReadString(LongestId), PlayerText.CleanName(reader.ReadString())));
    }
}
