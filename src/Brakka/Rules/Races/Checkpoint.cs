using Brakka.World;
using Runtime.Physics;

namespace Brakka.Rules;

/// <summary>A gate across the track: its object stands on the ground and looks along the track, its box is as wide.</summary>
[Needs(typeof(BoxCollider))]
public sealed class Checkpoint : Component, IVolumeListener
{
    public event Action<BrakkaCar, Checkpoint>? OnCarEntered;

    protected override void OnCreate() => Get<BoxCollider>()!.IsTrigger = true;

    void IVolumeListener.OnVolumeEnter(Collider other)
    {
        if (other.HitObject.Get<BrakkaCar>().OrNull() is { } car) OnCarEntered.InvokeEach(car, this);
    }

    void IVolumeListener.OnVolumeExit(Collider other) { }
}
