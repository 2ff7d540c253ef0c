using System.Diagnostics;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using Brakka.Storage;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Storage;
using Runtime.Networking;

namespace PowerCut.Trials;

/// <summary>
/// A profile counts up, and goes to the cloud with each save; the power takes the game and the service. Now and then it takes
/// the disk as well, and the cloud must have what it has confirmed.
/// </summary>
public sealed class CloudCopies : Trial
{
    const string Code = "POWERCUTPLAYER", Saved = "saved ", Sent = "sent ", NewDisk = "new disk";

    int saved, savedBeforeUpload;

    /// <summary>Where everything starts at once, the first answers may come too late.</summary>
    public CloudCopies()
    {
        SocialManager.OnPlayerLoginFailed += _ => TryAgain(() => SocialManager.Platform!.LogIn());
        PlayFabManager.OnLoginFailed += _ => TryAgain(PlayFabManager.Instance.LogIn);
        PlayFabManager.OnSaveSyncFailed += _ => TryAgain(() => PlayFabManager.Instance.SyncProfile());
    }

    static string PortFile => App.DataFolder + "-port.txt";
    static BrakkaPlayerProfile Profile => BrakkaPlayerProfile.Instance!;
    static int Difference => Count - Profile.GetCurrencyAmount(CurrencyType.Hard);
    static int Count => Profile.GetCurrencyAmount(CurrencyType.Soft);

    public override double Seconds => 3;

    public override string[] Arguments
    {
        get
        {
            string address = $"localhost:{File.ReadAllText(PortFile)}", account = Path.Combine(App.ServicesFolder, "account.txt");
            if (!File.Exists(account))
            {
                using var link = new CloudLink(address);
                link.Ask(CloudCall.SignIn, new() { Code = Code, IsNew = true }, CancellationToken.None).Wait();
                File.WriteAllText(account, Code);
            }
            return [.. base.Arguments, "-cloud", address];
        }
    }

    public override string Compare()
    {
        PlayFabManager.OnProfileSafe += OnUploaded;
        PlayFabManager.OnQuestion += _ => throw new InvalidOperationException("It asks which profile counts, though there was one player on one machine.");
        if (Notes.Length == 0) return "a new player";
        Demand(Notes[0] == $"{Difference}", $"The profile isn't whole: {Count} dollars are {Difference} more than the gears.");
        bool isDiskNew = Notes[^1] == NewDisk;
        // What was saved on a disk that is gone is only there if it was sent.
        int least = isDiskNew ? Notes.Max(note => ReadCount(note, Sent)) : Notes.Skip(Array.LastIndexOf(Notes, NewDisk) + 1).Max(note => ReadCount(note, Saved));
        Demand(Count >= least, $"{least} were {(isDiskNew ? "in the cloud" : "saved")}, and {Count} are there.");
        (saved, savedBeforeUpload) = (Count, 0);
        Note("begun");
        return $"{Count} dollars{(isDiskNew ? " on a new disk" : "")}";
    }

    /// <summary>A new player buys a car on the way.</summary>
    public override IEnumerator<Wait> Prepare()
    {
        yield return Wait.For(base.Prepare());
        if (Notes.Length == 0) Note($"{Difference}");
    }

    public override IEnumerator<Wait> Play()
    {
        Profile.AdjustCurrencyAmount(CurrencyType.Soft, 1);
        Profile.AdjustCurrencyAmount(CurrencyType.Hard, 1);
        int count = Count;
        PlayFabManager.ResetUploadLimiter();
        PlayerProfileManager.WhenSaved(isSaved =>
        {
            if (!isSaved) return;
            saved = count;
            Note($"{Saved}{count}");
        });
        yield return Wait.RealSeconds(0.01);
    }

    static void TryAgain(Action action)
    {
        HalcyraCore.Instance.StartRoutine(Soon());

        IEnumerator<Wait> Soon()
        {
            yield return Wait.RealSeconds(0.5);
            action();
        }
    }

    /// <summary>This upload began after the one before had ended, so it has at least what was saved by then.</summary>
    void OnUploaded()
    {
        if (savedBeforeUpload > 0) Note($"{Sent}{savedBeforeUpload}");
        savedBeforeUpload = saved;
    }

    static int ReadCount(string note, string kind) =>
        note.StartsWith(kind, StringComparison.Ordinal) ? int.Parse(note.AsSpan(kind.Length), CultureInfo.InvariantCulture) : 0;

    public override IDisposable StartBeside(DirectoryInfo folder)
    {
        string data = Path.Combine(folder.FullName, "data"), port = data + "-port.txt", notes = data + "-notes.txt";
        if (!File.Exists(port)) File.WriteAllText(port, $"{FindFreePort()}");
        else if (Random.Shared.Next(3) == 0)
        {
            Directory.Delete(data, recursive: true);
            File.AppendAllText(notes, NewDisk + "\n");
        }
        return new Service(File.ReadAllText(port), Path.Combine(folder.FullName, "cloud"));
    }

    static int FindFreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    sealed class Service : IDisposable
    {
        readonly Process process;

        public Service(string port, string data)
        {
            process = Process.Start(new ProcessStartInfo("dotnet", [typeof(Cloud.CloudService).Assembly.Location, "-port", port, "-data", data]) { RedirectStandardOutput = true })!;
            process.StandardOutput.ReadLine(); // It says that it is there.
        }

        public void Dispose()
        {
            process.Kill();
            process.WaitForExit();
        }
    }
}
