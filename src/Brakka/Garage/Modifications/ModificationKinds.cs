/*
 * Puts modifications on a car by kind. Each kind overrides ApplyToCar and calls the base first,
 * which logs it. Parts and wheels go through the anchors of the car's body, where the anchor makes
 * the instance that the damage, paint or wheel code then works with. Paints, pictures and flames
 * go to the car's VehicleVisuals, and do nothing without it. Parts and pictures also override
 * RemoveFromCar to undo their work.
 */
using System.Numerics;
using Brakka.World;
using Halcyra.World;
using Runtime.Drawing;

namespace Brakka.Garage;

/// <summary>A part that is mounted on the car, and can break off again.</summary>
public sealed class PartModification : Modification
{
    public VehiclePart? Part;

    public override void ApplyToCar(BrakkaCar car, bool demoMode)
    {
        base.ApplyToCar(car, demoMode);
        if (FindAnchor(car).OrNull() is not { } anchor)
        {
            Log.Warning($"Can't apply part \"{Id}\" to car \"{car.Id}\" because anchor \"{Category!.Id}\" could not be found.");
            return;
        }
        var previous = anchor.PartInstance;
        // Must come before SetPart: the old part is still at the anchor, so its damage entry and
        // its renderers can be found and taken off the car's lists.
        Release(previous, car);
        anchor.SetPart(Part.OrNull()?.Object, animate: demoMode);
        // Without a template there is nothing to paint or to damage, and the place stays empty.
        if (!anchor.PartInstance.Exists()) return;
        Paint(anchor.PartInstance, car);
        // A part without this component is painted, but the car's damage doesn't know it.
        if (anchor.PartInstance.Get<VehiclePart>().OrNull() is not { } part) return;
        car.VehicleDamage.OrNull()?.AddPart(part);
        // On show in the garage the part must not collide with anything.
        if (demoMode) part.SetCollidersEnabled(false);
    }

    public override void RemoveFromCar(BrakkaCar car, bool demoMode)
    {
        base.RemoveFromCar(car, demoMode);
        if (FindAnchor(car).OrNull() is not { } anchor) return;
        // Same order as when applying: off the lists first, then off the anchor.
        Release(anchor.PartInstance, car);
        anchor.SetPart(null, animate: demoMode);
    }

    PartAnchor? FindAnchor(BrakkaCar car) => car.Body.OrNull()?.GetAnchor(Category!);

    /// <summary>Its painted faces follow the paint of the car from now on.</summary>
    static void Paint(SceneObject part, BrakkaCar car)
    {
        if (!car.Model.Exists()) return;
        var renderers = new List<Renderer>();
        part.GetAll(renderers);
        foreach (var renderer in renderers) renderer.Material = car.Model.Paint;
        // The car's model keeps these renderers in its own list, so Release has to take them out
        // again when the part goes.
        car.Model.MeshRenderers.AddRange(renderers);
    }

    static void Release(SceneObject? part, BrakkaCar car)
    {
        if (!part.Exists()) return;
        if (part.Get<VehiclePart>().OrNull() is { } known) car.VehicleDamage.OrNull()?.RemovePart(known);
        // Removes what Paint added, recognised by its transform: that of the part itself or one
        // below it. Renderers that are already gone are swept out on the way.
        car.Model.OrNull()?.MeshRenderers.RemoveAll(renderer => !renderer.Exists() || renderer.Transform == part.Transform || renderer.Transform.IsBelow(part.Transform));
    }
}

public sealed class WheelModification : Modification
{
    public SceneObject? LeftWheelTemplate, RightWheelTemplate;

    public override void ApplyToCar(BrakkaCar car, bool demoMode)
    {
        base.ApplyToCar(car, demoMode);
        // One bad place doesn't stop the others: it gets a warning, and the remaining wheels are
        // still fitted.
        foreach (var place in Category!.GetPartAnchors(car))
            if ((place as WheelPartAnchor).OrNull() is { } anchor && anchor.Wheel.Exists()) Apply(anchor, anchor.Wheel, demoMode);
            else Log.Warning($"A place for a wheel on car \"{car.Id}\" has none.");
    }

    void Apply(WheelPartAnchor anchor, Wheel wheel, bool demoMode)
    {
        // A wheel that is neither left nor right has no template to choose from, and keeps its
        // model.
        if (wheel.Orientation == WheelOrientation.None) return;
        var template = wheel.Orientation == WheelOrientation.Left ? LeftWheelTemplate : RightWheelTemplate;
        anchor.SetPart(template, animate: demoMode);
        // The wheel only remembers the template here. Its model is the instance that SetPart has
        // just made at the anchor, so a second one isn't needed, and SetPart has to run first.
        wheel.SetModelTemplate(template, createInstance: false);
        wheel.SetModel(anchor.PartInstance, destroyPreviousModel: false);
    }
}

/// <summary>A paint with a picture of its own.</summary>
public sealed class SkinModification : Modification
{
    public Material? Material;

    public override void ApplyToCar(BrakkaCar car, bool demoMode)
    {
        base.ApplyToCar(car, demoMode);
        car.VehicleVisuals.OrNull()?.SetBodyMaterial(Material!, useMaterialTexture: true);
    }
}

/// <summary>A paint below whatever picture the car has. Without a material it is the one that the car came with.</summary>
public sealed class SkinColorModification : Modification
{
    public Material? Material;

    public override void ApplyToCar(BrakkaCar car, bool demoMode)
    {
        base.ApplyToCar(car, demoMode);
        if (GetMaterial(car).OrNull() is { } material)
            car.VehicleVisuals.OrNull()?.SetBodyMaterial(material, useMaterialTexture: false);
    }

    /// <summary>
    /// Its own material comes first. Without one it asks CarManager for the car with the same id
    /// and takes that one's paint; null if there is no such car or it has no model.
    /// </summary>
    Material? GetMaterial(BrakkaCar car) => Material.OrNull() ?? CarManager.Instance.GetCar(car.Id).OrNull()?.Object.Get<CarModel>().OrNull()?.Paint;

    /// <summary>
    /// No car is given here, so there is no paint to fall back on, and a modification without a
    /// material shows white.
    /// </summary>
    protected override Color GetIconColor() => Material.OrNull()?.BaseColor ?? base.GetIconColor();
    public override Color GetIconColor(BrakkaCar car) => GetMaterial(car).OrNull()?.BaseColor ?? IconColor;
}

/// <summary>A picture on the paint.</summary>
public sealed class SkinTextureModification : Modification
{
    public Texture? Skin;
    public Vector2 Tiling = Vector2.One;

    public override void ApplyToCar(BrakkaCar car, bool demoMode)
    {
        base.ApplyToCar(car, demoMode);
        car.VehicleVisuals.OrNull()?.SetBodySkin(Skin, Tiling);
    }

    /// <summary>The bare paint is the car's own look.</summary>
    public override void RemoveFromCar(BrakkaCar car, bool demoMode)
    {
        base.RemoveFromCar(car, demoMode);
        car.VehicleVisuals.OrNull()?.SetBodySkin(null);
    }
}

/// <summary>The flames out of the exhausts.</summary>
public sealed class NitroModification : Modification
{
    public ParticleEffect? NitroEffectTemplate;

    public override void ApplyToCar(BrakkaCar car, bool demoMode)
    {
        base.ApplyToCar(car, demoMode);
        car.VehicleVisuals.OrNull()?.SetNitroEffect(NitroEffectTemplate);
    }
}
