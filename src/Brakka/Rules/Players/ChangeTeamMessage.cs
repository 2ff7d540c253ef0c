/*
 * Carries a controller id and a team number; both methods must keep the same order and widths, two
 * bytes and then one.
 */
using Halcyra.Sessions;
using Runtime.Networking;

namespace Brakka.Rules;

/// <summary>A player asks the host for another team.</summary>
public sealed class ChangeTeamMessage : INetworkMessage
{
    public short ControllerId;
    public byte TeamNumber;

    public void Serialize(MessageWriter writer)
    {
        writer.Write(ControllerId);
        writer.Write(TeamNumber);
    }

    public void Deserialize(MessageReader reader) => (ControllerId, TeamNumber) = (reader.ReadInt16(), reader.ReadByte());
}
