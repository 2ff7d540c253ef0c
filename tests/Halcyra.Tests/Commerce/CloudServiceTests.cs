/*
 * Runs the cloud service in the test's own process and talks to it over localhost through a
 * CloudLink. xUnit awaits InitializeAsync before each test and DisposeAsync after it; a test that
 * needs a restart disposes both ends itself and opens them again on the same folder. LogIn trades
 * a code for a pass and the pass for a ticket, which then goes with the calls made through Ask.
 * Refusals arrive either as a CloudProblem in the answer or as an HttpRequestException.
 */
using System.Net;
using Cloud;
using Runtime.Networking;

namespace Tests.Commerce;

/// <summary>The real service, over a real connection.</summary>
public sealed class CloudServiceTests : RuntimeTest, IAsyncLifetime
{
    const string Code = "ABCDEFGHIJKLMN";

    /// <summary>
    /// Holds the players' files and the certificate. It outlasts a single service, so a second one
    /// can take up where the first ended.
    /// </summary>
    readonly string folder = NewFolder().FullName;
    CloudService service = null!;
    CloudLink link = null!;

    public async ValueTask InitializeAsync() => await Open(isForTests: false);

    async Task Open(bool isForTests)
    {
        service = new(0, folder, isForTests);
        // The port asked for is 0, which leaves the choice to the system. The real one is known
        // only after the start, so the link has to be made last.
        await service.Start();
        link = new($"localhost:{service.Port}");
    }

    public async ValueTask DisposeAsync()
    {
        // Restarting tests call this in their midst; the call at the end then meets the pair
        // opened since.
        link.Dispose();
        await service.DisposeAsync();
    }

    Task<CloudAnswer> Ask(CloudCall call, CloudRequest request) => link.Ask(call, request, TestContext.Current.CancellationToken);

    async Task<CloudAnswer> LogIn(string code = Code)
    {
        // IsNew is also sent for a code that is already known, and must then lead to the same
        // player instead of a second one.
        var signedIn = await Ask(CloudCall.SignIn, new() { Code = code, IsNew = true });
        return await Ask(CloudCall.LogIn, new() { Title = "BRAKKA", AuthCode = signedIn.AuthCode });
    }

    [Fact]
    public async Task A_code_opens_the_same_data_everywhere_and_after_a_restart()
    {
        var first = await LogIn();
        Assert.True(first.IsNew);
        await Ask(CloudCall.ChangeName, new() { Ticket = first.Ticket, Name = "Ada" });
        // Expected is the version the writer believes to be current: 0 before anything was
        // written, and this write makes it 1.
        var written = await Ask(CloudCall.Write, new() { Ticket = first.Ticket, Data = new Dictionary<string, string> { ["profile"] = "abc" }, Expected = 0 });
        Assert.Equal(1u, written.Version);
        await DisposeAsync();
        await Open(isForTests: false);
        var second = await LogIn();
        Assert.Equal((false, first.PlayerId), (second.IsNew, second.PlayerId));
        // The ticket issued before the restart must open the data as well as the new one, so it
        // can't depend on the memory of the old process.
        foreach (string ticket in new[] { first.Ticket, second.Ticket })
            Assert.Equal("abc", (await Ask(CloudCall.Read, new() { Ticket = ticket, Keys = ["profile", "other"] })).Records["profile"].Value);
    }

    [Fact]
    public async Task What_another_machine_wrote_isnt_written_over()
    {
        string ticket = (await LogIn()).Ticket;
        var data = new Dictionary<string, string> { ["profile"] = "mine" };
        await Ask(CloudCall.Write, new() { Ticket = ticket, Data = data, Expected = 0 });
        // This writer still expects 0 although the version is 1 by now. He is told so, together
        // with the current version, and the first text stays.
        var late = await Ask(CloudCall.Write, new() { Ticket = ticket, Data = new Dictionary<string, string> { ["profile"] = "late" }, Expected = 0 });
        Assert.Equal((CloudProblem.Changed, 1u), (late.Problem, late.Version));
        Assert.Equal("mine", (await Ask(CloudCall.Read, new() { Ticket = ticket, Keys = ["profile"] })).Records["profile"].Value);
    }

