using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using SolverBody = Jitter2.Dynamics.RigidBody;

namespace Runtime.Physics;

/// <summary>Everything solid in the scenes: moves it in steps and answers where things are.</summary>
public static partial class PhysicsWorld
{
    static readonly List<RigidBody> bodies = [];
    static readonly List<Collider> colliders = [];
    static readonly List<Joint> joints = [], torn = [];
    static readonly Dictionary<ulong, Collider> byShape = [];
    static readonly ContactList contacts = new();
    static readonly VolumeList volumes = new();
    static World? solver;
    static int settledTree = -1;
    static bool? isBlending;

    /// <summary>Metres per second squared.</summary>
    public static Vector3 Gravity
    {
        get => Solver.Gravity.ToVector();
        set
        {
            Solver.Gravity = value.ToSolver();
            foreach (var body in bodies) body.Wake();
        }
    }

    /// <summary>Which layers touch each other: all of them at first.</summary>
    public static LayerTable Meetings { get; } = new();

    /// <summary>Whether bodies are shown between steps at all: for pictures only, unless set.</summary>
    public static bool IsBlending { get => isBlending ?? !App.IsHeadless; set => isBlending = value; }

    internal static World Solver => solver ??= new()
    {
        SolveMode = SolveMode.Deterministic, // The same on every run, for all peers and replays.
        BroadPhaseFilter = new MeetingFilter(),
    };

    /// <summary>One step: the wheels push, the solver moves, and everybody hears what has happened.</summary>
    internal static void Step()
    {
        Settle();
        foreach (var body in bodies) body.Wheels.Drive();
        foreach (var body in bodies) body.BeforeStep();
        Solver.Step(Clock.PhysicsStep, multiThread: false);
        foreach (var joint in joints) joint.Close();
        foreach (var body in bodies) body.AfterStep();
        contacts.Update(Solver.RawData.ActiveContacts);
        volumes.Update();
        volumes.Tell();
        contacts.Tell();
        BreakJoints();
    }

    /// <summary>While a step's ticks run, objects stand where their bodies are.</summary>
    internal static void ShowTruth()
    {
        Settle();
        foreach (var body in bodies) body.ShowTruth();
    }

    /// <summary>For the rest of the frame they stand between the last two steps.</summary>
    internal static void Blend(float fraction)
    {
        if (!IsBlending) return;
        Settle();
        foreach (var body in bodies) body.Blend(fraction);
    }

    /// <summary>Brings the solver in line with what the game has moved, added, resized or switched off.</summary>
    internal static void Settle()
    {
        bool isNewTree = settledTree != SceneObject.TreeVersion;
        settledTree = SceneObject.TreeVersion;
        foreach (var body in bodies) body.Settle();
        foreach (var collider in colliders) collider.Settle(isNewTree);
        foreach (var body in bodies) body.SettleMass();
        foreach (var joint in joints) joint.Settle();
    }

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
        var made = Solver.CreateRigidBody();
        made.Tag = body;
        made.BeginCollide += SetFriction;
        return made;
    }

    internal static void Remove(RigidBody body)
    {
        bodies.Remove(body);
        foreach (var collider in body.Colliders) collider.LoseHost();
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

    internal static void Add(Joint joint) => joints.Add(joint);
    internal static void Remove(Joint joint) => joints.Remove(joint);

    internal static void NoteTrigger(Collider collider)
    {
        if (collider.IsTrigger) volumes.Add(collider);
        else volumes.Remove(collider);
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

    static void BreakJoints()
    {
        foreach (var joint in joints)
            if (joint.IsOverloaded()) torn.Add(joint);
        foreach (var joint in torn) joint.Break();
        torn.Clear();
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
