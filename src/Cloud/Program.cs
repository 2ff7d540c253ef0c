using Cloud;

// [-port N] [-data FOLDER] [-testing]: see README.md.
int port = int.Parse(Option("-port") ?? $"{CloudLink.DefaultPort}");
string folder = Path.GetFullPath(Option("-data") ?? "cloud-data");
await using var service = new CloudService(port, folder, isForTests: args.Contains("-testing"));
await service.Start();
Log.Info($"Keeping players' data in {folder}, on TCP port {service.Port}.");
await service.End;

string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;
