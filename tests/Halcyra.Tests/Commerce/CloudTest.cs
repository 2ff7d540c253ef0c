using Halcyra.Commerce;
using Halcyra.Storage;

namespace Tests.Commerce;

/// <summary>A player who is signed in, on one machine or several.</summary>
public abstract class CloudTest : CoreTest
{
    static readonly string services = App.ServicesFolder;
    readonly Dictionary<string, string> machines = [];
    string machine = "first";

    private protected TestCloud Cloud { get; } = new();
    private protected TestSignIn SignIn { get; } = new() { KnowsPlayer = true };

    protected static string ProfilePath => PlayerProfileManager.GetProfileFilePath(0);
    protected static PlayerProfile Profile => PlayerProfile.Main!;
    protected static int Dollars { get => Profile.GetCurrencyAmount(default); set => Profile.SetCurrencyAmount(default, value); }

    protected CloudTest()
    {
        if (Directory.Exists(services)) Directory.Delete(services, recursive: true);
        Prepare();
    }

    void Prepare()
    {
        Mount(("Assets/Managers/PlayFabManager.xml", """<Object> <PlayFabManager Address="localhost" TitleId="TEST" /> </Object>"""));
        PlayFabManager.Client = Cloud;
        SocialPlatform.Client = SignIn;
        SignIn.IsAuthenticated = false;
    }

    /// <summary>Starts the game, and waits until there is a profile.</summary>
    protected void Start()
    {
        HalcyraCore.KickStart();
        Until(() => PlayerProfileManager.IsProfileLoaded);
    }

    /// <summary>Ends the game in order, or like a crash, and gets the next run ready, maybe on another machine.</summary>
    protected void End(string? next = null, bool crash = false)
    {
        if (!crash) App.ShutDown();
        Files.FinishWriting();
        if (next is not null && next != machine)
        {
            machines[machine] = NewFolder().FullName;
            Move(App.DataFolder, machines[machine]);
            if (machines.TryGetValue(next, out string? kept)) Move(kept, App.DataFolder);
            machine = next;
        }
        BeginAnotherRun();
        Prepare();
    }

    protected void Restart(string? machine = null)
    {
        End(machine);
        Start();
    }

    static void Move(string from, string to)
    {
        foreach (string file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            string target = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Move(file, target, overwrite: true);
        }
    }

    /// <summary>Files are packed on other threads, which need real time.</summary>
    protected static void Until(Func<bool> isSo)
    {
        for (int i = 0; !isSo(); i++)
        {
            Assert.True(i < 3000, "It never happened.");
            FrameLoop.Step(0.02);
            Thread.Sleep(1);
        }
    }

    /// <summary>Saves what has changed, and waits until the cloud has it.</summary>
    protected void SaveAndUpload()
    {
        var before = Cloud.Records.GetValueOrDefault("profile");
        PlayFabManager.ResetUploadLimiter();
        PlayerProfileManager.IsSavePending = true;
        Until(() => Cloud.Records.GetValueOrDefault("profile") != before && !PlayFabManager.Instance.CloudSaveSyncer.IsSyncing);
    }
}
