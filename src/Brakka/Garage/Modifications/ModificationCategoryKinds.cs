using System.Numerics;
using Brakka.World;

namespace Brakka.Garage;

/// <summary>Flames burn while somebody chooses among them.</summary>
public sealed class NitroModificationCategory : ModificationCategory
{
    public override void ApplyDemoModification(BrakkaCar car, CarSlot? carSlot, Modification modification, DemoMode demoMode)
    {
        base.ApplyDemoModification(car, carSlot, modification, demoMode);
        if (car.VehicleVisuals.OrNull() is { } visuals) visuals.SetNitroEffectEnabled(!visuals.UpdateNitro);
    }

    public override void SetDemoModeEnabled(BrakkaCar car, bool enableDemoMode)
    {
        if (car.VehicleVisuals.OrNull() is not { } visuals) return;
        visuals.UpdateNitro = !enableDemoMode;
        if (!enableDemoMode) visuals.SetNitroEffectEnabled(false);
    }
}

/// <summary>One modification for all wheels, each of which has a category of its own.</summary>
public sealed class WheelsModificationCategory : ModificationCategory
{
    /// <summary>In the order of a car's wheels.</summary>
    public ModificationCategory[] WheelCategories = [];

    public override PartAnchor?[] CachePartAnchors(Body body) => [.. WheelCategories.Select(body.GetAnchor)];

    /// <summary>Each wheel goes its own way.</summary>
    public override void EjectAnchor(BrakkaCar car, bool skipAnimation)
    {
        SetDemoModeEnabled(car, true);
        foreach (var category in WheelCategories) category.EjectAnchor(car, skipAnimation);
    }

    /// <summary>Wheels stand straight there, and their springs leave them where they are.</summary>
    public override void SetDemoModeEnabled(BrakkaCar car, bool enableDemoMode)
    {
        if (car.VehicleVisuals.OrNull() is { } visuals) visuals.UpdateWheelPoses = !enableDemoMode;
        if (!enableDemoMode) return;
        foreach (var wheel in car.Wheels)
            if (wheel.ModelRoot.Exists()) wheel.ModelRoot.LocalRotation = Quaternion.Identity;
    }
}
