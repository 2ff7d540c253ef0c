/*
 * Carries the server's name, scene, mode and limits. A client asks for it with an empty message of
 * the same id, and compares the scene with its own to decide whether to load or to report ready.
 * Fields have no marks on the wire, so both methods must keep the same order.
 */
using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>How a server describes itself to its clients.</summary>
public sealed class ServerInfoMessage : INetworkMessage
{
    public string Name { get; set; } = "";

    /// <summary>Where the server is, or where it is going.</summary>
    public string Scene { get; set; } = "";

    public string GameModeId { get; set; } = "";
    public byte MinPlayers { get; set; }
    public byte MaxPlayers { get; set; }
    public byte Tickrate { get; set; }
    public bool IsPrivate { get; set; }

    public void Serialize(MessageWriter writer)
    {
        writer.Write(Name);
        writer.Write(Scene);
        writer.Write(GameModeId);
        writer.WritePacked(MinPlayers);
        writer.WritePacked(MaxPlayers);
        writer.WritePacked(Tickrate);
        writer.Write(IsPrivate);
    }

    public void Deserialize(MessageReader reader)
    {
        Name = reader.ReadString();
        Scene = reader.ReadString();
        GameModeId = reader.ReadString();
        // The packed form is read as a uint; values written from a byte fit back into one.
        MinPlayers = (byte)reader.ReadPackedUInt32();
        MaxPlayers = (byte)reader.ReadPackedUInt32();
        Tickrate = (byte)reader.ReadPackedUInt32();
        IsPrivate = reader.ReadBool();
    }
}
