/*
 * Goes through the garage as a player would and times the opening of a group of parts, the trying
 * on of a hat and the change to another car. Run first prepares the profile, the car slots and the
 * scenes, in that order; BuyParts and LookAtCars then each open their menu. Both does the timing
 * for them and prints the first run apart from the warm ones.
 */
using System.Diagnostics;
using Brakka.Garage;
using Brakka.Menus;
using Halcyra.Menus;
using Halcyra.Storage;
using Halcyra.World;
using Runtime.Drawing;

namespace Benchmarks;

/// <summary>A player tries on parts and looks at cars in the garage, for the first time and once it is warm.</summary>
static class Fitting
{
    public static void Run()
    {
        Audience.IsThere = true;
        HalcyraCore.KickStart();
        GameWindow.OpenBlank();
        PlayerProfileManager.Instance.LoadMainProfile();
        var garage = GarageModule.Instance!;
        foreach (var car in CarManager.Instance.ListedCars) garage.AddCarSlot(car);
        garage.SelectedCarSlot = garage.CarSlots.CarSlots[0];
        Load("Splash");
        Pass(100); // Cars and parts are rehearsed there.
        Load("MainMenu");
        Pass(50);
        BuyParts();
        LookAtCars();
        GameWindow.Close();
        Audience.IsThere = false;
    }

    static void Load(string scene)
    {
        // Loading is waited for by stepping frames, so the method returns only when the scene is
        // there.
        var loading = SceneManager.Instance.LoadScene(SceneManager.Instance.GetSceneInfo(scene)!);
        while (!loading.IsDone) Pass(1);
    }

    static void Pass(int frames)
    {
        for (int i = 0; i < frames; i++) FrameLoop.Step(0.02);
    }

    static void BuyParts()
    {
        var menu = MenuManager.ActivateMenu<CustomizationMenu>()!;
        menu.ShowModificationGroup(GarageManager.Instance.GetModificationGroup("WHEELS"));
        Pass(60);
        var paints = GarageManager.Instance.GetModificationGroup("PAINTS")!;
        // Opening the decals in between, untimed, makes each timed run change the group instead of
        // finding the paints already open.
        Both("A group of 16 parts opened", 3, () => menu.ModificationCarousel.Open(paints), () => menu.ModificationCarousel.Open(GarageManager.Instance.GetModificationGroup("DECALS")!));
        var hats = GarageManager.Instance.GetModificationGroup("HATS")!;
        menu.ModificationCarousel.Open(hats);
        Pass(60);
        int hat = 0;
        // The increment comes first, so the first hat tried is number 1, and the remainder leads
        // back to 0 after the last. The frame that follows is left out of the time.
        Both("A hat tried on", 1, () => menu.SelectModification(hats.Modifications[++hat % hats.Modifications.Count]), () => Pass(1));
        menu.DeselectModification();
        // 300 frames of 0.02 s give whatever still moves 6 s to settle before the frame at rest is
        // measured.
        Pass(300);
        Measure.Milliseconds("A frame of the open garage in which nothing moves", 0.3, () => FrameLoop.Step(0.02), mostGarbage: 0);
        menu.Close();
        Pass(60);
    }

    static void LookAtCars()
    {
        var menu = MenuManager.ActivateMenu<GarageMenu>()!;
        Pass(60);
        int car = 0;
        // Goes round nodes 1 to 7 and then 0, so that each run selects another one than the run
        // before.
        Both("Another car on the stage", 8, () => menu.CarSelector.Carousel.SetSelectedNode(++car % 8), () => Pass(2));
    }

    /// <summary>What happens between two runs isn't counted.</summary>
    static void Both(string name, double goal, Action run, Action between)
    {
        var times = new List<double>();
        for (int i = 0; i < 200; i++)
        {
            long start = Stopwatch.GetTimestamp();
            run();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            between();
        }
        Measure.Print($"{name}, the first time", times[0], "ms", $"{goal}");
        // The first 100 runs count as warming up; of the other 100, sorted, element 50 is the
        // median.
        Measure.Print(name, times.Skip(100).Order().ElementAt(50), "ms", $"{goal}");
    }
}
