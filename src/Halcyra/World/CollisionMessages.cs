/*
 * Holds the ids and contents of the messages with which vehicles report a collision and answer
 * that it is dealt with. Each message writes its bare values one after the other, with no names
 * between them. Deserialize therefore has to read the same fields in the same order, and with the
 * same compression, as Serialize wrote them; a change to one needs its match in the other.
 */
using System.Numerics;
using Halcyra.Sessions;
using Runtime.Networking;

namespace Halcyra.World;

/// <summary>The ids of what vehicles tell each other of a collision.</summary>
static class CollisionMessageType
{
    /// <summary>
    /// Sender and receiver must agree on these numbers, and each must stay distinct.
    /// </summary>
    public const short ClientReplication = 0, ServerRejected = 1, ServerReplication = 2, ClientProcessed = 3, ServerProcessed = 4;
}

/// <summary>How another vehicle was hit, in its own space, and how it moves since.</summary>
public sealed class CollisionReplicationMessage : INetworkMessage
{
    public uint VehicleNetId;
    public int Damage;
    public Vector3 LocalImpactPoint, LocalImpactVelocity, Velocity, AngularVelocity;

    public void Serialize(MessageWriter writer)
    {
        writer.WritePacked(VehicleNetId);
        // The cast keeps the bits, and the cast back in Deserialize restores the sign: -1 travels
        // as 4294967295.
        writer.WritePacked((uint)Damage);
        writer.Write(LocalImpactPoint);
        SerializationTools.SerializeVelocity(LocalImpactVelocity, writer, Compression.High);
        SerializationTools.SerializeVelocity(Velocity, writer, Compression.High);
        SerializationTools.SerializeAngularVelocity(AngularVelocity, writer, Compression.High);
    }

    public void Deserialize(MessageReader reader)
    {
        VehicleNetId = reader.ReadPackedUInt32();
        Damage = (int)reader.ReadPackedUInt32();
        LocalImpactPoint = reader.ReadVector3();
        LocalImpactVelocity = SerializationTools.DeserializeVelocity(reader, Compression.High);
        Velocity = SerializationTools.DeserializeVelocity(reader, Compression.High);
        AngularVelocity = SerializationTools.DeserializeAngularVelocity(reader, Compression.High);
    }
}

/// <summary>An answer: the collision with this vehicle is dealt with.</summary>
public sealed class CollisionProcessedMessage : INetworkMessage
{
    public uint VehicleNetId;

    public void Serialize(MessageWriter writer) => writer.WritePacked(VehicleNetId);
    public void Deserialize(MessageReader reader) => VehicleNetId = reader.ReadPackedUInt32();
}
