using System.Numerics;

namespace Runtime.Physics;

/// <summary>
/// All wheels of a body. Each force is worked out against the velocities that the coming step would end with, so that
/// the hardest springs, dampers and tyres stay calm.
/// </summary>
sealed class WheelSet(RigidBody owner)
{
    const float Step = Clock.PhysicsStep;

    /// <summary>Metres that the ground may shift below a sleeping body.</summary>
    const float LargestShift = 0.01f;

    /// <summary>Metres per second at which wheels disturb a sleeping body that they stand on.</summary>
    const float Disturbing = 0.1f;

    /// <summary>Metres per second that a wheel gives to what lies under it in a step, however heavy the car is.</summary>
    const float HardestKick = 0.5f;

    /// <summary>Metres per second at which a wheel that is pressed in too far lifts its car: on top of another one it climbs, and doesn't fly.</summary>
    const float FastestLift = 2.5f;

    /// <summary>How far the ground looks upwards where tyres still hold well, 50 degrees steep. At 70 it is a wall, and nothing to drive on.</summary>
    const float GroundSlope = 0.64f, WallSlope = 0.34f;

    /// <summary>The same for a car that leans over: 35 degrees, and 60.</summary>
    const float OnTread = 0.82f, OnShoulder = 0.5f;

    readonly List<(RigidBody Body, Vector3 Impulse, Vector3 Point)> pushes = new(12);
    Vector3 position, velocity, spin, gravity;
    int grounded;

    public List<WheelCollider> Wheels { get; } = [];

    /// <summary>Pushes the body for the coming step.</summary>
    public void Drive()
    {
        if (Wheels.Count == 0 || Rests()) return;
        ReadBody();
        grounded = 0;
        foreach (var wheel in Wheels)
        {
            (wheel.Contact, wheel.Compression) = FindGround(wheel);
            if (wheel.Contact.IsGrounded) grounded++;
        }
        if (owner.IsKinematic) return;
        ShareLoad();
        foreach (var wheel in Wheels)
            if (wheel.Contact.IsGrounded) Roll(wheel);
            else SpinFreely(wheel);
        foreach (var (body, impulse, point) in pushes) body.Push(impulse, point, isNoticed: false);
        pushes.Clear();
    }

    /// <summary>A parked car sleeps until somebody drives or pushes it, or takes the ground away.</summary>
    bool Rests()
    {
        if (owner.IsStirred || owner.IsKinematic) return false;
        foreach (var wheel in Wheels)
            if (wheel.MotorTorque != 0 || MathF.Abs(FindGround(wheel).Compression - wheel.Compression) > LargestShift)
            {
                owner.Wake();
                return false;
            }
        return true;
    }

    void ReadBody()
    {
        ref var data = ref owner.Solver!.Data;
        (position, velocity, spin) = (data.Position.ToVector(), data.Velocity.ToVector(), data.AngularVelocity.ToVector());
        gravity = owner.UsesGravity ? PhysicsWorld.Gravity : default;
    }

    (WheelContact Contact, float Compression) FindGround(WheelCollider wheel)
    {
        var (top, up) = (wheel.Transform.ToWorld(wheel.Center), owner.Transform.Up);
        float reach = wheel.Travel + wheel.WorldRadius;
        bool isGrounded = PhysicsWorld.FindGround(new(top, -up), out var hit, reach, PhysicsWorld.Meetings[wheel.Object.Layer], owner)
            && Vector3.Dot(hit.Normal, up) > 0.2f && Upwards(hit.Normal) > WallSlope;
        return isGrounded ? (new(hit.Collider, hit.Point, hit.Normal), reach - hit.Distance) : default;
    }

    /// <summary>How the body's mass lies on its wheels at rest: balanced from front to back, the same on both sides.</summary>
    void ShareLoad()
    {
        float sum = 0, squares = 0;
        foreach (var wheel in Wheels)
        {
            float z = PlaceAlong(wheel);
            (sum, squares) = (sum + z, squares + z * z);
        }
        float spread = Wheels.Count * squares - sum * sum;
        foreach (var wheel in Wheels)
        {
            float share = spread < 0.01f ? 1f / Wheels.Count : (squares - sum * PlaceAlong(wheel)) / spread;
            wheel.Load = owner.Mass * MathF.Max(share, 0.05f);
        }
    }

    float PlaceAlong(WheelCollider wheel) => Vector3.Dot(wheel.Transform.Position - position, owner.Transform.Forward);

