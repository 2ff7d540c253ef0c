/*
 * Checks which pictures the promotion service accepts, by serving good and bad ones from a small
 * web server on this machine. The last part of the address picks what Serve sends, and IsReady
 * hands that address to the service and waits for its verdict. The server runs on another thread,
 * so waiting has to move both the game's clock and real time. Dispose closes the server, which
 * also ends Serve.
 */
using System.Net;
using System.Text.Json;
using Halcyra.Commerce;

namespace Tests;

/// <summary>Pictures come from outside: whatever is sent instead of one is left out.</summary>
public sealed class PromotionTests : RuntimeTest, IDisposable
{
    static readonly byte[] picture = File.ReadAllBytes(Path.Combine(App.FindResources(), "Assets/Ads/Signs/Cone.png"));

    readonly HttpListener server = new();
    readonly string address = $"http://127.0.0.1:{PeerProcess.FindFreePort()}/";
    readonly CrossPromoService service;

    public PromotionTests()
    {
        HalcyraCore.KickStart();
        service = SceneObject.Create("Promotions").Add<CrossPromoService>();
        server.Prefixes.Add(address);
        server.Start();
        Task.Run(Serve);
    }

    public void Dispose() => server.Close();

    [Theory]
    [InlineData("good", true)]
    [InlineData("refused", false)]
    [InlineData("text", false)]
    [InlineData("endless", false)]
    [InlineData("huge", false)]
    public async Task Only_a_real_picture_of_a_sane_size_is_shown(string sent, bool isShown) => Assert.Equal(isShown, await IsReady(address + sent));

    /// <summary>
    /// It is the same picture that passes as "good", so only the file address can be the reason to
    /// refuse it.
    /// </summary>
    [Fact]
    public async Task Only_web_addresses_are_read() => Assert.False(await IsReady(new Uri(Path.Combine(App.FindResources(), "Assets/Ads/Signs/Cone.png")).AbsoluteUri));

    async Task<bool> IsReady(string url)
    {
        service.Use(JsonSerializer.Serialize(new { items = new[] { new CrossPromoItem { ImageUrl = url } } }));
        service.DisplayCachedPromo();
        // Each try steps the game by 0.02 seconds and leaves the download 10 real milliseconds, so
        // it gives up after 1000 tries, at least 10 seconds.
        for (int tries = 0; service.IsLoading && tries < 1000; tries++)
        {
            Pass(0.02);
            await Task.Delay(10);
        }
        Assert.False(service.IsLoading);
        return service.IsPromoReady;
    }

    async Task Serve()
    {
        while (server.IsListening)
        {
            var asked = await server.GetContextAsync();
            var answer = asked.Response;
            try
            {
                switch (asked.Request.Url!.AbsolutePath)
                {
                    case "/good": await answer.OutputStream.WriteAsync(picture); break;
                    case "/refused": answer.StatusCode = 403; break;
                    case "/text": await answer.OutputStream.WriteAsync("<html>"u8.ToArray()); break;
                    case "/huge": await answer.OutputStream.WriteAsync(WithWidth(30_000)); break;
                    // This has no end of its own: it writes 64 KB at a time until the service
                    // hangs up and the write throws.
                    case "/endless": while (true) await answer.OutputStream.WriteAsync(new byte[1 << 16]);
                }
                answer.Close();
            }
            catch (Exception exception) when (exception is HttpListenerException or IOException) { } // It was cut off, as it should be.
        }
    }

    static byte[] WithWidth(int width)
    {
        byte[] changed = [.. picture];
        // In a PNG the width is a big-endian number at byte 16, after the 8-byte signature and the
        // length and name of the first chunk. Only the claimed size grows; the data stays small.
        System.Buffers.Binary.BinaryPrimitives.WriteInt32BigEndian(changed.AsSpan(16), width);
        return changed;
    }
}
