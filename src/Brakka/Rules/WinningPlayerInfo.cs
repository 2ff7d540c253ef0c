/*
 * Keeps a winner's name and score by value and carries them over the network, with player and car
 * sent as network ids. Write and Read must handle the four values in the same order, as nothing in
 * the message marks which is which.
 */
using Brakka.World;
using Halcyra.Sessions;
using Runtime.Networking;

namespace Brakka.Rules;

/// <summary>One of the winners, as things stood when the round ended. Somebody may have left since, and the name remains.</summary>
public sealed record WinningPlayerInfo(BrakkaPlayerState? Player, BrakkaCar? Car, string Name, int Score)
{
    public WinningPlayerInfo(BrakkaPlayerState player) : this(player, player.Car, player.Name, player.Score) { }

    public static void Write(WinningPlayerInfo winner, MessageWriter writer)
    {
        writer.WritePacked(IdOf(winner.Player));
        writer.WritePacked(IdOf(winner.Car));
        writer.Write(winner.Name);
        writer.WritePacked((uint)winner.Score);
    }

    public static WinningPlayerInfo Read(MessageReader reader) => new(
        NetworkTools.FindLocalObject<BrakkaPlayerState>(reader.ReadPackedUInt32()),
        NetworkTools.FindLocalObject<BrakkaCar>(reader.ReadPackedUInt32()),
        reader.ReadString(),
        (int)reader.ReadPackedUInt32());

    /// <summary>
    /// A player or car that no longer exists is written as 0, while name and score still go out.
    /// </summary>
    static uint IdOf(NetworkBehaviour? behaviour) => behaviour.OrNull()?.NetworkObject.NetworkId ?? 0;
}
