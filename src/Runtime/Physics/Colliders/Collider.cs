using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using SolverBody = Jitter2.Dynamics.RigidBody;

namespace Runtime.Physics;

/// <summary>
/// The solid outline of an object, or a volume that notices what is inside. It belongs to the nearest
/// <see cref="RigidBody"/> on its object or above, and stands still without one.
/// </summary>
public abstract class Collider : Component
{
    [Setting] bool isTrigger;
    [Setting] float friction = 0.6f, bounciness;

    RigidBodyShape[] shapes = [];
    SolverBody? host;
    RigidBody? body;
    Matrix4x4 fit;
    int version;
    bool needsFit;

    /// <summary>A volume that lets everything pass and tells the <see cref="IVolumeListener"/>s of its object.</summary>
    public bool IsTrigger
    {
        get => isTrigger;
        set
        {
            if (isTrigger == value) return;
            isTrigger = value;
            if (IsRunning) PhysicsWorld.NoteTrigger(this);
        }
    }

    /// <summary>How rough it is: 0 is ice. Two colliders meet in the middle.</summary>
    public float Friction { get => friction; set => friction = value; }

    /// <summary>The part of its speed that a bouncing thing keeps. The liveliest collider of a body counts for all of them.</summary>
    public float Bounciness
    {
        get => bounciness;
        set
        {
            bounciness = value;
            if (host is not null) UpdateBounciness(host);
        }
    }

    /// <summary>The body that it belongs to; none for what stands still.</summary>
    public RigidBody? Body
    {
        get
        {
            if (IsRunning) PhysicsWorld.Settle();
            return body.OrNull();
        }
    }

    /// <summary>The object that a hit on it means: that of its body, or its own.</summary>
    public SceneObject HitObject => (Body.OrNull() ?? (Component)this).Object;

    internal ReadOnlySpan<RigidBodyShape> Shapes => shapes;
    internal SolverBody? Host => host;

    /// <summary>The layers that it touched in the last step; none for a trigger.</summary>
    internal LayerMask Meets { get; private set; }

    /// <summary>The side of a contact that it stands for.</summary>
    internal Component Side => body.Exists() ? body : this;

    /// <summary>The shapes in the space that a matrix leads to.</summary>
    private protected abstract IEnumerable<RigidBodyShape> MakeShapes(Matrix4x4 matrix);

    protected internal override void OnActivated() => PhysicsWorld.Add(this);

    protected internal override void OnDeactivated()
    {
        PhysicsWorld.Remove(this);
        Leave();
    }

    /// <summary>Follows changes of the tree, of its place on the body and of its size.</summary>
    internal void Settle(bool isNewTree)
    {
        if (isNewTree) FindBody();
        SettleMeetings();
        if (!needsFit && Transform.Version == version) return;
        version = Transform.Version;
        var place = body.Exists() ? body.Transform : Transform;
        if (!body.Exists()) PhysicsWorld.MoveFixed(host!, place.Position, place.Rotation);
        var relative = MatrixOn(place);
        if (body.Exists()) relative.Translation -= body.CenterOffset;
        if (!needsFit && IsNear(relative, fit)) return;
        (fit, needsFit) = (relative, false);
        Reshape();
    }

    /// <summary>Its outline has other measures now.</summary>
    internal void NoteChange()
    {
        needsFit = true;
        PhysicsWorld.NoteChange();
    }

    /// <summary>The solver's body is gone, and the shapes with it.</summary>
    internal void LoseHost()
    {
        PhysicsWorld.ForgetShapes(shapes);
        (host, shapes) = (null, []);
    }

    /// <summary>The box around it, along the axes of its body and from its centre of mass.</summary>
    internal Box BoundsInBody()
    {
        var box = Box.Empty;
        foreach (var shape in shapes)
        {
            shape.CalculateBoundingBox(JQuaternion.Identity, JVector.Zero, out var bounds);
            box = box.With(new Box(bounds.Min.ToVector(), bounds.Max.ToVector()));
        }
        return box;
    }

    /// <summary>The solver asks only once whether two shapes meet. So it gets new ones when the answer may change.</summary>
    void SettleMeetings()
    {
        var meets = isTrigger ? LayerMask.None : PhysicsWorld.Meetings[Object.Layer];
        if (meets == Meets) return;
        (Meets, needsFit) = (meets, true);
    }

    void FindBody()
    {
        var nearest = PhysicsWorld.BodyOf(Transform);
        if (host is not null && nearest == body) return;
        Leave();
        (body, needsFit) = (nearest, true);
        host = nearest.OrNull()?.Solver ?? PhysicsWorld.AddFixed(Transform.Position, Transform.Rotation);
        nearest.OrNull()?.Add(this);
    }

    void Leave()
    {
        if (host is null) return;
        if (body.Exists())
        {
            body.Remove(this);
            host.RemoveShapes(shapes, MassInertiaUpdateMode.Preserve);
        }
        else PhysicsWorld.RemoveFixed(host);
        LoseHost();
    }

    void Reshape()
    {
        host!.RemoveShapes(shapes, MassInertiaUpdateMode.Preserve);
        PhysicsWorld.ForgetShapes(shapes);
        shapes = TryMakeShapes();
        PhysicsWorld.AddShapes(host, shapes, this);
        UpdateBounciness(host);
        body.OrNull()?.Wake();
    }

    RigidBodyShape[] TryMakeShapes()
    {
        if (MathF.Abs(fit.GetDeterminant()) < 1e-12f) return []; // Scaled to nothing.
        try { return [.. MakeShapes(fit)]; }
        catch (Exception exception) when (exception is ArgumentException or InvalidOperationException)
        {
            Log.Error($"{Name}: its {GetType().Name} has no body: {exception.Message}", this);
            return [];
        }
    }

    void UpdateBounciness(SolverBody solver)
    {
        float liveliest = bounciness;
        if (body.Exists())
            foreach (var other in body.Colliders) liveliest = MathF.Max(liveliest, other.bounciness);
        solver.Restitution = liveliest;
    }

    /// <summary>
    /// From its own space to that of the place it hangs on, in metres. The way doesn't lead through the world, where
    /// rounding grows with the distance from the origin.
    /// </summary>
    Matrix4x4 MatrixOn(Transform place)
    {
        var matrix = Matrix4x4.Identity;
        for (var at = Transform; at != place; at = at.Parent!) matrix *= at.LocalMatrix;
        if (!place.Parent.Exists()) return matrix * Matrix4x4.CreateScale(place.LocalScale); // The same for all copies of a car, wherever they stand.
        var stretch = place.Matrix * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(place.Rotation));
        stretch.Translation = default;
        return matrix * stretch;
    }

    /// <summary>Rounding aside.</summary>
    static bool IsNear(in Matrix4x4 a, in Matrix4x4 b)
    {
        var difference = a - b;
        return difference.Translation.LengthSquared() < 1e-6f
            && MathF.Abs(difference.M11) + MathF.Abs(difference.M12) + MathF.Abs(difference.M13)
            + MathF.Abs(difference.M21) + MathF.Abs(difference.M22) + MathF.Abs(difference.M23)
            + MathF.Abs(difference.M31) + MathF.Abs(difference.M32) + MathF.Abs(difference.M33) < 1e-3f;
    }
}
