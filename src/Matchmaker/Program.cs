using System.Net;
using Matchmaker;

// [-port N] [-relayport N] [-address A]: see README.md.
int port = int.Parse(Option("-port") ?? $"{Matches.DefaultPort}");
int relayPort = int.Parse(Option("-relayport") ?? $"{port + 1}");
using var service = new MatchService(port, relayPort, Option("-address") is { } address ? IPAddress.Parse(address) : null);
Log.Info($"Serving matches on UDP port {service.Port}, relaying on {service.RelayPort}.");
Thread.Sleep(Timeout.Infinite);

string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;
