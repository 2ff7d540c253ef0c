using System.Globalization;
using System.Numerics;
using System.Text;
using Brakka.Garage;
using Brakka.Storage;
using Brakka.World;
using Halcyra.Commerce;
using Halcyra.Economy;

namespace Brakka.Commerce;

/// <summary>Another car: the more there are that the player could have, the more he wants one.</summary>
public sealed class CarDesire : DesireImplementation<CarOfferProduct, CarOfferProductTemplate>
{
    /// <summary>So many cars count as none and as all; without it, all that there are.</summary>
    public bool UseCustomEligibleCarsRange = true;
    public Vector2 CustomEligibleCarsRange = new(0, 4);

    public float EligibleCarsWeightMultiplier = 1;

    /// <summary>Levels that a car may be ahead of the player.</summary>
    public int MaxLevelRequirementDeviation;

    /// <summary>Offers may hold cars of any level.</summary>
    public bool OfferNonEligibleCars = true;

    readonly List<BrakkaCar> eligibleCars = [], purchasableCars = [];
    int blackMarketCars;

    public override string NodeName => "CAR";

    /// <summary>As they were when the weight was worked out.</summary>
    List<BrakkaCar> CarsForOffering => OfferNonEligibleCars ? purchasableCars : eligibleCars;

    protected override float GetWeightInternal()
    {
        eligibleCars.Clear();
        purchasableCars.Clear();
        blackMarketCars = 0;
        if (BrakkaPlayerProfile.Instance is not { } profile) return 0;
        var cars = CarManager.Instance.GetCars(includeUnlisted: false);
        foreach (var car in cars)
        {
            if (car.Product.OrNull() is not { } product) continue;
            int missingLevels = Math.Max(product.LevelRequirement - profile.Level, 0);
            if (CarOfferProduct.IsOwned(car))
            {
                if (missingLevels > 0) blackMarketCars++;
                continue;
            }
            purchasableCars.Add(car);
            if (missingLevels <= MaxLevelRequirementDeviation) eligibleCars.Add(car);
        }
        if (eligibleCars.Count == 0) return 0;
        var range = UseCustomEligibleCarsRange ? CustomEligibleCarsRange : new(0, cars.Count);
        return Maths.InverseLerp(range.X, range.Y, Math.Max(eligibleCars.Count - blackMarketCars, 0)) * EligibleCarsWeightMultiplier;
    }

    protected override bool CanCreateOfferProductsInternal() => CarsForOffering.Count > 0;

    /// <summary>The dearest that the price allows.</summary>
    protected override bool TryFillOfferProduct(CarOfferProduct product, int maxPrice, out int totalSoftValue)
    {
        totalSoftValue = 0;
        BrakkaCar? best = null;
        foreach (var car in CarsForOffering)
        {
            int price = car.Product!.GetPrice(CurrencyType.Soft);
            if (price <= maxPrice && price >= totalSoftValue) (best, totalSoftValue) = (car, price);
        }
        if (best.Exists()) product.Car = best;
        return best.Exists();
    }

    public override void AppendDebug(StringBuilder text)
    {
        base.AppendDebug(text);
        text.Append(CultureInfo.InvariantCulture, $"\t* Total eligible cars: {eligibleCars.Count}\n\t* Total cars for offering: {CarsForOffering.Count}\n")
            .Append($"\t* Total black market owned cars: {blackMarketCars}\n");
    }
}
