using System.Diagnostics;
using Brakka.Garage;
using Brakka.Storage;
using Halcyra.Commerce;
using Halcyra.Economy;
using Product = Halcyra.Commerce.Product;

namespace Benchmarks;

/// <summary>What is sold for real money: read at the start, put together behind the podium, and idle for the rest of the time.</summary>
static class Offers
{
    public static void Run()
    {
        ResourcesManager.LoadAll<Currency>("Economy"); // Warms up the reading of files.
        var watch = Stopwatch.StartNew();
        ResourcesManager.LoadAll<Product>("Products");
        ResourcesManager.LoadAll<OfferProductTemplate>("Offers");
        ResourcesManager.LoadAll<Desire>("Offers");
        Measure.Print("products and offers read", watch.Elapsed.TotalMilliseconds, "ms", "under 10");

        HalcyraCore.KickStart();
        for (int i = 0; i < 20; i++) FrameLoop.Step(0.02);
        var (profile, garage) = (BrakkaPlayerProfile.Instance!, GarageModule.Instance!);
        profile.SetLevel(50, resetXp: true);
        garage.SelectedCarSlot = garage.AddCarSlot(CarManager.Instance.GetCar("PLANK")!);
        Measure.Milliseconds("look at the network", 2, () => _ = Device.Connection);
        Device.Connection = InternetConnection.Local;
        int made = 0;
        Measure.Milliseconds("offer made from the whole catalogue", 2, () => made += OfferModule.Instance!.TryCreateOffer(skipCooldown: true, out _) ? 1 : 0);
        if (made == 0) throw new InvalidOperationException("No offer was made.");
    }
}
