using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>The body of a message. Writing and reading stand together, since they must agree.</summary>
public interface INetworkMessage
{
    void Serialize(MessageWriter writer);
    void Deserialize(MessageReader reader);
}