    /// <summary>Its keeper writes a file, and it is there.</summary>
    [Fact]
    public async Task Values_are_files()
    {
        var player = await LogIn();
        // Put there without the service, which must look at the disk for each read. The line break
        // has to come back unchanged.
        await File.WriteAllTextAsync(Path.Combine(folder, "players", player.PlayerId, "data", "gift_currency_soft"), "250\n", TestContext.Current.CancellationToken);
        Assert.Equal("250\n", (await Ask(CloudCall.Read, new() { Ticket = player.Ticket, Keys = ["gift_currency_soft"] })).Records["gift_currency_soft"].Value);
        await Ask(CloudCall.Write, new() { Ticket = player.Ticket, KeysToRemove = ["gift_currency_soft"] });
        // A removed key is absent from the records, not present with an empty text.
        Assert.Empty((await Ask(CloudCall.Read, new() { Ticket = player.Ticket, Keys = ["gift_currency_soft"] })).Records);
    }

    [Fact]
    public async Task A_pass_works_once_and_nothing_but_a_ticket_opens_the_data()
    {
        var signedIn = await Ask(CloudCall.SignIn, new() { Code = Code, IsNew = true });
        var player = await Ask(CloudCall.LogIn, new() { Title = "BRAKKA", AuthCode = signedIn.AuthCode });
        // The login just above has used up this pass.
        Assert.Equal(CloudProblem.WrongCode, (await Ask(CloudCall.LogIn, new() { Title = "BRAKKA", AuthCode = signedIn.AuthCode })).Problem);
        Assert.Equal(CloudProblem.WrongCode, (await Ask(CloudCall.LogIn, new() { Title = "BRAKKA", CustomId = "QUILTBARN" })).Problem);
        // Nothing at all, a bare player id, an id with a huge number but nothing behind the last
        // dot, and a real ticket with another last character.
        foreach (string forged in new[] { "", player.PlayerId, $"{player.PlayerId}.{long.MaxValue}.", player.Ticket[..^1] + "x" })
            Assert.Equal(CloudProblem.WrongCode, (await Ask(CloudCall.Read, new() { Ticket = forged, Keys = ["profile"] })).Problem);
        // Keys become file names in the player's folder, so separators, parent folders, empty and
        // overlong names must be refused.
        foreach (string key in new[] { "../name", "a/b", "", "..", new string('a', 100) })
            Assert.Equal(CloudProblem.Malformed, (await Ask(CloudCall.Write, new() { Ticket = player.Ticket, KeysToRemove = [key] })).Problem);
        // The code may stand neither in a path nor in the contents of a kept file.
        Assert.DoesNotContain(Directory.GetFiles(folder, "*", SearchOption.AllDirectories), file => file.Contains(Code) || File.ReadAllText(file).Contains(Code));
    }

    [Fact]
    public async Task Guessing_ends_soon()
    {
        await LogIn();
        int tries = 0;
        CloudAnswer answer;
        // Each try is another number in base 26, padded to the 14 letters of a real code. The
        // limit of 1000 ends the loop if the service never objects.
        do answer = await Ask(CloudCall.SignIn, new() { Code = BaseEncoding.EncodeBase26((ulong)++tries).PadLeft(14, 'Z') });
        while (answer.Problem == CloudProblem.WrongCode && tries < 1000);
        Assert.Equal(CloudProblem.TooMany, answer.Problem);
        // A few slips must be forgiven, but a search must be stopped within a hundred tries.
        Assert.InRange(tries, 10, 100);
    }

    [Fact]
    public async Task Another_key_at_the_same_address_gets_nothing()
    {
        await LogIn();
        // Noted before the service goes, since its successor has to stand at the same address.
        int port = service.Port;
        await DisposeAsync();
        // Without this file the next service can't go on with the old key and has to come up with
        // another.
        File.Delete(Path.Combine(folder, "certificate.pfx"));
        service = new(port, folder);
        await service.Start();
        link = new($"localhost:{port}");
        await Assert.ThrowsAnyAsync<HttpRequestException>(() => Ask(CloudCall.SignIn, new() { Code = Code }));
        Assert.Contains("isn't the one that this game knows", Assert.Single(Complaints));
    }

