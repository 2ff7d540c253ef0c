using System.Net;
using System.Net.Http.Headers;
using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using System.Text.Json;

namespace Runtime.Networking;

/// <summary>
/// The way to the service that keeps players' data. Its certificate is its own, so the game trusts the key that it met
/// first, and no other one at that address later.
/// </summary>
public sealed class CloudLink : IDisposable
{
    public const int DefaultPort = 7790;

    /// <summary>For both sides: no request and no answer is larger.</summary>
    public const int MostBytes = 2 << 20;

    static readonly string keysFile = Path.Combine(App.ServicesFolder, "known-services.txt");

    readonly HttpClient client;
    readonly string address;

    /// <param name="address">HOST or HOST:PORT.</param>
    public CloudLink(string address)
    {
        var parts = new UriBuilder($"https://{address}");
        if (parts.Port == 443) parts.Port = DefaultPort;
        this.address = $"{parts.Host}:{parts.Port}";
        client = new(new SocketsHttpHandler
        {
            PooledConnectionIdleTimeout = TimeSpan.FromMinutes(10),
            UseCookies = false,
            AllowAutoRedirect = false,
            UseProxy = false,
            SslOptions = new() { RemoteCertificateValidationCallback = IsKnown },
        })
        {
            BaseAddress = parts.Uri,
            Timeout = Timeout.InfiniteTimeSpan,
            MaxResponseContentBufferSize = MostBytes,
            DefaultRequestVersion = HttpVersion.Version20,
        };
    }

    /// <exception cref="Exception">There is no answer.</exception>
    public async Task<CloudAnswer> Ask(CloudCall call, CloudRequest request, CancellationToken limit)
    {
        using var content = new ByteArrayContent(JsonSerializer.SerializeToUtf8Bytes(request, CloudJson.Default.CloudRequest));
        content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        using var answer = await client.PostAsync(call.ToString(), content, limit).ConfigureAwait(false);
        byte[] text = await answer.EnsureSuccessStatusCode().Content.ReadAsByteArrayAsync(limit).ConfigureAwait(false);
        return JsonSerializer.Deserialize(text, CloudJson.Default.CloudAnswer) ?? throw new JsonException("The answer is empty.");
    }

    public void Dispose() => client.Dispose();

    bool IsKnown(object sender, X509Certificate? certificate, X509Chain? chain, SslPolicyErrors errors)
    {
        if (certificate is not X509Certificate2 shown) return false;
        string line = $"{address} {Convert.ToHexString(SHA256.HashData(shown.PublicKey.ExportSubjectPublicKeyInfo()))}";
        lock (keysFile)
        {
            string[] known = File.Exists(keysFile) ? File.ReadAllLines(keysFile) : [];
            if (Array.Find(known, entry => entry.StartsWith($"{address} ", StringComparison.Ordinal)) is { } first)
            {
                if (first == line) return true;
                Log.Error($"The service at {address} isn't the one that this game knows. If its keeper says that it has a new key, delete its line in {keysFile}.");
                return false;
            }
            Files.Replace(keysFile, Encoding.UTF8.GetBytes(string.Join('\n', known.Append(line))));
            return true;
        }
    }
}
