using Halcyra.Sessions;
using Runtime.Networking;

namespace Brakka.Rules;

/// <summary>A car has touched a flag where it is driven, and its player wants it.</summary>
public sealed class FlagPickedUpMessage : INetworkMessage
{
    public uint Flag, Car;

    public void Serialize(MessageWriter writer)
    {
        writer.WritePacked(Flag);
        writer.WritePacked(Car);
    }

    public void Deserialize(MessageReader reader) => (Flag, Car) = (reader.ReadPackedUInt32(), reader.ReadPackedUInt32());
}

/// <summary>A player has had enough of his flag.</summary>
public sealed class DropFlagMessage : INetworkMessage
{
    public short ControllerId;

    public void Serialize(MessageWriter writer) => writer.Write(ControllerId);
    public void Deserialize(MessageReader reader) => ControllerId = reader.ReadInt16();
}
