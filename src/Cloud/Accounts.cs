using System.Collections.Concurrent;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Cloud;

/// <summary>
/// Knows players by what only they have. A code is never kept: the name of a player's folder is its hash, made with this
/// service's own key. Tickets carry their proof along, so they outlive a restart.
/// </summary>
sealed class Accounts(string folder)
{
    const int KeyLength = 32, IdLength = 16;
    static readonly TimeSpan authCodeLife = TimeSpan.FromMinutes(1), ticketLife = TimeSpan.FromDays(7);

    readonly byte[] key = ReadKey(Path.Combine(folder, "key"));
    readonly ConcurrentDictionary<string, (string PlayerId, DateTime End)> authCodes = new();

    public PlayerFolder FolderOf(string playerId) => new(Path.Combine(folder, "players", playerId));

    public string IdOf(string code) => HashOf($"code {code}");
    public string IdOfTest(string customId) => HashOf($"test {customId}");

    /// <summary>Opens one log-in within a minute.</summary>
    public string CreateAuthCode(string playerId)
    {
        foreach (var (old, pass) in authCodes)
            if (pass.End < DateTime.UtcNow) authCodes.TryRemove(old, out _);
        string code = Convert.ToHexString(RandomNumberGenerator.GetBytes(IdLength));
        authCodes[code] = (playerId, DateTime.UtcNow + authCodeLife);
        return code;
    }

    public string? UseAuthCode(string code) =>
        authCodes.TryRemove(code, out var pass) && pass.End >= DateTime.UtcNow ? pass.PlayerId : null;

    public string CreateTicket(string playerId)
    {
        string content = $"{playerId}.{(DateTime.UtcNow + ticketLife).Ticks}";
        return $"{content}.{HashOf($"ticket {content}")}";
    }

    /// <summary>Whose it is; none if it is forged or too old.</summary>
    public string? ReadTicket(string ticket)
    {
        if (ticket.Split('.') is not [var playerId, var end, var proof]) return null;
        bool isOurs = CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(proof), Encoding.UTF8.GetBytes(HashOf($"ticket {playerId}.{end}")));
        return isOurs && long.Parse(end, CultureInfo.InvariantCulture) > DateTime.UtcNow.Ticks ? playerId : null;
    }

    string HashOf(string text) => Convert.ToHexString(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(text)).AsSpan(0, IdLength));

    static byte[] ReadKey(string path)
    {
        if (!File.Exists(path)) Files.Replace(path, RandomNumberGenerator.GetBytes(KeyLength), isSecret: true);
        return File.ReadAllBytes(path);
    }
}
