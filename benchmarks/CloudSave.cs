/*
 * Measures two costs of services: a batch of tracked events, and the longest frame while a profile
 * uploads. Run mounts a temporary folder and sets the test clients before HalcyraCore.KickStart,
 * then steps frames until the profile is loaded. LongestFrameUntilUploaded saves a changed profile
 * and steps until it has arrived; the median of idle frames is taken off its result.
 */
using System.Diagnostics;
using Halcyra.Commerce;
using Halcyra.Storage;
using Tests.Commerce;

namespace Benchmarks;

/// <summary>What the player could feel of services: events that are counted, and his profile on its way to the cloud and back.</summary>
static class CloudSave
{
    const int Events = 20_000;

    public static void Run()
    {
        Log.Output = null;
        var folder = Directory.CreateTempSubdirectory("brakka-cloud");
        Directory.CreateDirectory(Path.Combine(folder.FullName, "Assets/Managers"));
        File.WriteAllText(Path.Combine(folder.FullName, "Assets/Managers/PlayFabManager.xml"), """<Object> <PlayFabManager Address="localhost" /> </Object>""");
        Assets.Mount(folder.FullName);
        var cloud = new TestCloud { Delay = 0.05 };
        PlayFabManager.Client = cloud;
        SocialPlatform.Client = new TestSignIn { KnowsPlayer = true };
        HalcyraCore.KickStart();
        Pass(() => PlayerProfileManager.IsProfileLoaded);

        Measure.Milliseconds($"{Events} events, counted twice", Events * 0.002, () =>
        {
            for (int i = 0; i < Events; i++) AnalyticsManager.TrackEvent("garage.car.purchased", new("car", "plank"), new EventParameter("price", 2400));
        }, runs: 20, warmUp: 5);
        Files.FinishWriting();

        double idle = Median(Enumerable.Range(0, 500).Select(_ => Frame()));
        // These ten results are dropped. Amounts 0 to 9 are used here and 10 to 40 below, so each
        // save carries a balance that no earlier one had.
        for (int dollars = 0; dollars < 10; dollars++) LongestFrameUntilUploaded(cloud, dollars); // Compiled by then.
        Measure.Print("Longest frame of an upload, beyond an idle one", Median(Enumerable.Range(10, 31).Select(dollars => LongestFrameUntilUploaded(cloud, dollars))) - idle, "ms", "under 1");
        folder.Delete(recursive: true);
    }

    static double LongestFrameUntilUploaded(TestCloud cloud, int dollars)
    {
        uint version = cloud.Version;
        PlayerProfile.Main!.SetCurrencyAmount(default, 10_000 + dollars);
        PlayerProfile.Main.Save();
        PlayFabManager.ResetUploadLimiter();
        double longest = 0;
        // A new version alone doesn't end the wait: the syncer must be idle too, so its last
        // frames are counted and don't run into the next upload.
        while (cloud.Version == version || PlayFabManager.Instance.CloudSaveSyncer.IsSyncing)
        {
            longest = Math.Max(longest, Frame());
            // Sleeping gives the cloud's delay time to pass, and lies outside Frame so that it
            // isn't measured.
            Thread.Sleep(1);
        }
        return longest;
    }

    static double Frame()
    {
        long start = Stopwatch.GetTimestamp();
        FrameLoop.Step(0.02);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    static void Pass(Func<bool> isDone)
    {
        while (!isDone())
        {
            FrameLoop.Step(0.02);
            Thread.Sleep(1);
        }
    }

    /// <summary>
    /// The pattern only gives the sorted list a name and matches whatever ToList returns, so the 0
    /// is never reached. Of 31 times it takes index 15, the middle one; an empty sequence would
    /// throw.
    /// </summary>
    static double Median(IEnumerable<double> times) => times.Order().ToList() is var sorted ? sorted[sorted.Count / 2] : 0;
}
