using System.Net;
using System.Security.Cryptography;

namespace Runtime.Networking;

/// <summary>A peer's place in a match, as the match service gives it out.</summary>
/// <param name="MatchId">Never 0 or all ones.</param>
/// <param name="NodeId">From 1, which is the host's.</param>
/// <param name="Address">The relay's, or else the host's own.</param>
/// <param name="AccessToken">The only proof of the place. The host's also rules the match.</param>
/// <param name="Secret">Shared by all in the match: packets without its seal are nobody's.</param>
public sealed record MatchInfo(ulong MatchId, ushort NodeId, string Address, int Port, bool IsRelay, ulong AccessToken, ulong Secret)
{
    public const ushort HostNode = 1;

    internal IPEndPoint EndPoint => new(IPAddress.Parse(Address), Port);

    /// <summary>
    /// The token of a member's place follows from the host's, so that a host can check it without asking anyone. A place
    /// that is given again has another one, whose upper 16 bits count how often.
    /// </summary>
    public static ulong TokenOf(ulong hostToken, ushort node, ushort turn = 0)
    {
        Span<byte> hash = stackalloc byte[HMACSHA256.HashSizeInBytes];
        HMACSHA256.HashData(BitConverter.GetBytes(hostToken), BitConverter.GetBytes(turn << 16 | node), hash);
        return (ulong)turn << 48 | BitConverter.ToUInt64(hash) >> 16;
    }

    /// <summary>So that only its host can open it again after the match service has forgotten it.</summary>
    public static ulong IdOf(ulong hostToken) => TokenOf(hostToken, 0);

    internal static bool IsTokenOf(ulong hostToken, ushort node, ulong token) => token == TokenOf(hostToken, node, (ushort)(token >> 48));

    /// <summary>Without what must stay secret: it may end in a log.</summary>
    public override string ToString() => $"match {MatchId}, node {NodeId}";
}

/// <summary>What a list of matches says about each.</summary>
public sealed record MatchListing(ulong MatchId, int Players, int MaxPlayers);

/// <summary>How the match service answered a request, with a text that says why it refused.</summary>
public sealed record Answer<T>(bool IsSuccess, string Text, T? Data);