    /// <summary>Whoever is refused is so before his text is read: it never ends here.</summary>
    [Fact]
    public async Task One_address_gets_sixteen_requests_at_once()
    {
        // A plain client is used because the number of open requests matters here. With exactly
        // HTTP/2 they can share a connection and run side by side.
        using var stranger = new HttpClient(new SocketsHttpHandler { SslOptions = new() { RemoteCertificateValidationCallback = (_, _, _, _) => true } })
            { BaseAddress = new($"https://localhost:{service.Port}"), DefaultRequestVersion = HttpVersion.Version20, DefaultVersionPolicy = HttpVersionPolicy.RequestVersionExact };
        using var end = CancellationTokenSource.CreateLinkedTokenSource(TestContext.Current.CancellationToken);
        // ToList matters: it sends all 20 now, whereas the bare query would send each only when it
        // is enumerated.
        var requests = Enumerable.Range(0, 20).Select(_ => stranger.PostAsync("SignIn", new EndlessText(), end.Token)).ToList();
        // Of 20 requests 16 may stay open, so 4 are refused. The others can't finish because their
        // text doesn't end, so WhenAny yields the refused ones.
        for (int refused = 0; refused < 4; refused++)
        {
            var answered = await Task.WhenAny(requests);
            requests.Remove(answered);
            Assert.Equal(HttpStatusCode.TooManyRequests, (await answered).StatusCode);
        }
        await end.CancelAsync();
        // The remaining sixteen are still waiting, and only the cancellation gets them to end.
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => Task.WhenAll(requests));
    }

    sealed class EndlessText : HttpContent
    {
        protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context) => SerializeToStreamAsync(stream, context, default);

        protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context, CancellationToken end)
        {
            // One character is flushed so that the request is really under way; then the body
            // stays open until it is cancelled.
            await stream.WriteAsync("{"u8.ToArray(), end);
            await stream.FlushAsync(end);
            await Task.Delay(Timeout.Infinite, end);
        }

        /// <summary>
        /// Sets the length to 0 and returns false, since 0 &gt; 0 doesn't hold. The length thus
        /// counts as unknown and the content is streamed.
        /// </summary>
        protected override bool TryComputeLength(out long length) => (length = 0) > 0;
    }

    [Fact]
    public async Task A_player_keeps_four_megabytes_and_only_data_may_be_long()
    {
        string ticket = (await LogIn()).Ticket, large = new('x', 1_500_000);
        // a and b make 3,000,000 characters; c would make 4,500,000 and is refused. Writing a
        // again replaces its old text, so the sum stays at 3,000,000 and it passes.
        foreach (var (key, problem) in new[] { ("a", CloudProblem.None), ("b", CloudProblem.None), ("c", CloudProblem.Malformed), ("a", CloudProblem.None) })
            Assert.Equal(problem, (await Ask(CloudCall.Write, new() { Ticket = ticket, Data = new Dictionary<string, string> { [key] = large } })).Problem);
        // A name of 20,000 characters is too long for its call, though a Write has just carried
        // 1,500,000. The refusal is an HTTP status, so the link throws instead of answering.
        var refused = await Assert.ThrowsAsync<HttpRequestException>(() => Ask(CloudCall.ChangeName, new() { Ticket = ticket, Name = new('x', 20_000) }));
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, refused.StatusCode);
    }

    [Fact]
    public async Task The_keeper_hears_once_that_nothing_can_be_written_and_once_that_it_can()
    {
        var said = new List<string>();
        void Listen(LogEntry entry) => said.Add(entry.Message);
        var player = await LogIn();
        string obstacle = Path.Combine(folder, "players", player.PlayerId, "version.tmp");
        // A folder at the path of the temporary file keeps the service from writing there, so
        // writes fail until it is deleted.
        Directory.CreateDirectory(obstacle);
        var write = new CloudRequest { Ticket = player.Ticket, Data = new Dictionary<string, string> { ["profile"] = "abc" } };
        Log.Written += Listen;
        try
        {
            for (int i = 0; i < 3; i++) await Assert.ThrowsAsync<HttpRequestException>(() => Ask(CloudCall.Write, write));
            Directory.Delete(obstacle);
            for (int i = 0; i < 3; i++) await Ask(CloudCall.Write, write);
        }
        finally { Log.Written -= Listen; }
        // Three failures and three successes make just two lines, one for each change of state.
        Assert.Collection(said, line => Assert.Contains("can't be kept", line), line => Assert.Contains("can be kept again", line));
        // The failures were provoked, so their complaints are expected here.
        Complaints.Clear();
    }
}
