using System.Globalization;
using System.Net;
using Matchmaker;

// [-port N] [-relayport N] [-address A]: see README.md.
try
{
    var options = new Dictionary<string, string>();
    for (int i = 0; i < args.Length; i += 2)
    {
        if (args[i] is not ("-port" or "-relayport" or "-address")) throw new FormatException($"There is no argument {args[i]}.");
        options[args[i]] = args.ElementAtOrDefault(i + 1) ?? throw new FormatException($"{args[i]} needs a value.");
    }
    ushort port = options.TryGetValue("-port", out string? wanted) ? Port(wanted) : (ushort)Matches.DefaultPort;
    ushort relayPort = options.TryGetValue("-relayport", out string? wantedToo) ? Port(wantedToo) : (ushort)(port + 1);
    using var service = new MatchService(port, relayPort, options.TryGetValue("-address", out string? address) ? Address(address) : null);
    Log.Info($"Serving matches on UDP port {service.Port}, relaying on {service.RelayPort}.");
    Thread.Sleep(Timeout.Infinite);
    return 0;
}
catch (Exception problem) when (problem is FormatException or IOException)
{
    Log.Error(problem.Message);
    return 1;
}

static ushort Port(string text) => ushort.TryParse(text, CultureInfo.InvariantCulture, out ushort port) ? port : throw new FormatException($"{text} is no port.");
static IPAddress Address(string text) => IPAddress.TryParse(text, out var address) ? address : throw new FormatException($"{text} is no IP address.");
