using System.Numerics;
using Halcyra.Sessions;
using Runtime.Networking;

namespace Brakka.World;

/// <summary>From the host to a car's owner: put it there, and let it drive nowhere.</summary>
public sealed class FreezeMoveMessage : INetworkMessage
{
    public const short Id = 50;

    public Vector3 Position;
    public Quaternion Rotation = Quaternion.Identity;

    public void Serialize(MessageWriter writer)
    {
        writer.Write(Position);
        writer.Write(Rotation);
    }

    public void Deserialize(MessageReader reader) => (Position, Rotation) = (reader.ReadVector3(), reader.ReadQuaternion());
}
