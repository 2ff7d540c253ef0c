using System.Collections.Concurrent;
using System.Globalization;
using System.Net.Sockets;
using Halcyra.World;

namespace Halcyra.Core.RemoteConsole;

/// <summary>
/// Lets tools on this machine read the console, run lines in it and follow the game. It opens only in development
/// builds, or where the command line asks for it with "-console-port" and a port.
/// </summary>
[InitialisedAtStart]
static class RemoteConsoleManager
{
    const string PortArgument = "-console-port";
    const int MinConsolePort = 12000, MaxConsolePort = 16000;
    const double StartDelay = 0.5, GameStateUpdateInterval = 3;

    internal static readonly LogCategory Lc = new("remote_console", "RC");

    static readonly ConCommand start = new("console_remote_start", Start, "Starts the remote console on the provided port (optional).");
    static readonly ConCommand stop = new("console_remote_stop", StopRemoteConsole, "Stops the remote console.");

    /// <summary>Lines from tools, in the order in which they came.</summary>
    static readonly ConcurrentQueue<string> commands = new();

    static Server? server;
    static Routine? starting;
    static double lastUpdate;

    /// <summary>The threads of the connections read it: it is replaced, never changed.</summary>
    static volatile GameState gameState = new();

    public static bool IsServerRunning => server is not null;

    /// <summary>Called once, when the console is up.</summary>
    public static void Initialize()
    {
        if (TryParsePort(App.Argument(PortArgument), out int port)) StartRemoteConsole(port);
    }

    public static void StartRemoteConsole(int port)
    {
        if (!HalcyraCore.IsDevelopmentBuild && App.Argument(PortArgument) is null)
            HcDebug.LogWarning($"Can't start remote console: this build needs the argument {PortArgument} for it.");
        else if (IsServerRunning || starting is { IsDone: false })
            HcDebug.LogWarning("Can't start remote console: already running.");
        else starting = HalcyraCore.Instance.StartRoutine(StartDelayed(port));
    }

    public static void StopRemoteConsole()
    {
        starting?.Stop();
        if (!IsServerRunning) return;
        server?.Dispose();
        server = null;
        commands.Clear();
        HcDebug.Log(Lc, "Server stopped.");
    }

    public static void SendLogMessage(LogMessage message) => server?.Send(NetworkMessage.OfText(MessageType.Text, message.Message));

    /// <summary>Once a frame.</summary>
    public static void Update()
    {
        if (!IsServerRunning) return;
        for (int left = commands.Count; left > 0 && commands.TryDequeue(out string? line); left--) ActionExtensions.SafeInvoke(Console.Submit, line);
        if (Clock.UnscaledTime - lastUpdate < GameStateUpdateInterval) return;
        lastUpdate = Clock.UnscaledTime;
        gameState = DescribeGame();
        server?.Send(gameState.ToMessage());
    }

    static IEnumerator<Wait> StartDelayed(int port)
    {
        yield return Wait.RealSeconds(StartDelay);
        try
        {
            server = new(port, Answer);
            HcDebug.Log(Lc, $"Starting server on port {server.Port}.");
        }
        catch (SocketException exception) { HcDebug.LogError(Lc, $"Can't listen on port {port}: {exception.Message}"); }
    }

    /// <summary>On the thread of the connection.</summary>
    static void Answer(ClientState client, NetworkMessage message)
    {
        if (message.Type == MessageType.Command) commands.Enqueue(message.ReadText());
        else if (message.Type == MessageType.Ping) client.AddMessageToPayload(new(MessageType.Ping, default));
        else if (message.Type == MessageType.GameState) client.AddMessageToPayload(gameState.ToMessage());
        else HcDebug.Log(Lc, Verbosity.Detailed, $"Received unknown message of type \"{message.Type}\".");
    }

    static GameState DescribeGame() => new()
    {
        Scene = SceneManager.Instance.OrNull()?.ActiveSceneInfo.OrNull()?.DisplayName ?? "",
        UpTime = TimeSpan.FromSeconds(Clock.RealTime),
    };

    static void Start(string[] arguments)
    {
        if (arguments.Length > 1) return;
        if (!TryParsePort(arguments.FirstOrDefault(), out int port)) port = Random.Shared.Next(MinConsolePort, MaxConsolePort);
        StartRemoteConsole(port);
    }

    static bool TryParsePort(string? text, out int port) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out port) && port is >= 0 and <= ushort.MaxValue;
}
