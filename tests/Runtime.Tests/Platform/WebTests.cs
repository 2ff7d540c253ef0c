/*
 * Tests downloads against a small server on the loopback address, and asset bundles against the
 * data folder. A test that needs a reply starts Answer without awaiting it and then calls Web.Get,
 * so that server and client run side by side. The bundle tests send nothing over the network:
 * there Address is just the key that a bundle is kept under, together with its version.
 */
using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Tests;

public sealed class WebTests : RuntimeTest, IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose a free port, which is known after Start; Address therefore
    /// reads it from LocalEndpoint.
    /// </summary>
    readonly TcpListener server = new(IPAddress.Loopback, 0);

    public WebTests() => server.Start();

    public void Dispose() => server.Stop();

    Uri Address => new($"http://127.0.0.1:{((IPEndPoint)server.LocalEndpoint).Port}/bundle");

    /// <summary>Answers one request, then says nothing more.</summary>
    async Task Answer(string head, byte[] body)
    {
        using var client = await server.AcceptTcpClientAsync();
        var stream = client.GetStream();
        await stream.ReadAtLeastAsync(new byte[4096], 4);
        await stream.WriteAsync(Encoding.ASCII.GetBytes(head + "\r\n\r\n"));
        await stream.WriteAsync(body);
        // Holds the connection open for 0.3 s, so a complete body has to be recognised by its
        // Content-Length and not by the connection closing.
        await Task.Delay(300);
    }

    [Fact]
    public async Task A_download_counts_its_bytes()
    {
        _ = Answer("HTTP/1.1 200 OK\r\nContent-Length: 5", "hello"u8.ToArray());
        var download = Web.Get(Address);
        Assert.Equal("hello"u8.ToArray(), await download.Content);
        Assert.Equal((5, 1f), (download.Received, download.Progress));
    }

    /// <summary>
    /// The second case promises 50 bytes but sends 5 before the connection closes.
    /// </summary>
    [Theory]
    [InlineData("HTTP/1.1 404 Not Found\r\nContent-Length: 0")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 50")]
    public async Task An_answer_that_is_missing_or_cut_off_fails(string head)
    {
        _ = Answer(head, "hello"u8.ToArray());
        await Assert.ThrowsAnyAsync<Exception>(() => Web.Get(Address, timeOut: 2).Content);
    }

    [Fact]
    public async Task Other_hosts_are_read_over_https_only() =>
        await Assert.ThrowsAsync<NotSupportedException>(() => Web.Get(new("http://example.invalid/bundle")).Content);

    [Fact]
    public void A_bundle_adds_its_assets_and_is_kept_by_version()
    {
        var packed = Pack("Assets/Test/Extra.txt", "more");
        // A wrong checksum must stop the unpacking before anything counts as cached.
        Assert.Throws<InvalidDataException>(() => AssetBundle.Unpack(packed, Address, 1, checksum: 5));
        Assert.False(AssetBundle.IsCached(Address, 1));
        AssetBundle.Unpack(packed, Address, 1);
        // Unpacking version 2 discards version 1, as the last check shows. Once mounted,
        // Assets/Test/Extra.txt is found without its root folder and extension.
        AssetBundle.Unpack(packed, Address, 2).Mount();
        Assert.Equal("more", Assets.Find<TextAsset>("Test/Extra")!.Text);
        Assert.Equal((false, true), (AssetBundle.IsCached(Address, 1), AssetBundle.IsCached(Address, 2)));
    }

    [Fact]
    public void A_bundle_can_t_write_outside_its_folder()
    {
        Assert.ThrowsAny<IOException>(() => AssetBundle.Unpack(Pack("../../outside.txt", "bad"), Address, 1));
        Assert.False(AssetBundle.IsCached(Address, 1));
        Assert.Empty(Directory.GetFiles(App.DataFolder, "outside.txt", SearchOption.AllDirectories));
    }

    static byte[] Pack(string path, string text)
    {
        var content = new MemoryStream();
        // ZipArchive writes its directory when disposed, so both usings must end before the bytes
        // are taken. ToArray still works on the MemoryStream that this closes.
        using (var archive = new ZipArchive(content, ZipArchiveMode.Create))
        using (var writer = new StreamWriter(archive.CreateEntry(path).Open()))
            writer.Write(text);
        return content.ToArray();
    }
}
