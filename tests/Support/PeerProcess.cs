using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Reflection;

namespace Tests;

/// <summary>The game, or a trial of it, in a process of its own and steered by its console. See the programs SessionPeer and MatchPeer.</summary>
sealed class PeerProcess : IDisposable
{
    /// <summary>Only ends a test that has failed: fifteen games at once may share a slow machine.</summary>
    static readonly TimeSpan patience = TimeSpan.FromMinutes(2);

    readonly Process process;
    readonly List<string> lines = [], errors = [];

    /// <param name="scene">The one that it begins in.</param>
    public PeerProcess(Assembly program, string scene, DirectoryInfo data, params string[] arguments)
    {
        Data = data;
        var start = new ProcessStartInfo("dotnet", [program.Location, .. arguments]) { RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["BRAKKA_DATA"] = data.FullName;
        process = Process.Start(start)!;
        process.OutputDataReceived += (_, line) =>
        {
            lock (lines) lines.Add(line.Data ?? "");
        };
        process.ErrorDataReceived += (_, line) =>
        {
            if (line.Data is null) return; // The process has ended.
            lock (lines) errors.Add(line.Data);
        };
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
        WaitFor($"[Core] Scene changed to \"{scene}\"");
    }

    public static int FindFreePort()
    {
        using var probe = new UdpClient(0);
        return ((IPEndPoint)probe.Client.LocalEndPoint!).Port;
    }

    /// <summary>Where it keeps its player.</summary>
    public DirectoryInfo Data { get; }

    public void Say(string command) => process.StandardInput.WriteLine(command);

    /// <summary>What this peer sees of the players and their pawns.</summary>
    public string Seen => Ask("seen");

    /// <summary>The answer to a command, which begins with its name.</summary>
    public string Ask(string command)
    {
        lock (lines) lines.Clear();
        Say(command);
        return WaitFor(command);
    }

    /// <summary>The next line that begins so. Those before it are forgotten.</summary>
    public string WaitFor(string beginning)
    {
        for (var waited = Stopwatch.StartNew(); waited.Elapsed < patience; Thread.Sleep(10))
        {
            lock (lines)
            {
                AssertHasNoErrors();
                int at = lines.FindIndex(line => line.StartsWith(beginning, StringComparison.Ordinal));
                if (at < 0) continue;
                string found = lines[at];
                lines.RemoveRange(0, at + 1);
                return found;
            }
        }
        lock (lines) throw new TimeoutException($"The peer never said \"{beginning}\", but: {string.Join('\n', lines)}");
    }

    /// <summary>It tells of exceptions as soon as it has them.</summary>
    public void AssertHasNoErrors()
    {
        lock (lines)
            if (errors.Count > 0) throw new InvalidOperationException(string.Join('\n', errors));
    }

    /// <summary>For what takes its time to arrive everywhere.</summary>
    public static void WaitUntil(Func<bool> isSo, Func<string> tellProblem)
    {
        for (var waited = Stopwatch.StartNew(); !isSo(); Thread.Sleep(100))
            if (waited.Elapsed > patience) throw new TimeoutException(tellProblem());
    }

    /// <summary>At once and without a word, as a power cut would.</summary>
    public void Kill() => process.Kill();

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit(); // Or the next one would find it still writing.
        process.Dispose();
    }
}
