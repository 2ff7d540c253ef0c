using System.Numerics;
using Brakka.Garage;
using Halcyra.World;
using Runtime.Drawing;

namespace Brakka.World;

/// <summary>
/// Where the features of the game are on a car. A body says it by places without a mesh, like "AnchorSpoiler"; the car's own
/// file may place an anchor itself, which then counts.
/// </summary>
public sealed class BrakkaCarModel : CarModel
{
    const string AnchorPrefix = "Anchor", FlamePrefix = "ExhaustFlame", ExhaustPrefix = "Exhaust";

    /// <summary>Where the garage mounts parts.</summary>
    public List<PartAnchor> PartAnchors = [];

    /// <summary>The ends of the car's own exhausts, which go with them.</summary>
    public List<Transform> ExhaustFlames = [];

    /// <summary>Where a flag rides along; without one it is the middle of the car.</summary>
    public Transform? FlagHolderTransform;

    /// <summary>Where a driver leaves the car that is shot out of it.</summary>
    public Transform? DriverEjectionTransform;

    /// <summary>The figure at the wheel.</summary>
    public SceneObject? Driver;

    protected override void OnCreate()
    {
        base.OnCreate();
        FlagHolderTransform = FlagHolderTransform.OrNull() ?? FindPlace("Flag");
        FirstPersonViewpoint = FirstPersonViewpoint.OrNull() ?? FindPlace("Eyes");
        DriverEjectionTransform = DriverEjectionTransform.OrNull() ?? FindPlace("Driver");
        Driver = Driver.OrNull() ?? Object.Find("Figure");
        AddExhaustFlames();
        if (!GarageManager.Instance.Exists()) return;
        Object.GetAll(PartAnchors);
        foreach (var category in GarageManager.Instance.ModificationCategories)
            if (!PartAnchors.Exists(anchor => anchor.Category == category) && Body.OrNull()?.Find(AnchorPrefix + category.Name) is { } place) AddAnchor(place, category);
        foreach (var anchor in PartAnchors) Settle(anchor);
        AddWheelAnchors();
    }

    Transform? FindPlace(string name) => Body.OrNull()?.Find(name) is { } place ? AddPlace(place) : null;

    void AddExhaustFlames()
    {
        foreach (var place in Body.OrNull()?.Parts ?? [])
        {
            if (!place.Name.StartsWith(FlamePrefix, StringComparison.Ordinal)) continue;
            var flame = AddPlace(place);
            CarryBy(flame, [ExhaustPrefix + place.Name[FlamePrefix.Length..]]);
            ExhaustFlames.Add(flame);
        }
    }

    Transform AddPlace(ModelPart place)
    {
        Matrix4x4.Decompose(place.Place, out var scale, out var rotation, out var position);
        var made = SceneObject.Create(place.Name, Transform).Transform;
        (made.LocalPosition, made.LocalRotation, made.LocalScale) = (position, rotation, scale);
        return made;
    }

    void AddAnchor(ModelPart place, ModificationCategory category)
    {
        var anchor = AddPlace(place).Object.Add<PartAnchor>();
        anchor.Category = category;
        PartAnchors.Add(anchor);
    }

    /// <summary>Finds what it replaces, and what it sits on.</summary>
    void Settle(PartAnchor anchor)
    {
        if (!anchor.Category.Exists()) return;
        anchor.OwnParts.AddRange(anchor.Category.ReplacedParts.Select(Object.Find).OfType<SceneObject>());
        CarryBy(anchor.Transform, anchor.Category.CarriedBy);
    }

    void CarryBy(Transform carried, string[] carriers)
    {
        if (carriers.Select(Object.Find).FirstOrDefault(part => part.Exists()).OrNull() is { } part) carried.SetParent(part.Transform, keepWorld: true);
    }

    /// <summary>Each wheel's model is a place of its own.</summary>
    void AddWheelAnchors()
    {
        var wheels = GarageManager.Instance.ModificationCategories.OfType<WheelsModificationCategory>().FirstOrDefault();
        foreach (var (wheel, category) in Wheels.Zip(wheels.OrNull()?.WheelCategories ?? []))
        {
            if (!wheel.ModelRoot.Exists()) continue;
            var anchor = wheel.ModelRoot.Object.Add<WheelPartAnchor>();
            (anchor.Wheel, anchor.Category) = (wheel, category);
            PartAnchors.Add(anchor);
        }
    }
}
