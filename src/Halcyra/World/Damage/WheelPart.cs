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
        float radius = WheelData.Collider.Radius;
        WheelData.Collider.Transform.LocalScale = new(ShrunkTo);
        if (WheelData.Model.OrNull() is { } model)
        {
            var (place, scale) = (model.Transform, model.Transform.WorldScale);
            detachedWheelClone = SceneObject.Instantiate(model, place.Position, place.Rotation);
            detachedWheelClone.Transform.LocalScale = scale;
            if (TagManager.Instance.OrNull() is { PropLayer: >= 0 } tags) detachedWheelClone.Layer = tags.PropLayer;
            model.IsActive = false;
            detachedWheelClone.Add<SphereCollider>().Radius = radius;
            Throw(detachedWheelClone, Owner, Mass);
        }
        if (DestroyAfterDetach) DestroyLater();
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
