using Halcyra.Sessions;
using Runtime.Networking;

namespace Brakka.Rules;

/// <summary>A player has done a challenge, as his own device has seen.</summary>
public sealed class ChallengeCompletedMessage : INetworkMessage
{
    public short ControllerId;
    public string ChallengeId = "";

    public void Serialize(MessageWriter writer)
    {
        writer.WritePacked((uint)ControllerId);
        writer.Write(ChallengeId);
    }

    public void Deserialize(MessageReader reader) => (ControllerId, ChallengeId) = ((short)reader.ReadPackedUInt32(), reader.ReadString());
}
