using System.Numerics;

namespace Halcyra.World;

/// <summary>
/// One that tears loose before it comes off, and then swings about its hinge with the vehicle's moves and the wind: a
/// bonnet, a door, a bumper. Made for the right side of a vehicle; on the left it swings the other way.
/// </summary>
public class HangingPart : StaticVehiclePart
{
    /// <summary>How the wind lifts a part, for each metre per second squared; how fast a swing calms down; what is left of it at its ends.</summary>
    const float Wind = 0.06f, Calming = 1.6f, Bounce = 0.35f;

    /// <summary>The part of its health below which it hangs.</summary>
    public float HangsBelow = 0.5f;

    /// <summary>The place of the hinge in the part's box, where 1 is the right, upper and front side.</summary>
    public Vector3 HingeAt = new(0, 0, -1);
    public Vector3 HingeAxis = Vector3.UnitX;

    /// <summary>Degrees. It is bent, and never closes again completely.</summary>
    public float MinAngle = -60, MaxAngle = -6;

    /// <summary>Its hinge is at the end that is farther from the hit that tore it loose, like with a bumper.</summary>
    public bool TearsAtHit;

    Vector3 home, hinge, middle;
    Quaternion closed;
    Vector3 lastVelocity;
    float angle, speed;

    public bool IsHanging { get; private set; }

    public override void Hit(float damage, Vector3 impactPosition, Vector3 impactVelocity)
    {
        base.Hit(damage, impactPosition, impactVelocity);
        if (!IsHanging && !IsBroken && Health < MaxHealth * HangsBelow) Hang(impactPosition);
    }

    public override void Detach()
    {
        IsHanging = false;
        base.Detach();
    }

    protected override void Tick()
    {
        if (!IsHanging || Clock.Delta <= 0 || !Owner.Exists() || Owner.Rigidbody.OrNull() is not { } body) return;
        var felt = Runtime.Physics.PhysicsWorld.Gravity - (body.Velocity - lastVelocity) / Clock.Delta - Wind * body.Velocity.Length() * body.Velocity;
        lastVelocity = body.Velocity;
        Swing(Owner.Transform.DirectionToLocal(felt));
        var turned = Quaternion.CreateFromAxisAngle(HingeAxis, angle * Maths.ToRadians) * closed;
        (Transform.LocalRotation, Transform.LocalPosition) = (turned, home + Vector3.Transform(hinge, closed) - Vector3.Transform(hinge, turned));
    }

    void Hang(Vector3 torn)
    {
        var box = Get<Runtime.Drawing.MeshRenderer>().OrNull()?.Mesh.OrNull()?.Bounds ?? Box.Around(default, Vector3.One);
        (home, closed, middle) = (Transform.LocalPosition, Transform.LocalRotation, box.Center);
        var at = HingeAt;
        if (TearsAtHit) at.X = Transform.ToLocal(torn).X > 0 ? -1 : 1;
        else if (home.X < -0.1f) (at.X, MinAngle, MaxAngle) = HingeAxis.X == 0 ? (-at.X, -MaxAngle, -MinAngle) : (-at.X, MinAngle, MaxAngle);
        hinge = box.Center + at * box.Size / 2;
        lastVelocity = Owner.OrNull()?.Rigidbody.OrNull()?.Velocity ?? default;
        angle = Math.Clamp(0, MinAngle, MaxAngle);
        IsHanging = true;
    }

    /// <param name="pull">Metres per second squared along the vehicle's axes.</param>
    void Swing(Vector3 pull)
    {
        var arm = Vector3.Transform(middle - hinge, Quaternion.CreateFromAxisAngle(HingeAxis, angle * Maths.ToRadians) * closed);
        float turn = Vector3.Dot(Vector3.Cross(arm, pull), HingeAxis) / MathF.Max(arm.LengthSquared(), 0.02f);
        speed = (speed + turn * Maths.ToDegrees * Clock.Delta) * MathF.Exp(-Calming * Clock.Delta);
        speed = Math.Clamp(speed, -600, 600);
        angle += speed * Clock.Delta;
        if (angle >= MinAngle && angle <= MaxAngle) return;
        angle = Math.Clamp(angle, MinAngle, MaxAngle);
        speed *= -Bounce;
    }
}
