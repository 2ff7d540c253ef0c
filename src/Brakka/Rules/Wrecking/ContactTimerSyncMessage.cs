using Halcyra.Sessions;
using Runtime.Networking;

namespace Brakka.Rules;

/// <summary>Tells a player when his contact timer runs out.</summary>
public sealed class ContactTimerSyncMessage : INetworkMessage
{
    public float NextExpireTime;

    public void Serialize(MessageWriter writer) => writer.Write(NextExpireTime);
    public void Deserialize(MessageReader reader) => NextExpireTime = reader.ReadFloat();
}
