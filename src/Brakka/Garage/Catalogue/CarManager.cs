/*
 * Builds the catalogue of cars and car stats from two data assets when the manager awakes.
 * LoadCars sorts the cars and hands them one by one to AddCar, which files each under its number,
 * its text ID and its classes, so ListedCars and the class lists keep the sorted order. Developer
 * cars are left out of ListedCars only; lookups and class lists still return them.
 */
using Brakka.World;
using Halcyra.Economy;

namespace Brakka.Garage;

/// <summary>All cars of the game, in the order in which players see them.</summary>
public sealed class CarDatabase : DataAsset
{
    public BrakkaCar[] Cars = [];
}

/// <summary>The catalogue of cars, and what they can be good at.</summary>
public class CarManager : Manager<CarManager>
{
    public CarStatDatabase? CarStatDatabase;
    public CarDatabase? CarDatabase;

    readonly List<CarStat> carStats = [];
    readonly Database<BrakkaCar> carDatabase = new();
    readonly Dictionary<string, BrakkaCar> carsById = [];
    readonly Dictionary<StaticCarClass, List<BrakkaCar>> carsByCarClass = [];
    readonly List<BrakkaCar> listedCars = [];

    public IReadOnlyList<CarStat> CarStats => carStats;
    public IReadOnlyList<BrakkaCar> Cars => carDatabase.Records;

    /// <summary>Without those for developers.</summary>
    public IReadOnlyList<BrakkaCar> ListedCars => listedCars;

    protected override void AwakeManager()
    {
        LoadCarStats();
        LoadCars();
    }

    public BrakkaCar? GetCar(string carId) => carsById.GetValueOrDefault(carId);
    public BrakkaCar? GetCar(int numId) => carDatabase.Get(numId);

    public IReadOnlyList<BrakkaCar> GetCars() => GetCars(HalcyraCore.IsDeveloperModeEnabled);
    public IReadOnlyList<BrakkaCar> GetCars(bool includeUnlisted) => includeUnlisted ? Cars : ListedCars;
    /// <summary>
    /// Null, not an empty list, for a class that no loaded car carries.
    /// </summary>
    public IReadOnlyList<BrakkaCar>? GetCars(StaticCarClass carClass) => carsByCarClass.GetValueOrDefault(carClass);

    public CarStat? GetCarStat(CarStatType type) => carStats.Find(stat => stat.Type == type);

    /// <summary>The cheapest of the lowest level come first.</summary>
    protected virtual void LoadCars()
    {
        if (!CarDatabase.Exists())
        {
            LogWarning("No car database could be found.");
            return;
        }
        carDatabase.HighestId = CarDatabase.Cars.Max(car => car.NumId); // Whoever has no number yet takes nobody's.
        // Cars without a product have null as their key and so come first. A level 2 car at 100
        // and two level 1 cars at 500 and 300 end up as 300, 500, 100.
        foreach (var car in CarDatabase.Cars.OrderBy(car => car.Product.OrNull()?.LevelRequirement).ThenBy(car => car.Product.OrNull()?.GetPrice(CurrencyType.Soft))) AddCar(car);
    }

    void AddCar(BrakkaCar car)
    {
        // Cars with no positive number aren't compared. The check has to precede Add, after which
        // the car would find itself.
        if (car.NumId > 0 && carDatabase.Contains(car)) LogWarning($"Found car {car.Object.Name} with duplicate numID {car.NumId}.");
        carDatabase.Add(car);
        carsById[car.Id] = car;
        foreach (var carClass in car.CarClasses)
        {
            if (!carsByCarClass.TryGetValue(carClass, out var same)) carsByCarClass[carClass] = same = [];
            same.Add(car);
        }
        if (!car.IsDeveloperCar) listedCars.Add(car);
    }

    protected virtual void LoadCarStats()
    {
        if (!CarStatDatabase.Exists())
        {
            LogError("Car stats could not be loaded because the car stat database is null.");
            return;
        }
        foreach (var stat in CarStatDatabase.Stats)
        {
            // A later stat replaces an earlier one of its type and goes to the end: types A, B, A
            // leave B and the second A.
            carStats.RemoveAll(known => known.Type == stat.Type);
            carStats.Add(stat);
        }
    }
}
