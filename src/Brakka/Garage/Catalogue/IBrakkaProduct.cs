using Halcyra.Economy;

namespace Brakka.Garage;

/// <summary>A product that players can buy from a level on.</summary>
public interface IBrakkaProduct : IProduct
{
    int LevelRequirement { get; }
}
