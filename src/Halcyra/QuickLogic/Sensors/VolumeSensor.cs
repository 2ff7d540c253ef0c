using Runtime.Physics;

namespace Halcyra.QuickLogic;

/// <summary>Counts what is inside the box beside it: each collider by itself.</summary>
[Needs(typeof(BoxCollider))]
public abstract class VolumeSensor : Device, IVolumeListener
{
    /// <summary>What counts.</summary>
    public LayerMask LayerMask;

    readonly HashSet<Collider> inside = [];

    protected abstract QlFloat Count { get; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Get<BoxCollider>()!.IsTrigger = true;
        if (Get<RigidBody>().OrNull() is { } body) body.IsKinematic = true;
    }

    protected override void OnDeactivated()
    {
        inside.Clear();
        Count.Value = 0;
    }

    public void OnVolumeEnter(Collider other)
    {
        if (LayerMask.Has(other.Object.Layer) && inside.Add(other)) Count.Value = inside.Count;
    }

    /// <summary>Switched on again, it finds what is inside already.</summary>
    public void OnVolumeStay(Collider other) => OnVolumeEnter(other);

    public void OnVolumeExit(Collider other)
    {
        if (inside.Remove(other)) Count.Value = inside.Count;
    }
}

/// <summary>A plate in the floor, a light barrier.</summary>
public sealed class TriggerDevice : VolumeSensor
{
    [QlOutput("Out")] public QlFloat Output = new();

    public TriggerDevice() => LayerMask = new Layer(0);

    protected override QlFloat Count => Output;
}

/// <summary>Counts nothing until it is told which layers.</summary>
public sealed class RigidbodyDetector : VolumeSensor
{
    [QlOutput("ObjectCount")] public QlFloat ObjectCount = new();

    protected override QlFloat Count => ObjectCount;
}
