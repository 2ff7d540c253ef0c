/*
 * Turns words typed in the console into calls on NetplayManager.Instance. The static fields tie
 * command names to the handlers here, which check their words and pass the request on. A test
 * start takes the longest way: StartTest fills in settings, asks the match service first if a
 * visibility was given, and then its local Start begins a host or a dedicated server. GetStatus
 * only reads, and takes what the server knows before what the client was told.
 */
using System.Globalization;
using System.Text;
using Runtime.Networking;

namespace Halcyra.Sessions;

// What players and developers can do from the console.
public partial class NetplayManager
{
    static readonly ConCommand status = new("status", () => Console.Print(GetStatus()), "Shows the connection status.");
    static readonly ConCommand kick = new("kick", Kick, "<player (numeric) ID>", "Kicks the player with the provided ID.", ConFlags.ServerOnly);
    static readonly ConCommand connect = new("connect", Connect, "Connects to the provided ip:port.", ConFlags.NotConnected);
    static readonly ConCommand disconnect = new("disconnect", Disconnect, "Disconnects from the server.");
    static readonly ConCommand ping = new("ping", ShowPing, "Shows the ping to the server.");
    static readonly ConCommand startHost = new("starthost", words => StartTest(words, isDedicated: false), "Starts a host using the provided port.", ConFlags.NotConnected);
    static readonly ConCommand startServer = new("startserver", words => StartTest(words, isDedicated: true), "Starts a dedicated server using the provided port", ConFlags.NotConnected);
    static readonly ConCommand destroyMatch = new("destroymatch", DestroyMatch, "Destroys the match.", ConFlags.ServerOnly);

    /// <summary>
    /// The setter behind this turns a negative value into 0. The default agrees with the manager's
    /// own: 2 ticks of buffer at 20 ticks a second are 0.1 seconds.
    /// </summary>
    static readonly FloatConVar interpolation =
        new("cl_interp", 0.1f, "The interpolation time.", onChanged: (_, value) => Instance.InterpolationTime = value);

    static void Connect(string[] arguments)
    {
        // Exactly one colon is expected: localhost alone gives one part and an IPv6 address more
        // than two, so both are refused, as is a port above 65535.
        string[] parts = arguments.Length == 0 ? [Instance.DefaultIp, $"{Instance.DefaultPort}"] : arguments[0].Split(':');
        if (parts.Length == 2 && ushort.TryParse(parts[1], out ushort port)) Instance.StartClient(parts[0], port);
        else Console.Print("Invalid IP:port format.");
    }

    static void ShowPing() => Console.Print(NetworkClient.IsActive && Instance.Client.OrNull() is { } client ? $"{client.Ping}" : "Not connected.");

    static void DestroyMatch()
    {
        if (Instance.Server.OrNull() is { } server) server.DestroyMatch();
        else Console.Print("Not the host of a server.");
    }

    static void Kick(string[] arguments)
    {
        if (arguments.Length == 0)
        {
            Console.Print("Invalid syntax. Usage: kick <player (numeric) ID>");
            return;
        }
        if (GameState.Instance.OrNull() is not { } game) return;
        // The word is tried as a player's ID first and as a number second, so an ID made of digits
        // wins over the number. The number has to fit a byte: 300 doesn't parse and ends in the
        // message below.
        var player = game.GetPlayerState(arguments[0]);
        if (!player.Exists() && byte.TryParse(arguments[0], CultureInfo.InvariantCulture, out byte number)) player = game.GetPlayerState(number);
        if (player.Exists()) Instance.KickPlayer(player);
        else Console.Print($"Could not kick player with ID \"{arguments[0]}\" because no player with that ID could be found.");
    }

    /// <summary>Plays the scene that is open: [port] [public | private password].</summary>
    static void StartTest(string[] arguments, bool isDedicated)
    {
        var settings = GenerateTestServerSettings();
        settings.IsDedicated = isDedicated;
        if (arguments.Length > 0)
        {
            if (!ushort.TryParse(arguments[0], out ushort port))
            {
                Console.Print("Invalid port.");
                return;
            }
            settings.Port = port;
        }
        // Words count by position, so a visibility needs a port before it: "starthost 7777 private
        // abc" sets the port, then the password, and asks for a match. With one word or none this
        // is empty and the game starts without a match.
        string visibility = arguments.ElementAtOrDefault(1) ?? "";
        if (visibility == "private")
        {
            if (arguments.Length < 3)
            {
                LogWarning("Please provide a password for the private server.");
                return;
            }
            settings.Password = arguments[2];
        }
        // Start is handed over as the callback for success, so here the game begins only once
        // there is a match.
        if (visibility is "public" or "private") CreateMatch(settings, Start);
        else Start(settings);

        static void Start(ServerSettings settings)
        {
            if (settings.IsDedicated) Instance.StartDedicatedServer(settings, isOpen: true);
            else Instance.StartHost(settings, isOpen: true);
        }
    }

    static string GetStatus()
    {
        var server = Instance.Server;
        if (!server.Exists() && !Instance.Client.Exists() || GameState.Instance.OrNull() is not { } game) return "Not connected.";
        var info = Instance.Client.OrNull()?.ServerInfo;
        var match = server.OrNull()?.MatchInfo ?? Instance.Client.OrNull()?.MatchInfo;
        var text = new StringBuilder()
            .AppendLine($"Name: {server.OrNull()?.Settings.Name ?? info?.Name}")
            .AppendLine($"Network ID: {(match is null ? "none" : match.MatchId)}")
            .AppendLine($"Is using relay: {match is { IsRelay: true }}")
            .AppendLine($"Node ID: {(match is null ? "none" : match.NodeId)}")
            .AppendLine($"Is private: {server.OrNull()?.Settings.IsPrivate ?? info?.IsPrivate}")
            .Append("Connected players:");
        // A client has only the replicated states and numbers them from 0 by their place in the
        // list; the server prints its own numbers, which count from 1. Bots show the connection ID
        // -2.
        if (!server.Exists())
            for (int i = 0; i < game.Players.Count; i++) text.Append($"\n#{i}\t ID: {game.Players[i].Id}, Name: {game.Players[i].Name}");
        else
            foreach (var player in server.ClientInfos.SelectMany(client => client.Players))
                text.Append($"\n#{player.NumId}\t ID: {player.Id}, Name: {player.Name}, Conn ID: {player.ConnectionId}, Node ID: {player.ClientInfo.MatchNodeId}");
        return text.ToString();
    }
}
