using System.ComponentModel;
using System.Diagnostics;
using System.Net.Http.Headers;

namespace Runtime;

/// <summary>Reads from the web, or from files in a development build, and shows pages. Nothing here blocks: wait for the task in a routine.</summary>
public static class Web
{
    static readonly HttpClient client = new(new SocketsHttpHandler { PooledConnectionLifetime = TimeSpan.FromMinutes(5) })
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };

    /// <summary>Fetches a whole answer. The time-out counts from the last byte that came.</summary>
    /// <param name="maxSize">In bytes: whoever sends more is cut off.</param>
    public static Download Get(Uri address, double timeOut = 10, long maxSize = long.MaxValue) => new(client, address, timeOut, maxSize);

    /// <summary>How many bytes an address would give; none if the server doesn't say.</summary>
    public static async Task<long?> LengthOf(Uri address, double timeOut = 10)
    {
        CheckScheme(address);
        if (address.IsFile) return new FileInfo(address.LocalPath).Length;
        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(timeOut));
        using var request = new HttpRequestMessage(HttpMethod.Head, address);
        using var answer = await client.SendAsync(request, limit.Token).ConfigureAwait(false);
        return answer.EnsureSuccessStatusCode().Content.Headers.ContentLength;
    }

    /// <summary>Shows a page in the player's browser. False for anything but http and https, and where there is no browser.</summary>
    public static bool Open(string address)
    {
        bool isPage = Uri.TryCreate(address, UriKind.Absolute, out var page) && (page.Scheme == Uri.UriSchemeHttps || page.Scheme == Uri.UriSchemeHttp);
        if (!isPage) Log.Warning($"Only web pages are opened, not \"{address}\"");
        if (!isPage || App.IsHeadless) return false;
        try
        {
            using var browser = Process.Start(new ProcessStartInfo(page!.AbsoluteUri) { UseShellExecute = true });
            return true;
        }
        catch (Exception exception) when (exception is Win32Exception or PlatformNotSupportedException)
        {
            Log.Warning($"There is no browser for {page}: {exception.Message}");
            return false;
        }
    }

    internal static void CheckScheme(Uri address)
    {
        bool isFine = address.Scheme == Uri.UriSchemeHttps || App.IsDevelopment && (address.IsFile || address.IsLoopback);
        if (!isFine) throw new NotSupportedException($"{address.Scheme} addresses aren't read: {address}");
    }
}

/// <summary>An answer from the web on its way.</summary>
public sealed class Download
{
    readonly CancellationTokenSource limit = new();
    readonly TimeSpan timeOut;
    readonly long maxSize;
    long received, length = -1;

    internal Download(HttpClient client, Uri address, double seconds, long maxSize)
    {
        this.maxSize = maxSize;
        timeOut = TimeSpan.FromSeconds(seconds);
        Content = Task.Run(() => Read(client, address));
    }

    /// <summary>Fails with the reason when the answer doesn't come whole.</summary>
    public Task<byte[]> Content { get; }

    public long Received => Interlocked.Read(ref received);

    /// <summary>0 to 1; stays 0 while the length isn't known.</summary>
    public float Progress => Content.IsCompletedSuccessfully ? 1 : Interlocked.Read(ref length) is > 0 and var all ? Math.Min(1, Received / (float)all) : 0;

    async Task<byte[]> Read(HttpClient client, Uri address)
    {
        Web.CheckScheme(address);
        limit.CancelAfter(timeOut);
        if (address.IsFile) return await ReadAll(File.OpenRead(address.LocalPath), new FileInfo(address.LocalPath).Length);
        using var request = new HttpRequestMessage(HttpMethod.Get, address);
        request.Headers.CacheControl = new CacheControlHeaderValue { NoCache = true };
        using var answer = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, limit.Token);
        answer.EnsureSuccessStatusCode();
        return await ReadAll(await answer.Content.ReadAsStreamAsync(limit.Token), answer.Content.Headers.ContentLength ?? -1);
    }

    async Task<byte[]> ReadAll(Stream stream, long expected)
    {
        Interlocked.Exchange(ref length, expected);
        using var content = new MemoryStream();
        var buffer = new byte[64 * 1024];
        await using (stream)
            while (await stream.ReadAsync(buffer, limit.Token) is > 0 and var count)
            {
                if (content.Length + count > maxSize) throw new InvalidDataException($"More than {maxSize} bytes came");
                content.Write(buffer, 0, count);
                Interlocked.Add(ref received, count);
                limit.CancelAfter(timeOut);
            }
        return content.ToArray();
    }
}
