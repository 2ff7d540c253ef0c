using System.Net;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace Cloud;

/// <summary>Answers the games: each request is one message over TLS and says by itself who asks.</summary>
public sealed class CloudService : IAsyncDisposable
{
    const string Title = "BRAKKA";
    const int CodeLength = 14, LongestName = 64;

    readonly Accounts accounts;
    readonly AttemptLimits wrongCodes = new(), newAccounts = new();
    readonly bool isForTests;
    readonly WebApplication app;

    /// <summary>One writes at a time: a file is swapped in within a few milliseconds.</summary>
    readonly Lock writing = new();

    /// <param name="port">0 takes any.</param>
    public CloudService(int port, string folder, bool isForTests = false)
    {
        this.isForTests = isForTests;
        Directory.CreateDirectory(folder);
        accounts = new(folder);
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseKestrelHttpsConfiguration();
        builder.WebHost.ConfigureKestrel(options =>
        {
            options.Limits.MaxRequestBodySize = CloudLink.MostBytes;
            options.Limits.MaxConcurrentConnections = 4000;
            options.ListenAnyIP(port, listener => listener.UseHttps(FindCertificate(Path.Combine(folder, "certificate.pfx"))));
        });
        app = builder.Build();
        app.Run(Serve);
    }

    public int Port => new Uri(app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First()).Port;

    /// <summary>Somebody has asked the program to end.</summary>
    public Task End => app.WaitForShutdownAsync();

    public Task Start() => app.StartAsync();

    public ValueTask DisposeAsync() => app.DisposeAsync();

    async Task Serve(HttpContext context)
    {
        CloudAnswer answer;
        try
        {
            var request = await JsonSerializer.DeserializeAsync(context.Request.Body, CloudJson.Default.CloudRequest, context.RequestAborted);
            answer = Enum.TryParse<CloudCall>(context.Request.Path.Value?.Trim('/'), out var call) && request is not null
                ? Answer(call, request, context.Connection.RemoteIpAddress ?? IPAddress.None) : Malformed("There is no such call.");
        }
        catch (JsonException) { answer = Malformed("This is no request."); }
        context.Response.ContentType = "application/json";
        await JsonSerializer.SerializeAsync(context.Response.Body, answer, CloudJson.Default.CloudAnswer, context.RequestAborted);
    }

    CloudAnswer Answer(CloudCall call, CloudRequest request, IPAddress from)
    {
        if (call is CloudCall.SignIn or CloudCall.LogIn)
            return wrongCodes.IsReached(from) ? TooMany("Too many wrong codes. Try again in an hour.")
                : call == CloudCall.SignIn ? SignIn(request, from) : LogIn(request, from);
        if (accounts.ReadTicket(request.Ticket ?? "") is not { } playerId) return new() { Problem = CloudProblem.WrongCode, Message = "You aren't logged in." };
        var player = accounts.FolderOf(playerId);
        if (!request.Keys.Concat(request.Data.Keys).Concat(request.KeysToRemove).All(PlayerFolder.IsKey)) return Malformed("This is no key.");
        lock (writing)
            switch (call)
            {
                case CloudCall.Read: return player.Read(request.Keys);
                case CloudCall.Write: return player.Write(request);
                default:
                    if (request.Name is not { Length: > 0 and <= LongestName } name) return Malformed("This is no name.");
                    player.SetName(name);
                    return new() { Name = name };
            }
    }

    CloudAnswer SignIn(CloudRequest request, IPAddress from)
    {
        if (request.Code is not { Length: CodeLength } code || !code.All(char.IsAsciiLetterUpper)) return Refuse(from, "There is no such code.");
        string playerId = accounts.IdOf(code);
        var player = accounts.FolderOf(playerId);
        if (!player.Exists)
        {
            if (!request.IsNew) return Refuse(from, "There is no such code.");
            if (newAccounts.IsReached(from)) return TooMany("Too many new accounts. Try again in an hour.");
            newAccounts.Count(from);
            player.Create();
        }
        return new() { PlayerId = playerId, AuthCode = accounts.CreateAuthCode(playerId) };
    }

    CloudAnswer LogIn(CloudRequest request, IPAddress from)
    {
        if (request.Title != Title) return Malformed("This service keeps data of another game.");
        string? playerId = request.AuthCode is { } code ? accounts.UseAuthCode(code)
            : isForTests && request.CustomId is { } customId ? accounts.IdOfTest(customId) : null;
        if (playerId is null) return Refuse(from, "The sign-in has expired.");
        var player = accounts.FolderOf(playerId);
        bool isNew = !player.HasData;
        player.CreateData();
        return new() { PlayerId = playerId, IsNew = isNew, Ticket = accounts.CreateTicket(playerId) };
    }

    CloudAnswer Refuse(IPAddress from, string reason)
    {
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
            using var made = new CertificateRequest("CN=Brakka", key, HashAlgorithmName.SHA256)
                .CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddYears(100));
            Files.Replace(path, made.Export(X509ContentType.Pfx), isSecret: true);
        }
        return X509CertificateLoader.LoadPkcs12FromFile(path, null);
    }
}
