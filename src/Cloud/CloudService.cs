/*
 * Serves the players' data over HTTPS and guards it by limits for each network. A connection
 * passes Admit, then its requests go through Serve and AnswerOrComplain to Answer, which picks the
 * work by the call in the path. A game first trades its code for a short-lived AuthCode in SignIn,
 * then that for a ticket in LogIn; the other calls bring the ticket and work on the player's
 * folder in Use. Problems that are foreseen travel inside the CloudAnswer, while trouble with the
 * disk is logged and thrown on.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace Cloud;

/// <summary>Answers the games: each request is one message over TLS and says by itself who asks.</summary>
public sealed class CloudService : IAsyncDisposable
{
    const string Title = "BRAKKA";
    const int CodeLength = 14, LongestName = 64;

    /// <summary>For every call that brings no data.</summary>
    const int MostBytesOfQuestion = 16 << 10;

    readonly int port;
    readonly string folder;
    readonly Accounts accounts;
    /// <summary>
    /// Counted apart, since one HTTP/2 connection can carry many requests at once: a network may
    /// hold 64 connections, but have only 16 requests in work.
    /// </summary>
    readonly AddressPlaces connections = new(64), requests = new(16);
    /// <summary>
    /// Both count by the clock hour in UTC: 50 wrong codes by 10:59 lock a network out only until
    /// 11:00.
    /// </summary>
    readonly AttemptLimits wrongCodes = new(), newAccounts = new();
    readonly bool isForTests;
    readonly WebApplication app;

    /// <summary>Who uses a player's data; one at a time.</summary>
    readonly ConcurrentDictionary<string, SemaphoreSlim> turns = new();

    /// <param name="port">0 takes any.</param>
    /// <exception cref="Exception">The folder can't be used: see <see cref="DiskTrouble.IsCauseOf"/>.</exception>
    public CloudService(int port, string folder, bool isForTests = false)
    {
        (this.port, this.folder, this.isForTests) = (port, folder, isForTests);
        // Comes first, because Accounts and FindCertificate read their files in this folder, or
        // make them there.
        Directory.CreateDirectory(folder);
        accounts = new(folder);
        var certificate = FindCertificate(Path.Combine(folder, "certificate.pfx"));
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseKestrelHttpsConfiguration();
        builder.WebHost.ConfigureKestrel(options =>
        {
            // The small limit holds for all calls; Serve raises it for Write alone.
            options.Limits.MaxRequestBodySize = MostBytesOfQuestion;
            options.Limits.MaxConcurrentConnections = 4000;
            options.ListenAnyIP(port, listener =>
            {
                // Stands before UseHttps, so a connection beyond the limit is dropped before any
                // TLS handshake is paid for.
                listener.Use(next => connection => Admit(connection, next));
                listener.UseHttps(certificate);
            });
        });
        app = builder.Build();
        app.Run(Serve);
    }

    /// <summary>
    /// Read from the address the server has bound: with port 0, the real number is known only after
    /// Start.
    /// </summary>
    public int Port => new Uri(app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First()).Port;

    /// <summary>Somebody has asked the program to end.</summary>
    public Task End => app.WaitForShutdownAsync();

    /// <exception cref="IOException">The port is taken, or not for this user.</exception>
    public async Task Start()
    {
        // A refused port may show up as either exception. Callers get an IOException for both,
        // with the innermost message, which names the cause.
        try { await app.StartAsync(); }
        catch (Exception exception) when (exception is IOException or SocketException)
        {
            throw new IOException($"TCP port {port} can't be opened: {exception.GetBaseException().Message}", exception);
        }
    }

    public ValueTask DisposeAsync() => app.DisposeAsync();

    async Task Admit(ConnectionContext connection, ConnectionDelegate next)
    {
        var from = ((IPEndPoint)connection.RemoteEndPoint!).Address;
        // Returning without calling next ends the connection. No place was taken, so none is given
        // back; that is why the try begins only below.
        if (!connections.TryTake(from)) return;
        try { await next(connection); }
        finally { connections.Leave(from); }
    }

    async Task Serve(HttpContext context)
    {
        var from = context.Connection.RemoteIpAddress!;
        if (!requests.TryTake(from))
        {
            context.Response.StatusCode = StatusCodes.Status429TooManyRequests;
            return;
        }
        try { await Serve(context, from); }
        finally { requests.Leave(from); }
    }

    async Task Serve(HttpContext context, IPAddress from)
    {
        CloudAnswer answer;
        try
        {
            // The path names the call: "/Read" becomes CloudCall.Read. If parsing fails, call
            // holds the enum's default, so isCall must be asked before call is trusted as an
            // answer to anything.
            bool isCall = Enum.TryParse<CloudCall>(context.Request.Path.Value?.Trim('/'), out var call);
            // Must happen before the body is read, as the server refuses to change the limit once
            // reading has begun.
            if (call == CloudCall.Write) context.Features.GetRequiredFeature<IHttpMaxRequestBodySizeFeature>().MaxRequestBodySize = CloudLink.MostBytes;
            var request = await JsonSerializer.DeserializeAsync(context.Request.Body, CloudJson.Default.CloudRequest, context.RequestAborted);
            // A body of JSON null is valid but gives no request, hence the check.
            answer = isCall && request is not null ? await AnswerOrComplain(call, request, from, context.RequestAborted) : Malformed("There is no such call.");
        }
        catch (JsonException) { answer = Malformed("This is no request."); }
        // The status stays 200 even for a refusal: games must look at Problem.
        context.Response.ContentType = "application/json";
        await JsonSerializer.SerializeAsync(context.Response.Body, answer, CloudJson.Default.CloudAnswer, context.RequestAborted);
    }

    /// <summary>The player only sees that it didn't work: the keeper hears why.</summary>
    async Task<CloudAnswer> AnswerOrComplain(CloudCall call, CloudRequest request, IPAddress from, CancellationToken end)
    {
        try
        {
            var answer = await Answer(call, request, from, end);
            // Only a write that went through shows that the disk takes data again, so reads and
            // log-ins don't end the trouble.
            if (call == CloudCall.Write && answer.Problem == CloudProblem.None && DiskTrouble.End(folder)) Log.Info("Players' data can be kept again.");
            return answer;
        }
        catch (Exception exception) when (DiskTrouble.IsCauseOf(exception))
        {
            // Thrown on after logging, so the server answers with status 500 instead of a
            // CloudAnswer.
            if (DiskTrouble.Note(folder, exception)) Log.Error($"Players' data can't be kept: {exception.Message}");
            throw;
        }
    }

    async Task<CloudAnswer> Answer(CloudCall call, CloudRequest request, IPAddress from, CancellationToken end)
    {
        // These two come without a ticket. The limit is asked before the code is looked at, so
        // once it is reached even a right code is refused.
        if (call is CloudCall.SignIn or CloudCall.LogIn)
            return wrongCodes.IsReached(from) ? TooMany("Too many wrong codes. Try again in an hour.")
                : call == CloudCall.SignIn ? SignIn(request, from) : LogIn(request, from);
        if (accounts.ReadTicket(request.Ticket ?? "") is not { } playerId) return new() { Problem = CloudProblem.WrongCode, Message = "You aren't logged in." };
        // Keys end up in file paths, so all three lists are checked before any file is touched.
        if (!request.Keys.Concat(request.Data.Keys).Concat(request.KeysToRemove).All(PlayerFolder.IsKey)) return Malformed("This is no key.");
        var turn = turns.GetOrAdd(playerId, _ => new(1));
        // PlayerFolder.Write compares the version and then raises it; two writes at once could
        // both pass with the same expected version. The wait stands outside the try: if the caller
        // goes away meanwhile, it throws, and a turn never taken must not be released.
        await turn.WaitAsync(end);
        try { return Use(accounts.FolderOf(playerId), call, request); }
        finally { turn.Release(); }
    }

    static CloudAnswer Use(PlayerFolder player, CloudCall call, CloudRequest request)
    {
        switch (call)
        {
            case CloudCall.Read: return player.Read(request.Keys);
            case CloudCall.Write: return player.Write(request);
            // SignIn and LogIn were handled in Answer and don't get here; what is left sets the
            // name.
            default:
                if (request.Name is not { Length: > 0 and <= LongestName } name) return Malformed("This is no name.");
                player.SetName(name);
                return new() { Name = name };
        }
    }

    CloudAnswer SignIn(CloudRequest request, IPAddress from)
    {
        // Fourteen letters from A to Z. The shape is checked before hashing, and a bad one counts
        // as a wrong code too.
        if (request.Code is not { Length: CodeLength } code || !code.All(char.IsAsciiLetterUpper)) return Refuse(from, "There is no such code.");
        string playerId = accounts.IdOf(code);
        var player = accounts.FolderOf(playerId);
        if (!player.Exists)
        {
            // An unknown code makes an account only if the game asks for one; otherwise a mistyped
            // code would open an empty account.
            if (!request.IsNew) return Refuse(from, "There is no such code.");
            if (newAccounts.IsReached(from)) return TooMany("Too many new accounts. Try again in an hour.");
            newAccounts.Count(from);
            player.Create();
        }
        return new() { PlayerId = playerId, AuthCode = accounts.CreateAuthCode(playerId) };
    }

    CloudAnswer LogIn(CloudRequest request, IPAddress from)
    {
        // Checked before UseAuthCode, which uses the code up: a request with the wrong title
        // leaves it valid.
        if (request.Title != Title) return Malformed("This service keeps data of another game.");
        // CustomId counts only in test mode, and only when no AuthCode was sent.
        string? playerId = request.AuthCode is { } code ? accounts.UseAuthCode(code)
            : isForTests && request.CustomId is { } customId ? accounts.IdOfTest(customId) : null;
        if (playerId is null) return Refuse(from, "The sign-in has expired.");
        var player = accounts.FolderOf(playerId);
        // Has to be asked before CreateData, which makes HasData true.
        bool isNew = !player.HasData;
        player.CreateData();
        return new() { PlayerId = playerId, IsNew = isNew, Ticket = accounts.CreateTicket(playerId) };
    }

    CloudAnswer Refuse(IPAddress from, string reason)
    {
        // SignIn and LogIn share this count, so failures in either bring the lock-out nearer for
        // both.
        wrongCodes.Count(from);
        return new() { Problem = CloudProblem.WrongCode, Message = reason };
    }

    static CloudAnswer Malformed(string reason) => new() { Problem = CloudProblem.Malformed, Message = reason };
    static CloudAnswer TooMany(string reason) => new() { Problem = CloudProblem.TooMany, Message = reason };

    /// <summary>Made at the first start, and kept: games know the service by its key.</summary>
    static X509Certificate2 FindCertificate(string path)
    {
        if (!File.Exists(path))
        {
            using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
            // Self-signed, and valid from yesterday, so that a machine whose clock is some hours
            // slow doesn't find it not yet valid.
            using var made = new CertificateRequest("CN=Brakka", key, HashAlgorithmName.SHA256)
                .CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddYears(100));
            Files.Replace(path, made.Export(X509ContentType.Pfx), isSecret: true);
        }
        // Read back from the file on the first start as well, so every start uses what was stored.
        return X509CertificateLoader.LoadPkcs12FromFile(path, null);
    }
}
