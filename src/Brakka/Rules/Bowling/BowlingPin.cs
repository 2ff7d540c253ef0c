using System.Numerics;
using Runtime.Physics;

namespace Brakka.Rules;

/// <summary>Stands until it has tipped over. Then it has fallen, however it comes to rest, until it is put up again.</summary>
public sealed class BowlingPin : BowlingObject
{
    /// <summary>Degrees from upright.</summary>
    public float FallOverAngle = 60;

    public event Action<BowlingPin>? OnFellOver, OnRepositioned;

    public RigidBody Rigidbody { get; private set; } = null!;

    /// <summary>Where it stands.</summary>
    public Transform? SpawnPoint { get; set; }

    /// <summary>What happens to it now doesn't count.</summary>
    public bool IsStateFrozen { get; set; }

    public bool HasFallenOver { get; internal set; }

    /// <summary>Stands again, where it belongs.</summary>
    public void Reposition()
    {
        Object.IsActive = true;
        if (SpawnPoint.Exists())
        {
            Transform.SetPose(SpawnPoint.Position, SpawnPoint.Rotation);
            Rigidbody.Velocity = Rigidbody.AngularVelocity = default;
        }
        IsStateFrozen = HasFallenOver = false;
        OnRepositioned.InvokeEach(this);
    }

    protected override void OnCreate() => Rigidbody = Get<RigidBody>()!;

    protected override void Tick()
    {
        if (HasFallenOver || IsStateFrozen || Maths.Angle(Transform.Up, Vector3.UnitY) <= FallOverAngle) return;
        HasFallenOver = true;
        OnFellOver.InvokeEach(this);
    }
}
