using Halcyra.Storage;

namespace Tests;

/// <summary>Starts the framework, which loads the player's profile, as often as a test wants to.</summary>
public abstract class StorageTest : CoreTest
{
    protected static string ProfilePath => PlayerProfileManager.GetProfileFilePath(0);
    protected static PlayerProfile Profile => PlayerProfile.Main!;

    protected static void Start()
    {
        HalcyraCore.KickStart();
        Pass(0.02);
        FinishSaves();
    }

    /// <summary>Ends the program as the player does, or as a crash does, and starts it again.</summary>
    protected void Restart(bool crash = false)
    {
        if (!crash) App.ShutDown();
        Files.FinishWriting();
        BeginAnotherRun();
        Prepare();
        Start();
    }

    /// <summary>What a run of the test has to have before the framework starts.</summary>
    protected virtual void Prepare() { }

    /// <summary>Lets what was asked for come to the disk, and everybody hear of it.</summary>
    protected static void FinishSaves()
    {
        for (int i = 0; i < 3; i++)
        {
            FrameLoop.Step(0);
            Files.FinishWriting();
        }
    }
}
