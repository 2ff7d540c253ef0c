using System.Numerics;
using Halcyra.Controls;
using Halcyra.World;
using Runtime.Drawing;
using Runtime.Physics;

namespace Brakka.World;

/// <summary>
/// A driver who has left his car: he flies, can be steered a little and nudged, and tells when he has come to rest. Only the
/// peer that threw him knows him. His object stays where he left; his torso tells where he is.
/// </summary>
public sealed class DriverRagdoll : Pawn
{
    /// <summary>Seconds in which he passes through everything, also through the car that he leaves.</summary>
    const float CollisionIgnoreDuration = 0.25f;

    /// <summary>Seconds, and metres per second squared, below which he lies still.</summary>
    const float LyingStillMinDuration = 0.25f, LyingStillSpeed = 0.1f;

    const float Pressed = 0.1f;

    public RigidBody[] Limbs = [];

    /// <summary>The limb that steering and nudges push.</summary>
    public RigidBody Torso = null!;

    /// <summary>Of the steering to the sides and up, against each other.</summary>
    public float HorizontalMovementScale = 1, VerticalMovementScale = 0.5f;
    public float MovementForceMagnitude = 500;
    public ForceMode MovementForceMode = ForceMode.Acceleration;

    public float NudgeForceMagnitude = 1750;
    public ForceMode NudgeForceMode = ForceMode.Acceleration;
    public int MaxNudges = 1;

    /// <summary>Seconds between two.</summary>
    public float NudgeInterval = 1;

    /// <summary>Of gravity, until he first hits something.</summary>
    public float GravityMultiplier = 0.75f;

    /// <summary>Radians per second at which his arms and legs set out.</summary>
    public float FlailSpeed = 9;

    /// <summary>Of each limb.</summary>
    public float Drag;

    readonly List<Collider> colliders = [];
    double enabledTime, lastNudgeTime, lastMovingTime;
    int nudges;
    bool areCollidersEnabled, isGravityEnabled, hasToldLyingStill;

    /// <summary>He has taken his foot off the pedal, and his thumb off the nitro: what was held down at the wheel steers nobody.</summary>
    bool hasLeftPedal, hasLeftNitro;

    /// <summary>Again each time he has moved in between.</summary>
    public event Action? OnLyingStill;
    public event Action? OnNudged;

    /// <summary>He has hit something for the first time.</summary>
    public event Action? OnLanded;

    DriverRagdollInputSetup? Setup => InputSetup as DriverRagdollInputSetup;
    bool IsFlyingFree => Clock.Time - enabledTime > CollisionIgnoreDuration;

    /// <summary>With all limbs, which he flails.</summary>
    public void Launch(Vector3 velocity)
    {
        foreach (var limb in Limbs) (limb.Velocity, limb.AngularVelocity) = (velocity, limb == Torso ? default : Chance.Direction() * FlailSpeed);
    }

    /// <summary>Puts on what the figure at the car's wheel wears. What isn't noted there has the colour of the car.</summary>
    public void Dress(BrakkaCar car)
    {
        var worn = car.Model.OrNull()?.Body.OrNull()?.Find("Figure");
        var paint = car.Model.OrNull()?.Paint.OrNull()?.BaseColor ?? Color.White;
        var (overalls, helmet) = (new Material { BaseColor = worn?.GetColor("overalls") ?? paint }, new Material { BaseColor = worn?.GetColor("helmet") ?? paint });
        var renderers = new List<Renderer>();
        Object.GetAll(renderers);
        foreach (var renderer in renderers) renderer.Material = renderer.Name == "Head" ? helmet : overalls;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Object.GetAll(colliders);
        foreach (var collider in colliders) collider.IsEnabled = false;
        foreach (var limb in Limbs)
        {
            (limb.UsesGravity, limb.Drag) = (false, Drag);
            limb.Object.GetOrAdd<DriverRagdollLimb>().OnCollision += OnLimbCollision;
        }
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        enabledTime = lastMovingTime = Clock.Time;
    }

    protected override void PhysicsTick()
    {
        base.PhysicsTick();
        if (!areCollidersEnabled && IsFlyingFree) EnableColliders();
        if (!isGravityEnabled)
            foreach (var limb in Limbs) limb.Velocity += PhysicsWorld.Gravity * (GravityMultiplier * Clock.Delta);
        UpdateStillness();
    }

    protected override void UpdateControl(ControllerInput input)
    {
        if (Setup.OrNull() is not { } setup) return;
        Steer(GetInput(setup.SteerHorizontal!), GetNewInput(setup.SteerVertical!, ref hasLeftPedal));
        if (GetNewInput(setup.Nudge!, ref hasLeftNitro) > Pressed) Nudge();
    }

    float GetNewInput(Halcyra.Controls.Action action, ref bool hasLetGo)
    {
        float input = GetInput(action);
        hasLetGo |= MathF.Abs(input) < Pressed;
        return hasLetGo ? input : 0;
    }

    void EnableColliders()
    {
        areCollidersEnabled = true;
        foreach (var collider in colliders) collider.IsEnabled = true;
    }

    /// <summary>As the player sees it.</summary>
    void Steer(float horizontal, float vertical)
    {
        var right = (CameraManager.Instance.OrNull()?.ActiveCamera.OrNull()?.Transform.OrNull() ?? Transform).Right;
        var push = right * (Math.Clamp(horizontal, -1, 1) * HorizontalMovementScale) + Vector3.UnitY * (Math.Clamp(vertical, -1, 1) * VerticalMovementScale);
        if (push.LengthSquared() > 1e-6f) Torso.AddForce(Vector3.Normalize(push) * (MovementForceMagnitude * Clock.Delta), MovementForceMode);
    }

    void Nudge()
    {
        if (nudges >= MaxNudges || Clock.Time - lastNudgeTime < NudgeInterval) return;
        nudges++;
        lastNudgeTime = Clock.Time;
        Torso.AddForce(Vector3.UnitY * NudgeForceMagnitude, NudgeForceMode);
        OnNudged.InvokeEach();
    }

    void UpdateStillness()
    {
        if (Torso.Velocity.LengthSquared() > LyingStillSpeed) (lastMovingTime, hasToldLyingStill) = (Clock.Time, false);
        else if (!hasToldLyingStill && Clock.Time - lastMovingTime >= LyingStillMinDuration)
        {
            hasToldLyingStill = true;
            OnLyingStill.InvokeEach();
        }
    }

    void OnLimbCollision(PhysicsCollision collision)
    {
        if (isGravityEnabled || !IsFlyingFree || collision.OtherBody.Exists() && Limbs.Contains(collision.OtherBody)) return;
        isGravityEnabled = true;
        foreach (var limb in Limbs) limb.UsesGravity = true;
        OnLanded.InvokeEach();
    }
}
