using System.Numerics;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>
/// Dents and breaks the parts of a vehicle where it is hit. Every machine does it for itself, by the hits that it sees or
/// is told of: how much health the vehicle has is not decided here.
/// </summary>
public abstract class VehicleDamage : VehicleComponent
{
    /// <summary>Metres around a hit in which parts feel it.</summary>
    const float Reach = 0.9f;

    /// <summary>How often one who saw nothing lets a whole wreck be hit, and how fast, in metres per second.</summary>
    const float MarksOfWreck = 6, SpeedOfMark = 15;

    /// <summary>Of one hit.</summary>
    const int MostDents = 6;

    /// <summary>Points that a part loses for each metre per second, squared.</summary>
    public float PartDamageMultiplier = 0.04f;

    public float PartDestroyDelay = 5;

    /// <summary>Weaker hits leave parts alone.</summary>
    public int MinDamageForSimulation = 1;

    /// <summary>Seconds.</summary>
    public float MinDamageSimulationInterval = 0.2f;

    double lastDamageSimulationTime = double.MinValue;

    public event Action<VehiclePart>? OnPartAdded, OnPartRemoved;
    public event Action<VehiclePart, CollisionDamageEvent>? OnPartDamaged;
    public event Action<VehiclePart, PhysicsCollision>? OnPartCollision;
    public event Action<CollisionDamageEvent>? OnDamageSimulated;

    /// <summary>What breaks now did so before anybody looked: it doesn't fly off.</summary>
    internal bool LostPartsEarlier { get; private set; }

    /// <summary>Those that are still on the vehicle.</summary>
    public List<VehiclePart> VehicleParts { get; } = new(16);

    public override void AwakeComponent()
    {
        Vehicle.OnHit += OnHit;
        Vehicle.OnDeath += OnDeath;
    }

    public override void StartComponent() => ConfigureParts();

    /// <summary>Who joins late finds cars marked by the health they have lost, and wrecks as wrecks, without a bang.</summary>
    protected override void OnStart()
    {
        float lost = Vehicle.MaxHealth > 0 ? 1 - (float)Vehicle.Health / Vehicle.MaxHealth : 0;
        if (lost <= 0 || VehicleParts.Count == 0) return;
        LostPartsEarlier = true;
        for (int i = 0; i < MarksOfWreck * lost; i++) Mark(i * 2.4f);
        LostPartsEarlier = false;
        if (Vehicle.IsAlive) return;
        foreach (var part in VehicleParts.ToArray())
            if (part.CanDetach) part.Remove();
    }

    public void AddPart(VehiclePart? part)
    {
        if (!part.Exists())
        {
            Log.Warning($"Tried to add a null vehicle part to car {Vehicle.Name}.", this);
            return;
        }
        part.Initialize();
        part.SetOwner(Vehicle);
        VehicleParts.Add(part);
        part.OnBroke += OnPartBroke;
        part.OnDestroyed += RemovePart;
        OnPartAdded.InvokeEach(part);
    }

    public void RemovePart(VehiclePart part)
    {
        if (!VehicleParts.Remove(part)) return;
        part.OnBroke -= OnPartBroke;
        part.OnDestroyed -= RemovePart;
        part.SetOwner(null);
        OnPartRemoved.InvokeEach(part);
    }

    /// <summary>All that can come off at once, as when the vehicle explodes.</summary>
    public void BreakParts(bool breakInvulnerableParts)
    {
        foreach (var part in VehicleParts.ToArray())
        {
            if (!part.CanDetach || part.Owner != Vehicle) continue; // Another one has taken it along.
            if (breakInvulnerableParts) part.IsInvulnerable = false;
            part.SetHealth(0);
        }
    }

    /// <summary>Dents and hurts what is near the point of a hit, but not for each jolt of one crash.</summary>
    public void SimulateDamage(CollisionDamageEvent damageEvent, bool ignoreMinDamageThreshold = false)
    {
        if (VehicleParts.Count == 0 || !ignoreMinDamageThreshold && PartDamageOf(damageEvent) < MinDamageForSimulation) return;
        if (Clock.Time - lastDamageSimulationTime < MinDamageSimulationInterval) return;
        lastDamageSimulationTime = Clock.Time;
        AddDamageFromPoint(damageEvent, Reach);
        DentOtherPoints(damageEvent);
        OnDamageSimulated.InvokeEach(damageEvent);
    }

    public void AddDamageFromPoint(CollisionDamageEvent damageEvent, float radius)
    {
        var reached = Box.Around(damageEvent.Point, new(2 * radius));
        for (int i = VehicleParts.Count - 1; i >= 0; i--)
            if (i < VehicleParts.Count && VehicleParts[i].Bounds.Overlaps(reached)) AddDamageToPart(VehicleParts[i], damageEvent);
    }

    public void AddDamageToPart(VehiclePart part, CollisionDamageEvent damageEvent)
    {
        part.Hit(PartDamageOf(damageEvent), damageEvent.Point, damageEvent.Velocity);
        OnPartDamaged.InvokeEach(part, damageEvent);
    }

    protected internal virtual void OnPartCollisionInternal(VehiclePart part, PhysicsCollision collision) => OnPartCollision.InvokeEach(part, collision);

    /// <summary>Those that the model brings along.</summary>
    protected virtual void ConfigureParts()
    {
        foreach (var part in Vehicle.Model.OrNull()?.Parts ?? []) AddPart(part);
    }

    protected virtual void OnPartBroke(VehiclePart part) => RemovePart(part);

    protected virtual void OnHit(CollisionDamageEvent hit) => SimulateDamage(hit);

    protected virtual void OnDeath(DamageEvent damageEvent) => BreakParts(breakInvulnerableParts: true);

    /// <summary>Dents one side.</summary>
    /// <param name="direction">Radians about the vehicle.</param>
    void Mark(float direction)
    {
        var box = Vehicle.Model.OrNull()?.Bounds ?? Box.Around(default, Vector3.One);
        var outwards = new Vector3(MathF.Sin(direction), 0, MathF.Cos(direction));
        var point = Vehicle.Transform.ToWorld(Vector3.Clamp(box.Center + 9 * outwards, box.Min, box.Max) with { Y = box.Center.Y });
        var hit = new CollisionDamageEvent { Point = point, Velocity = Vehicle.Transform.DirectionToWorld(-outwards) * SpeedOfMark };
        AddDamageFromPoint(hit, Reach);
    }

    /// <summary>A wall crumples the whole front, not one corner.</summary>
    void DentOtherPoints(CollisionDamageEvent hit)
    {
        if (hit.ActorCollision.Collision is not { } contact) return;
        Span<Vector3> dented = stackalloc Vector3[MostDents];
        dented[0] = hit.Point;
        int count = 1;
        for (int i = 1; i < contact.PointCount && count < MostDents; i++)
        {
            var point = contact[i].Position;
            if (Vector3.Distance(point, hit.Point) < Reach || Vector3.Distance(point, dented[count - 1]) < Reach / 2) continue;
            foreach (var part in VehicleParts) part.MeshDeformer.OrNull()?.DeformMeshGlobal(point, hit.Velocity, dented[..count]);
            dented[count++] = point;
        }
    }

    /// <summary>Health doesn't follow it: a wall costs parts, not the match.</summary>
    float PartDamageOf(CollisionDamageEvent hit) => PartDamageMultiplier * hit.Velocity.LengthSquared();
}
