namespace Halcyra.World;

/// <summary>A gearbox whose gears are data.</summary>
public abstract class DynamicGearbox<TGear> : Gearbox where TGear : Gear
{
    public TGear? ReverseGear;

    /// <summary>Those forwards, the first one first.</summary>
    public TGear[] Gears = [];

    /// <summary>The one that is in.</summary>
    public TGear? Gear { get; set; }

    public TGear? GetGear(int index) => index == -1 ? ReverseGear : index >= 0 && index < Gears.Length ? Gears[index] : null;

    public override void SetGear(int index)
    {
        base.SetGear(index);
        Gear = GetGear(GearIndex);
    }

    public override void ApplyDefaults()
    {
        CreateDefaultGears();
        SetGear(GearIndex);
    }

    protected override int GetTotalGears() => Gears.Length;

    protected abstract void CreateDefaultGears();
}

public class Gear
{
    public string Name = "Gear";
}
