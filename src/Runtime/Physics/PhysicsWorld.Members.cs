using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using SolverBody = Jitter2.Dynamics.RigidBody;

namespace Runtime.Physics;

/// <summary>What there is in the world, and how the solver calls it.</summary>
public static partial class PhysicsWorld
{
    static readonly List<RigidBody> bodies = [];
    static readonly List<Collider> colliders = [];
    static readonly List<Joint> joints = [];
    static readonly Dictionary<ulong, Collider> byShape = [];

    /// <summary>The nearest running body at or above a place in the tree.</summary>
    internal static RigidBody? BodyOf(Transform? place)
    {
        for (; place.Exists(); place = place.Parent)
            if (place.Object.Get<RigidBody>().OrNull() is { IsRunning: true } body) return body;
        return null;
    }

    internal static Collider ColliderOf(IDynamicTreeProxy shape) => byShape[((RigidBodyShape)shape).ShapeId];

    /// <summary>False for a shape that has just gone.</summary>
    internal static bool TryFind(ulong shape, [NotNullWhen(true)] out Collider? collider) => byShape.TryGetValue(shape, out collider);

    internal static SolverBody Add(RigidBody body)
    {
        bodies.Add(body);
        NoteChange();
        var made = Solver.CreateRigidBody();
        made.Tag = body;
        made.BeginCollide += SetFriction;
        return made;
    }

    internal static void Remove(RigidBody body)
    {
        bodies.Remove(body);
        foreach (var collider in body.Colliders) collider.LoseHost();
        foreach (var joint in joints) joint.Lose(body.Solver!);
        Solver.Remove(body.Solver!);
        settledTree = -1;
    }

    internal static void Add(Collider collider)
    {
        colliders.Add(collider);
        if (collider.IsTrigger) volumes.Add(collider);
        settledTree = -1;
    }

    internal static void Remove(Collider collider)
    {
        colliders.Remove(collider);
        volumes.Remove(collider);
    }

    internal static void Add(Joint joint)
    {
        joints.Add(joint);
        NoteChange();
    }

    internal static void Remove(Joint joint) => joints.Remove(joint);

    internal static void NoteTrigger(Collider collider)
    {
        if (collider.IsTrigger) volumes.Add(collider);
        else volumes.Remove(collider);
        NoteChange();
    }

    /// <summary>What a collider without a body hangs on.</summary>
    internal static SolverBody AddFixed(Vector3 position, Quaternion rotation)
    {
        var made = Solver.CreateRigidBody();
        made.MotionType = MotionType.Static;
        (made.Position, made.Orientation) = (position.ToSolver(), rotation.ToSolver());
        made.SetActivationState(false);
        return made;
    }

    internal static void MoveFixed(SolverBody body, Vector3 position, Quaternion rotation)
    {
        if (body.Position == position.ToSolver() && body.Orientation == rotation.ToSolver()) return;
        WakeAround(body);
        (body.Position, body.Orientation) = (position.ToSolver(), rotation.ToSolver());
        WakeAround(body);
    }

    internal static void RemoveFixed(SolverBody body)
    {
        WakeAround(body);
        Solver.Remove(body);
    }

    internal static void AddShapes(SolverBody body, RigidBodyShape[] shapes, Collider collider)
    {
        foreach (var shape in shapes) byShape[shape.ShapeId] = collider;
        body.AddShapes(shapes, MassInertiaUpdateMode.Preserve);
    }

    internal static void ForgetShapes(RigidBodyShape[] shapes)
    {
        foreach (var shape in shapes) byShape.Remove(shape.ShapeId);
    }

    /// <summary>What rests on something must notice when that goes.</summary>
    static void WakeAround(SolverBody body)
    {
        foreach (var contact in body.Contacts)
        {
            contact.Body1.SetActivationState(true);
            contact.Body2.SetActivationState(true);
        }
    }

    static void SetFriction(Arbiter contact)
    {
        ref var data = ref contact.Handle.Data;
        if (byShape.TryGetValue(data.Key.Key1, out var one) && byShape.TryGetValue(data.Key.Key2, out var other))
            data.Friction = MathF.Sqrt(one.Friction * other.Friction);
    }
}
