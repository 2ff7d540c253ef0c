using System.Security.Cryptography;
using System.Text;

namespace Runtime.Networking;

/// <summary>
/// What a client shows at the door: protocol, game version and content. Peers that differ in one would misread each
/// other, since an unknown part id spoils what follows it.
/// </summary>
static class Ticket
{
    const int Protocol = 1;

    static byte[]? own;

    public static byte[] Create() => own ??= SHA256.HashData(Encoding.UTF8.GetBytes($"{Protocol} {App.Version} {Assets.Fingerprint}"));

    public static NetworkError Judge(ReadOnlySpan<byte> shown) => shown.SequenceEqual(Create()) ? NetworkError.None : NetworkError.OtherVersion;
}
