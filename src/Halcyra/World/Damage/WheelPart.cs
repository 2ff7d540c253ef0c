/*
 * Takes a wheel off without destroying the part's own object. Break marks the wheel broken, and
 * the base class then picks Detach, or just Remove for damage from earlier. Detach throws a copy
 * of the model and leaves the rest to Remove, which hides the model and shrinks the collider.
 */
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>Lets a wheel come off: a copy of its model rolls away, and the car scrapes on without it.</summary>
public class WheelPart : StaticVehiclePart
{
    const float ShrunkTo = 0.01f;

    SceneObject? detachedWheelClone;

    public Wheel WheelData { get; set; } = null!;

    /// <summary>The car rolls on it, part or not.</summary>
    public override void SetCollidersEnabled(bool areEnabled) { }

    public override void Break()
    {
        WheelData.IsBroken = true;
        base.Break();
    }

    public override void Detach()
    {
        // The copy has to be taken first, while the model still shows and the collider has its
        // full size.
        if (WheelData.Model.OrNull() is { } model) detachedWheelClone = RollAway(model.Transform);
        Remove();
        if (DestroyAfterDetach) DestroyLater();
    }

    SceneObject RollAway(Transform model)
    {
        var scale = model.WorldScale;
        var wheel = SceneObject.Instantiate(model.Object, model.Position, model.Rotation);
        wheel.Transform.LocalScale = scale;
        if (TagManager.Instance.OrNull() is { PropLayer: >= 0 } tags) wheel.Layer = tags.PropLayer;
        // Divided because the wheel's scale multiplies it again: 0.4 at a scale of 0.5 becomes
        // 0.8, which is 0.4 in the world.
        wheel.Add<SphereCollider>().Radius = WheelData.Collider.Radius / scale.Y;
        Throw(wheel, Owner, Mass);
        return wheel;
    }

    public override void Remove()
    {
        WheelData.IsBroken = true;
        WheelData.Collider.Transform.LocalScale = new(ShrunkTo);
        if (WheelData.Model.Exists()) WheelData.Model.IsActive = false;
    }

    public override void DestroyLater() => detachedWheelClone.OrNull()?.Destroy(DestroyDelay);

    protected override void OnCreate()
    {
        CanDeform = false;
        base.OnCreate();
        AttachRigidbodyOnDetach = false;
    }
}
