using System.Numerics;
using Jitter2;

namespace Runtime.Physics;

/// <summary>Everything solid in the scenes: moves it in steps and answers where things are.</summary>
public static partial class PhysicsWorld
{
    static readonly List<Joint> torn = [];
    static readonly ContactList contacts = new();
    static readonly VolumeList volumes = new();
    static World? solver;
    static int settledTree = -1;
    static bool isSettled;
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
        CcdIterations = 2, // How often it looks ahead of fast bodies in a step, which costs the most of all.
        BroadPhaseFilter = new MeetingFilter(),
        NarrowPhaseFilter = new SeamFilter(contacts),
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
        foreach (var body in bodies)
            if (!body.IsAsleep) body.ShowTruth();
    }

    /// <summary>For the rest of the frame they stand between the last two steps.</summary>
    internal static void Blend(float fraction)
    {
        if (!IsBlending) return;
        Settle();
        foreach (var body in bodies) body.Blend(fraction);
    }

    /// <summary>Something may have moved or changed since the solver was last brought in line. Most questions come when nothing has.</summary>
    internal static void NoteChange() => isSettled = false;

    /// <summary>Brings the solver in line with what the game has moved, added, resized or switched off.</summary>
    internal static void Settle()
    {
        bool isNewTree = settledTree != SceneObject.TreeVersion;
        if (isSettled && !isNewTree) return;
        isSettled = true; // What changes on the way counts for the next time.
        settledTree = SceneObject.TreeVersion;
        foreach (var body in bodies) body.Settle();
        foreach (var collider in colliders) collider.Settle(isNewTree);
        foreach (var body in bodies) body.SettleMass();
        foreach (var joint in joints) joint.Settle();
    }

    static void BreakJoints()
    {
        foreach (var joint in joints)
            if (joint.IsOverloaded()) torn.Add(joint);
        foreach (var joint in torn) joint.Break();
        torn.Clear();
    }
}
