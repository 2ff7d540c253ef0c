using System.Numerics;
using Runtime.Drawing;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>A beam that goes over mirrors until something stops it, and tells of that: a light barrier.</summary>
public class Laser : Component
{
    /// <summary>The next ray begins so far before the mirror: none hits the one that it leaves.</summary>
    const float Gap = 0.001f;

    /// <summary>What the beam hits at all, and which of that throws it back.</summary>
    public LayerMask CollisionMask = LayerMask.All, ReflectionMask;

    public bool RestrictMaxReflections = true;
    public int MaxReflections = 10;

    /// <summary>Of the whole way, in metres.</summary>
    public float MaxBeamLength = 20;

    public bool LimitUpdateRate = true;

    /// <summary>Times a second.</summary>
    public int UpdateRateLimit = 10;

    readonly List<Vector3> points = [];
    float sinceUpdate;

    /// <summary>Tells what stops the beam, and that nothing does any more.</summary>
    public event Action<RayHit>? OnInterruptionStartedEvent;
    public event Action? OnInterruptionEndedEvent;

    public LineRenderer? LineRenderer { get; private set; }
    public bool IsInterrupted { get; private set; }
    public RayHit InterruptionHit { get; private set; }
    public SceneObject? InterruptingSceneObject { get; private set; }

    /// <summary>The beam ends in the air, or at one mirror too many.</summary>
    public bool IsAtMaxLength { get; private set; }
    public bool HasReachedMaxReflections { get; private set; }

    public Vector3 LineStartPosition => points[0];
    public Vector3 LineEndPosition => points[^1];

    /// <summary>The straight parts of the beam.</summary>
    public int CurrentHitCount => points.Count - 1;

    protected override void OnCreate() => LineRenderer = Get<LineRenderer>();
    protected override void OnStart() => UpdateBeam();

    protected override void Tick()
    {
        sinceUpdate += Clock.Delta;
        if (LimitUpdateRate && sinceUpdate < 1f / UpdateRateLimit) return;
        sinceUpdate = 0;
        UpdateBeam();
    }

    public void UpdateBeam()
    {
        (IsAtMaxLength, HasReachedMaxReflections) = (false, false);
        points.Clear();
        points.Add(Transform.Position);
        Trace(Transform.Position, Transform.Forward);
        Draw();
    }

    /// <summary>Each ray reaches as far as a whole beam: what stops it may lie beyond the end that one sees.</summary>
    void Trace(Vector3 origin, Vector3 direction)
    {
        float length = 0;
        while (true)
        {
            bool isHit = PhysicsWorld.RayCast(origin, direction, out var hit, MaxBeamLength, CollisionMask);
            var end = isHit ? hit.Point : origin + direction * MaxBeamLength;
            float way = Vector3.Distance(points[^1], end), left = MaxBeamLength - length;
            IsAtMaxLength = way > left;
            points.Add(IsAtMaxLength ? points[^1] + direction * left : end);
            length += way + Gap; // So that it ends between two mirrors that touch.
            if (!isHit)
            {
                EndInterruption();
                return;
            }
            HasReachedMaxReflections = RestrictMaxReflections && CurrentHitCount > MaxReflections;
            if (HasReachedMaxReflections || !ReflectionMask.Has(hit.Object.Layer))
            {
                Interrupt(hit);
                return;
            }
            if (IsAtMaxLength) return;
            direction = Vector3.Reflect(direction, hit.Normal);
            origin = hit.Point + hit.Normal * Gap;
        }
    }

    void Draw()
    {
        if (!LineRenderer.Exists()) return;
        if (LineRenderer.PointCount != points.Count) LineRenderer.PointCount = points.Count;
        for (int i = 0; i < points.Count; i++) LineRenderer[i] = points[i];
    }

    void Interrupt(RayHit hit)
    {
        InterruptionHit = hit;
        var stopping = hit.Collider.Object;
        if (IsInterrupted && InterruptingSceneObject == stopping) return;
        if (IsInterrupted) OnInterruptionEnded();
        (IsInterrupted, InterruptingSceneObject) = (true, stopping);
        OnInterruptionStarted();
    }

    void EndInterruption()
    {
        InterruptingSceneObject = null;
        if (!IsInterrupted) return;
        IsInterrupted = false;
        OnInterruptionEnded();
    }

    protected virtual void OnInterruptionStarted() => OnInterruptionStartedEvent.InvokeEach(InterruptionHit);
    protected virtual void OnInterruptionEnded() => OnInterruptionEndedEvent.InvokeEach();
}
