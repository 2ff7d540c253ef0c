using Brakka.World;
using Halcyra.Economy;

namespace Brakka.Garage;

/// <summary>What the shop sells when it sells a car.</summary>
public class CarProduct : Product, IBrakkaProduct
{
    public BrakkaCar? CarTemplate;

    [Setting] int levelRequirement;

    public virtual int LevelRequirement => levelRequirement;
}
