using System.Collections.Concurrent;
using Runtime.Networking;

namespace Halcyra.Commerce;

/// <summary>
/// The way to the service behind the cloud and the sign-in. Without an address there is none, and nothing is ever opened.
/// Answers wait for the main thread.
/// </summary>
[InitialisedAtStart]
public static class CloudRoad
{
    /// <summary>Seconds after which nobody waits for an answer any more.</summary>
    public const double Patience = 5;

    static readonly StringConVar answer = new("cloud_answer", "ok", "How the cloud answers: ok, refuse or hang.");
    static readonly FloatConVar delay = new("cloud_delay", 0, "Seconds by which each answer of the cloud comes later.");

    static readonly ConcurrentQueue<Action> answers = new();
    static CloudLink? link;

    /// <summary>HOST or HOST:PORT; empty if there is no service.</summary>
    public static string Address { get; internal set; } = "";

    /// <summary>A service on this machine needs no network.</summary>
    public static bool IsReachable => Address != "" && (IsOnThisMachine || Device.Connection != InternetConnection.None);

    static bool IsOnThisMachine => new UriBuilder($"https://{Address}").Uri.IsLoopback;

    internal static void Ask(CloudCall call, CloudRequest request, Action<CloudAnswer> succeeded, Action<CloudError> failed)
    {
        var road = link ??= new(Address);
        Task.Run(async () =>
        {
            var result = await Ask(road, call, request);
            answers.Enqueue(() =>
            {
                if (result.Problem == CloudProblem.None) succeeded(result);
                else failed(new((int)result.Problem, result.Message));
            });
        });
    }

    internal static void Update()
    {
        while (answers.TryDequeue(out var tell)) tell.SafeInvoke();
    }

    static async Task<CloudAnswer> Ask(CloudLink road, CloudCall call, CloudRequest request)
    {
        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(Patience));
        try
        {
            if (answer.Value == "hang") await Task.Delay(Timeout.Infinite, limit.Token);
            if (delay.Value > 0) await Task.Delay(TimeSpan.FromSeconds(delay.Value), limit.Token);
            if (answer.Value == "refuse") return Unreachable("The connection was refused.");
            return await road.Ask(call, request, limit.Token);
        }
        catch (OperationCanceledException) { return Unreachable("There was no answer."); }
        catch (Exception exception) { return Unreachable(exception.Message); }
    }

    static CloudAnswer Unreachable(string message) => new() { Problem = CloudProblem.Unreachable, Message = message };
}
