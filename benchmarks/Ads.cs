using System.Diagnostics;
using Brakka.Commerce;
using Brakka.Menus;
using Halcyra.Commerce;
using Halcyra.Menus;
using Runtime.Drawing;

namespace Benchmarks;

/// <summary>What ads cost: the question whether there is one, the moment when one opens, and the posters of an arena.</summary>
static class Ads
{
    public static void Run()
    {
        GameWindow.OpenBlank();
        HalcyraCore.KickStart();
        var manager = AdManager.Instance;
        foreach (var provider in manager.AdProviders) provider.InitializeSdk();
        var placement = BrakkaAdManager.Instance.DefaultAdPlacements.MatchReward!;
        for (int tries = 0; !placement.CanShow() && tries < 500; tries++)
        {
            Thread.Sleep(10);
            FrameLoop.Step(0.02);
        }
        Measure.Milliseconds("can an ad be shown", 0.005, () => placement.CanShow(), runs: 10_000, warmUp: 10_000, mostGarbage: 0);
        MeasureOpening();
        GameWindow.Close();
    }

    /// <summary>The longest frame while an ad comes over the game: its first one, and one later. The network has read its picture before.</summary>
    static void MeasureOpening()
    {
        MenuManager.ActivateMenu<ChangeNameMenu>(); // By the first ad the player has seen menus, with icons.
        for (int frame = 0; frame < 60; frame++) FrameLoop.Step(0.02);
        MenuManager.GetMenuTemplate<HouseAdMenu>(); // Read on the way into the arena.
        var posters = ResourcesManager.LoadAll<Poster>("Ads/Posters");
        foreach (var (which, poster) in new[] { ("first", posters[0]), ("next", posters[1]) })
        {
            _ = (poster.Sign.OrNull() ?? poster.Photo)!.Texture!.Pixels;
            double longest = 0;
            for (int frame = 0; frame < 60; frame++)
            {
                long start = Stopwatch.GetTimestamp();
                if (frame == 0) MenuManager.Instance.GetMainWindow(persistent: true)!.ActivateMenu<HouseAdMenu>()!.Poster.Poster = poster;
                FrameLoop.Step(0.02);
                longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            Measure.Print($"longest frame while the {which} ad opens", longest, "ms", "under 8");
            MenuManager.TopMenu!.Close();
            for (int frame = 0; frame < 60; frame++) FrameLoop.Step(0.02);
        }
    }
}
