using System.Collections.Concurrent;
using System.Globalization;
using System.Net.Sockets;

namespace Halcyra.Core.RemoteConsole;

/// <summary>
/// Lets tools on this machine read the console, run lines in it and follow the game. It opens only in development
/// builds, or where the command line asks for it with "-console-port" and a port.
/// </summary>
[InitialisedAtStart]
public static class RemoteConsoleManager
{
    const string PortArgument = "-console-port";
    const int MinConsolePort = 12000, MaxConsolePort = 16000;
    const double StartDelay = 0.5, GameStateUpdateInterval = 3;

    static readonly LogCategory lc = new("remote_console", "RC");

    static readonly ConCommand start = new("console_remote_start", Start, "Starts the remote console on the provided port (optional).");
    static readonly ConCommand stop = new("console_remote_stop", StopRemoteConsole, "Stops the remote console.");

    /// <summary>Lines from tools, in the order in which they came.</summary>
    static readonly ConcurrentQueue<string> commands = new();

    static Routine? starting;
    static double lastUpdate;

    public static RcServer? Server { get; private set; }
    public static bool IsServerRunning => Server is not null;

    /// <summary>Called once, when the console is up.</summary>
    internal static void Initialize()
    {
        RcDebug.OnLogMessageReceived += Log;
        if (TryParsePort(App.Argument(PortArgument), out int port)) StartRemoteConsole(port);
    }

    public static void StartRemoteConsole() => StartRemoteConsole(Random.Shared.Next(MinConsolePort, MaxConsolePort));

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
        Server?.Stop();
        Server = null;
        commands.Clear();
    }

    internal static void SendLogMessage(LogMessage message) => Server?.Send(MessageType.Text, new StringMessage { Value = message.Message });

    /// <summary>Once a frame.</summary>
    internal static void Update()
    {
        if (!IsServerRunning) return;
        for (int left = commands.Count; left > 0 && commands.TryDequeue(out string? line); left--) ActionExtensions.SafeInvoke(Console.Submit, line);
        // One of the lines may have stopped it.
        if (Server is { } server && Clock.UnscaledTime - lastUpdate >= GameStateUpdateInterval) UpdateGameState(server);
    }

    static void UpdateGameState(RcServer server)
    {
        lastUpdate = Clock.UnscaledTime;
        ((RcGameState)server.GameState).Update();
        server.SendGameState();
    }

    static IEnumerator<Wait> StartDelayed(int port)
    {
        yield return Wait.RealSeconds(StartDelay);
        var server = new RcServer(port);
        server.OnLogMessageReceived += Log;
        server.RegisterMessageHandler(MessageType.Command, (_, message) => commands.Enqueue(message.ReadMessage<StringMessage>().Value));
        try
        {
            server.Start();
            Server = server;
        }
        catch (SocketException exception) { HcDebug.LogError(lc, $"Can't listen on port {port}: {exception.Message}"); }
    }

    static void Log(string text) => HcDebug.Log(lc, text);

    static void Start(string[] arguments)
    {
        if (arguments.Length > 1) return;
        if (TryParsePort(arguments.FirstOrDefault(), out int port)) StartRemoteConsole(port);
        else StartRemoteConsole();
    }

    static bool TryParsePort(string? text, out int port) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out port) && port is >= 0 and <= ushort.MaxValue;
}
