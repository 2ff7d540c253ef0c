using Brakka.Garage;
using Halcyra.World;

namespace Brakka.World;

/// <summary>A car of the game: one of the catalogue, with nitro, and tuned by its driver.</summary>
public class BrakkaCar : Car, IDatabaseRecord
{
    [Setting, PermanentId] string id = "";
    [Setting, PermanentId] int numId;
    [Setting] string displayName = "";

    public CarProduct? Product;

    /// <summary>Kept out of the shop and the garage, except for developers.</summary>
    public bool IsDeveloperCar;

    public StaticCarClass[] CarClasses = [];

    /// <summary>Seconds that a full tank burns, and how much harder the engine pulls then.</summary>
    public float MaxNitroTime = 10, NitroTorqueRatio = 1.2f;

    public float AttackDamageMultiplier = 1;

    public new string Id => id;
    public int NumId { get => numId; set => numId = value; }

    /// <summary>What players call it.</summary>
    public new string Name => displayName;

    public Body? Body { get; private set; }
    public CarTuner? Tuner { get; private set; }

    public float NitroTimeLeft { get; private set; }

    public void ResetNitro() => NitroTimeLeft = MaxNitroTime;

    public bool HasCarClass(StaticCarClass carClass) => CarClasses.Contains(carClass);

    protected override void OnCreate()
    {
        base.OnCreate();
        ResetNitro();
    }

    protected override void AddVehicleComponents()
    {
        base.AddVehicleComponents();
        Body = Get<Body>();
        Tuner = Get<CarTuner>();
    }
}
