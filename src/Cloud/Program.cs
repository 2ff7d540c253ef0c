/*
 * Runs the service from the command line until it is asked to end; the exit code is 0 then, and 1
 * if an argument or the disk fails.
 */
using Cloud;

// See README.md.
int port = CloudLink.DefaultPort;
string folder = "cloud-data";
bool isForTests = false;
// Each round takes what it understood off the front: "-port 5000 -testing" loses two words, then
// one. Of repeated options, the last wins.
for (string[] rest = args; rest.Length > 0;)
    switch (rest)
    {
        case ["-port", var text, ..] when ushort.TryParse(text, out ushort wanted): (port, rest) = (wanted, rest[2..]); break;
        case ["-data", { Length: > 0 } path, ..]: (folder, rest) = (path, rest[2..]); break;
        case ["-testing", ..]: (isForTests, rest) = (true, rest[1..]); break;
        default: return Refuse($"\"{string.Join(' ', rest)}\" can't be understood. The arguments are -port N, -data FOLDER and -testing.");
    }
folder = Path.GetFullPath(folder);
try
{
    await using var service = new CloudService(port, folder, isForTests);
    await service.Start();
    Log.Info($"Keeping players' data in {folder}, on TCP port {service.Port}.");
    await service.End;
    return 0;
}
catch (Exception exception) when (DiskTrouble.IsCauseOf(exception)) { return Refuse(exception.Message); }

static int Refuse(string reason)
{
    Log.Error(reason);
    return 1;
}