    /// <summary>Steep ground gives tyres little hold. Nor have they much on their shoulder, or a car that leans on a wall would stay there like a ladder.</summary>
    float Hold(Vector3 normal) =>
        Math.Clamp((Upwards(normal) - WallSlope) / (GroundSlope - WallSlope), 0, 1)
        * Math.Clamp((Vector3.Dot(normal, owner.Transform.Up) - OnShoulder) / (OnTread - OnShoulder), 0, 1);

    float Upwards(Vector3 normal) => gravity == default ? 1 : -Vector3.Dot(normal, gravity) / gravity.Length();

    static void SpinFreely(WheelCollider wheel)
    {
        float free = Driven(wheel), stop = Step * wheel.BrakeTorque / wheel.Inertia;
        Turn(wheel, Maths.MoveTowards(free, 0, stop));
    }

    void Roll(WheelCollider wheel)
    {
        var contact = wheel.Contact;
        var ground = contact.Collider!.Side as RigidBody;
        var slide = VelocityAt(contact.Point) - (ground.OrNull()?.VelocityAt(contact.Point) ?? default);
        if (ground.Exists() && slide.Length() > Disturbing) ground.Wake();
        // Each wheel moves its share of the body, or together they would overshoot.
        float mass = MathF.Min(wheel.Load, 1 / (grounded * owner.InverseMassAt(contact.Point, contact.Normal)));
        float force = Suspension(wheel, mass, -Vector3.Dot(slide, contact.Normal));
        slide += Step * gravity; // As it will be in this step.
        pushes.Add((owner, Step * force * contact.Normal, contact.Point));
        if (ground.Exists() && ground.IsStirred)
            pushes.Add((ground, -MathF.Min(Step * force, HardestKick * ground.Mass) * contact.Normal, contact.Point));

        var ahead = Vector3.Transform(Vector3.UnitZ, wheel.Transform.Rotation * Quaternion.CreateFromYawPitchRoll(wheel.SteerAngle * Maths.ToRadians, 0, 0));
        var forward = Vector3.Normalize(Maths.ProjectOnPlane(ahead, contact.Normal));
        var sideways = Vector3.Cross(contact.Normal, forward);
        var point = contact.Point + wheel.ForceHeight * contact.Normal;
        var tyre = new Tyre(wheel, Step * force * Hold(contact.Normal), Vector3.Dot(slide, forward), Vector3.Dot(slide, sideways))
        {
            ForwardMass = grounded * owner.InverseMassAt(point, forward),
            SidewaysMass = grounded * owner.InverseMassAt(point, sideways),
        };
        Turn(wheel, tyre.Roll(Driven(wheel), Step * wheel.BrakeTorque / wheel.Inertia));
        pushes.Add((owner, tyre.ForwardImpulse * forward + tyre.SidewaysImpulse * sideways, point));
        wheel.Contact = contact with { Forward = forward, Force = force, ForwardSlip = tyre.ForwardSlip, SidewaysSlip = tyre.SidewaysSlip };
    }

    /// <summary>Rests at the target position whatever the spring. Pressed beyond its full way, it comes back a fifth of that in a step.</summary>
    static float Suspension(WheelCollider wheel, float mass, float closing)
    {
        float pressed = wheel.Compression - wheel.Travel * wheel.TargetPosition;
        float push = (wheel.Spring * (pressed + Step * closing) + wheel.Damper * closing)
            / (1 + (Step * wheel.Damper + Step * Step * wheel.Spring) / mass);
        float room = wheel.Travel - wheel.Compression;
        float stop = mass * (closing - (room > 0 ? room / Step : MathF.Max(room / 5 / Step, -FastestLift))) / Step;
        return MathF.Max(wheel.Load * PhysicsWorld.Gravity.Length() + MathF.Max(push, stop), 0);
    }

    /// <summary>Its speed after the motor and its bearings have acted.</summary>
    static float Driven(WheelCollider wheel) =>
        (wheel.Speed + Step * wheel.MotorTorque / wheel.Inertia) / (1 + Step * wheel.DampingRate / wheel.Inertia);

    static void Turn(WheelCollider wheel, float speed)
    {
        wheel.Speed = speed;
        wheel.Angle = (wheel.Angle + speed * Step) % MathF.Tau;
    }

    Vector3 VelocityAt(Vector3 point) => velocity + Vector3.Cross(spin, point - position);
}
