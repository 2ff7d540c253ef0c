using System.Security.Cryptography;
using System.Text;

namespace Runtime.Networking;

/// <summary>
/// What a client shows at the door: protocol, game version and content, since peers that differ in one would misread
/// each other; then, in a match, its place and the proof of it.
/// </summary>
public static class Ticket
{
    const int Protocol = 2;

    static ulong version;

    /// <summary>Equal on peers that can play together.</summary>
    public static ulong Version => version != 0 ? version : version = BitConverter.ToUInt64(
        SHA256.HashData(Encoding.UTF8.GetBytes($"{Protocol} {App.Version} {Assets.Fingerprint}")));

    internal static byte[] For(MatchInfo? match)
    {
        var ticket = new MessageWriter();
        ticket.Write(Version);
        ticket.Write(match?.NodeId ?? 0);
        ticket.Write(match?.AccessToken ?? 0);
        return ticket.Bytes.ToArray();
    }

    /// <param name="match">The host's own place, when it plays in a match.</param>
    /// <param name="node">The place that the guest has proven to have; 0 without a match.</param>
    internal static NetworkError Judge(ReadOnlySpan<byte> shown, MatchInfo? match, out ushort node, out ulong proof)
    {
        (node, proof) = (0, 0);
        if (shown.Length != sizeof(ulong) + sizeof(ushort) + sizeof(ulong) || BitConverter.ToUInt64(shown) != Version) return NetworkError.OtherVersion;
        if (match is null) return NetworkError.None;
        node = BitConverter.ToUInt16(shown[sizeof(ulong)..]);
        proof = BitConverter.ToUInt64(shown[(sizeof(ulong) + sizeof(ushort))..]);
        return node != MatchInfo.HostNode && MatchInfo.IsTokenOf(match.AccessToken, node, proof) ? NetworkError.None : NetworkError.NoPlace;
    }
}
