using System.Numerics;
using System.Runtime.InteropServices;
using Jitter2.Dynamics;

namespace Runtime.Physics;

/// <summary>Two sides in touch, each a body or a collider that stands still, with the points of all their colliders.</summary>
sealed class ContactPair
{
    readonly PhysicsCollision seenByFirst, seenBySecond;
    Vector3 weightedPoints;
    float hardest;

    public ContactPair() => (seenByFirst, seenBySecond) = (new(this, true), new(this, false));

    public Component First { get; private set; } = null!;
    public Component Second { get; private set; } = null!;
    public List<ContactPoint> Points { get; } = new(16);
    public Vector3 RelativeVelocity { get; private set; }
    public float Impulse { get; private set; }

    /// <summary>The last step in which they touched.</summary>
    public int Step { get; private set; }

    /// <summary>Its beginning was reported. One that the solver only foresees has no push yet and isn't.</summary>
    public bool IsTold { get; set; }

    /// <summary>Neither side is gone or switched off.</summary>
    public bool IsThere => First.IsRunning && Second.IsRunning;

    public bool IsAwake => IsMoving(First) || IsMoving(Second);

    public (int, int) Key => KeyOf(First, Second);

    /// <summary>The same for both orders: the solver's own may change when a side gets another collider.</summary>
    public static (int, int) KeyOf(Component one, Component other) => (Math.Min(one.Id, other.Id), Math.Max(one.Id, other.Id));

    /// <summary>Keeps nothing in memory while nobody needs it.</summary>
    public void Forget()
    {
        (First, Second) = (null!, null!);
        Points.Clear();
    }

    public void Begin(Component first, Component second) => (First, Second, IsTold, Step) = (first, second, false, -1);

    public void Add(in ContactData contact, Collider first, Collider second, int step)
    {
        for (int i = 0; i < 4; i++)
        {
            if ((contact.UsageMask & 0x11u << i) == 0) continue; // Neither valid now nor used by this solve.
            if (Step != step) BeginStep(step); // Not before: a contact may have no point left.
            Add(contact, PointOf(contact, i), first, second);
        }
    }

    /// <summary>
    /// The solver stops fast bodies right where they meet, so that they don't pass through each other. Here they get the
    /// speed back with which slower ones would bounce.
    /// </summary>
    public void Bounce()
    {
        var (first, second, normal, middle) = (First as RigidBody, Second as RigidBody, Points[0].Normal, weightedPoints / Impulse);
        float approach = Vector3.Dot(RelativeVelocity, normal);
        if (approach < RigidBody.FastSpeed) return;
        float wanted = approach * MathF.Max(BouncinessOf(First), BouncinessOf(Second));
        float leaving = Vector3.Dot(VelocityAt(first, middle) - VelocityAt(second, middle), normal);
        float inverseMass = InverseMass(first, middle, normal) + InverseMass(second, middle, normal);
        if (leaving >= wanted || inverseMass == 0) return;
        var impulse = (wanted - leaving) / inverseMass * normal;
        first.OrNull()?.Push(impulse, middle);
        second.OrNull()?.Push(-impulse, middle);
    }

    public void Tell(Action<ICollisionListener, PhysicsCollision> callback)
    {
        bool wasThere = IsThere;
        Callbacks.Tell(First.Object, callback, seenByFirst);
        if (IsThere == wasThere) Callbacks.Tell(Second.Object, callback, seenBySecond);
    }

    void BeginStep(int step)
    {
        (Step, Impulse, weightedPoints, hardest) = (step, 0, default, -1);
        Points.Clear();
        RelativeVelocity = VelocityOf(Second) - VelocityOf(First);
    }

    void Add(in ContactData contact, in ContactData.Contact point, Collider first, Collider second)
    {
        var normal = -point.Normal.ToVector(); // A push moves the second side along the solver's normal.
        var onFirst = contact.Body1.Data.Position + point.RelativePosition1;
        var onSecond = contact.Body2.Data.Position + point.RelativePosition2;
        float distance = Vector3.Dot((onFirst - onSecond).ToVector(), normal);
        Points.Add(first.Side == First ? new(onFirst.ToVector(), normal, distance, first, second) : new(onSecond.ToVector(), -normal, distance, second, first));
        Impulse += point.Impulse;
        weightedPoints += point.Impulse * onFirst.ToVector();
        if (point.Impulse <= hardest) return;
        hardest = point.Impulse;
        (Points[0], Points[^1]) = (Points[^1], Points[0]);
    }

    static ref readonly ContactData.Contact PointOf(in ContactData contact, int index) =>
        ref MemoryMarshal.CreateReadOnlySpan(in contact.Contact0, 4)[index];

    static bool IsMoving(Component side) => side is RigidBody { IsAsleep: false };

    static float BouncinessOf(Component side) => side is RigidBody body ? body.Solver!.Restitution : ((Collider)side).Bounciness;
    static Vector3 VelocityAt(RigidBody? side, Vector3 point) => side.OrNull()?.VelocityAt(point) ?? default;
    static float InverseMass(RigidBody? side, Vector3 point, Vector3 axis) => side.OrNull()?.InverseMassAt(point, axis) ?? 0;

    static Vector3 VelocityOf(Component side) => side is RigidBody body ? body.VelocityBefore : default;
}
