using System.Numerics;
using Brakka.Garage;
using Halcyra.World;
using Runtime.Drawing;

namespace Brakka.World;

/// <summary>Where the features of the game are on a car. A body says it by places without a mesh, like "AnchorSpoiler".</summary>
public sealed class BrakkaCarModel : CarModel
{
    const string AnchorPrefix = "Anchor", FlamePrefix = "ExhaustFlame", ExhaustPrefix = "Exhaust";

    /// <summary>Where the garage mounts parts. Those that the body names are added.</summary>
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
        foreach (var place in Body.OrNull()?.Parts ?? [])
        {
            if (place.Name.StartsWith(FlamePrefix, StringComparison.Ordinal))
                ExhaustFlames.Add(AddPlace(place, carrier: ExhaustPrefix + place.Name[FlamePrefix.Length..]));
            else if (place.Name.StartsWith(AnchorPrefix, StringComparison.Ordinal) && CategoryOf(place).OrNull() is { } category) AddAnchor(place, category);
        }
        AddWheelAnchors();
        FlagHolderTransform = FlagHolderTransform.OrNull() ?? FindPlace("Flag");
        FirstPersonViewpoint = FirstPersonViewpoint.OrNull() ?? FindPlace("Eyes");
        DriverEjectionTransform = DriverEjectionTransform.OrNull() ?? FindPlace("Driver");
        Driver = Driver.OrNull() ?? Object.Find("Figure");
    }

    Transform? FindPlace(string name) => Body.OrNull()?.Find(name) is { } place ? AddPlace(place, carrier: "") : null;

    static ModificationCategory? CategoryOf(ModelPart place) =>
        GarageManager.Instance.OrNull()?.ModificationCategories.FirstOrDefault(category => category.Name == place.Name[AnchorPrefix.Length..]);

    /// <param name="carrier">The part of the body that it goes with, if there is one.</param>
    Transform AddPlace(ModelPart place, string carrier)
    {
        Matrix4x4.Decompose(place.Place, out var scale, out var rotation, out var position);
        var made = SceneObject.Create(place.Name, Transform).Transform;
        (made.LocalPosition, made.LocalRotation, made.LocalScale) = (position, rotation, scale);
        if (carrier != "" && Object.Find(carrier).OrNull() is { } part) made.SetParent(part.Transform, keepWorld: true);
        return made;
    }

    void AddAnchor(ModelPart place, ModificationCategory category)
    {
        var anchor = AddPlace(place, category.CarriedBy).Object.Add<PartAnchor>();
        anchor.Category = category;
        anchor.OwnParts = [.. category.ReplacedParts.Select(Object.Find).OfType<SceneObject>()];
        PartAnchors.Add(anchor);
    }

    void AddWheelAnchors()
    {
        var categories = (GarageManager.Instance.OrNull()?.ModificationCategories ?? []).OfType<WheelsModificationCategory>().FirstOrDefault().OrNull()?.WheelCategories ?? [];
        foreach (var (wheel, category) in Wheels.Zip(categories))
        {
            if (!wheel.ModelRoot.Exists()) continue;
            var anchor = wheel.ModelRoot.Object.GetOrAdd<WheelPartAnchor>();
            (anchor.Wheel, anchor.Category) = (wheel, category);
            PartAnchors.Add(anchor);
        }
    }
}
