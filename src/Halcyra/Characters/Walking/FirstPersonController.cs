using System.Numerics;
using Halcyra.Controls;
using Halcyra.Devices;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Physics;

namespace Halcyra.Characters;

/// <summary>
/// Walks, jumps and looks around as the player of its <see cref="Character"/> wants. What is in the way it pushes along. Others
/// meet a solid body: plates feel it, and what rolls at it pushes it.
/// </summary>
[Needs(typeof(CharacterController))]
[Needs(typeof(RigidBody))]
[Needs(typeof(CapsuleCollider))]
public class FirstPersonController : Component, IFirstPersonViewable, IMoveListener, ICollisionListener
{
    /// <summary>Where its eyes are. Their pitch is its own; the rest turns with the whole.</summary>
    public Transform? Head;

    /// <summary>Metres per second squared, and per second.</summary>
    public float Acceleration = 50, MaxSpeed = 7, MaxSpeedInAir = 1;
    public float SprintSpeedMultiplier = 1.5f;

    public float JumpUpSpeed = 10, JumpForwardSpeedMultiplier = 1.2f, MaxJumpForwardSpeed = 20;

    /// <summary>The part of its speed that it loses in a second; on the ground both count.</summary>
    public float AirDrag = 0.2f, GroundDrag = 7;

    public bool LimitLookAngles = true;

    /// <summary>Degrees down and up.</summary>
    public Vector2 LookAngleClamps = new(90, -90);

    /// <summary>Kilograms, for what rolls at it.</summary>
    public float Mass = 80;

    /// <summary>Newtons with which it leans against what is in its way.</summary>
    public float PushForce = 450;

    /// <summary>Who wants nothing stands still below this speed.</summary>
    public float VelocityDeadzone = 0.3f;
    public float GravityMultiplier = 2.5f;

    /// <summary>The mouse looks around, as long as no menu needs it.</summary>
    public bool LockCursor = true;

    readonly CharacterCollisionHandler collisionHandler = new();
    LookHandler lookHandler = null!;
    bool isCursorLocked;

    public CharacterController CharacterController { get; private set; } = null!;
    public Character Character { get; private set; } = null!;
    public CharacterInputSetup? InputSetup => Character.CharacterInputSetup;

    public Vector3 Velocity { get; set; }

    /// <summary>To the right and forward.</summary>
    public Vector3 MoveInput { get; private set; }
    public bool SprintInput { get; private set; }
    public bool JumpInput { get; private set; }

    public Vector3 LocalHeadRotationEuler { get; private set; }
    public LookHandler LookHandler => lookHandler;

    public bool IsGrounded => CharacterController.IsGrounded;
    public Vector3 Gravity => GravityMultiplier * GetRawGravity();

    /// <summary>Somebody else's, whose own machine says where he looks.</summary>
    bool IsRemote => Character.Player.OrNull() is { IsLocallyControlled: false };

    public virtual ViewInfo GetEyesPose()
    {
        var eyes = Head.OrNull() ?? Transform;
        return new(eyes.Position, eyes.Rotation, 90, lookHandler.Ahead);
    }

    /// <summary>Speeds up along a direction, up to a limit, and never slows down.</summary>
    public static Vector3 AddForceInDirection(Vector3 velocity, Vector3 direction, float magnitude, float maxMagnitude)
    {
        if (direction.LengthSquared() > 1) direction = Vector3.Normalize(direction);
        float speed = Vector3.Dot(velocity, direction);
        return speed >= maxMagnitude ? velocity : velocity + direction * Math.Clamp(magnitude, 0, maxMagnitude - speed);
    }

    public void OnMoveHit(MoveHit hit)
    {
        collisionHandler.OnMoveHit(hit);
        if (hit.Body.OrNull() is not { IsKinematic: false } body) return;
        ProcessImpact(body, body.Velocity);
        Push(body, -hit.Normal);
    }

    /// <summary>Something came at it while it may have stood.</summary>
    public void OnPhysicsCollisionEnter(PhysicsCollision collision)
    {
        if (collision.OtherBody.OrNull() is { IsKinematic: false } body) ProcessImpact(body, collision.RelativeVelocity);
    }

    protected override void OnCreate()
    {
        (CharacterController, Character) = (Get<CharacterController>()!, Get<Character>()!);
        lookHandler = new(null, InputSetup.OrNull()?.LookX, InputSetup.OrNull()?.LookY);
        Face(Character);
        Character.OnRepositioned += Face;
        var capsule = Get<CapsuleCollider>()!;
        (capsule.Axis, capsule.Radius, capsule.Height, capsule.Center) = (Axis.Y, CharacterController.Radius, CharacterController.Height, CharacterController.Center);
        var body = Get<RigidBody>()!;
        (body.IsKinematic, body.UsesGravity, body.IsBlended) = (true, false, false); // It moves by itself.
    }

    protected override void Tick() => UpdateInternal();

    protected override void OnDeactivated()
    {
        if (isCursorLocked) SetCursorLocked(false);
    }

    protected virtual void UpdateInternal()
    {
        if (Clock.Delta <= 0) return;
        UpdateInput();
        if (!IsRemote)
        {
            if (Character.Controller.Exists()) lookHandler.Update(Character.Controller);
            UpdateCursorLock();
            UpdateRotation();
        }
        UpdateMovement();
    }

    protected virtual void UpdateInput()
    {
        (MoveInput, SprintInput, JumpInput) = (default, false, false);
        if (InputSetup.OrNull() is not { } setup || Character.Controller.OrNull() is not { IsInputEnabled: true }) return;
        float Read(Controls.Action? action) => Character.ControllerInput.GetAxisValue(setup.Category, action);
        MoveInput = new(Read(setup.MoveX), 0, Read(setup.MoveY));
        (SprintInput, JumpInput) = (Read(setup.Sprint) > 0, Read(setup.Jump) > 0);
    }

    protected virtual void UpdateMovement()
    {
        float time = Clock.Delta, boost = SprintInput ? SprintSpeedMultiplier : 1;
        bool isGrounded = IsGrounded;
        Velocity = (Velocity + Gravity * time) * Math.Clamp(1 - (isGrounded ? AirDrag + GroundDrag : AirDrag) * time, 0, 1);
        var wish = Transform.Forward * MoveInput.Z + Transform.Right * MoveInput.X;
        Velocity = AddForceInDirection(Velocity, wish, Acceleration * boost * time, isGrounded ? MaxSpeed * boost : MaxSpeedInAir);
        if (isGrounded) StandOrJump();
        var hold = isGrounded && Velocity.Y < 0.01f ? Gravity : default; // Down stairs and slopes too.
        CharacterController.Move((Velocity + hold) * time);
        collisionHandler.Update();
    }

    protected virtual Vector3 GetRawGravity() => PhysicsWorld.Gravity;

    /// <summary>Only what comes towards it pushes it.</summary>
    protected virtual void ProcessImpact(RigidBody body, Vector3 bodyVelocity)
    {
        var away = Transform.Position - body.WorldCenterOfMass;
        if (away.LengthSquared() < 1e-6f) return;
        away = Vector3.Normalize(away);
        float approach = Vector3.Dot(bodyVelocity, away);
        if (approach > 0) Velocity += away * MathF.Max(2 * body.Mass * approach / (body.Mass + Mass) - Vector3.Dot(Velocity, away), 0);
    }

    void StandOrJump()
    {
        Velocity = Velocity with { Y = 0 };
        if (JumpInput)
        {
            float forward = Vector3.Dot(Velocity, Transform.Forward);
            Velocity = AddForceInDirection(Velocity, Transform.Forward, forward * JumpForwardSpeedMultiplier - forward, MaxJumpForwardSpeed) + Vector3.UnitY * JumpUpSpeed;
        }
        else if (MoveInput == default && Velocity.Length() < VelocityDeadzone) Velocity = default;
    }

    void Push(RigidBody body, Vector3 direction)
    {
        direction.Y = 0;
        if (direction.LengthSquared() < 0.25f) return; // It stands on it.
        direction = Vector3.Normalize(direction);
        float missing = Vector3.Dot(Velocity - body.Velocity, direction);
        if (missing > 0) body.AddForce(direction * MathF.Min(PushForce * Clock.Delta, missing * body.Mass), ForceMode.Impulse);
    }

    /// <summary>Looks ahead from wherever it was put.</summary>
    void Face(Actor placed)
    {
        lookHandler.RotationOffset = Maths.Rotation(0, Transform.Angles.Y, 0);
        lookHandler.ResetRotation();
    }

    void UpdateRotation()
    {
        var angles = AngleTools.UnsignEulerAngles(Maths.Angles(lookHandler.Rotation));
        bool isUpsideDown = angles.Z is > 125 and < 235;
        Transform.Rotation = Maths.Rotation(0, isUpsideDown ? angles.Y + 180 : angles.Y, 0);
        float pitch = AngleTools.SignAngle(angles.X);
        if (LimitLookAngles && !VrManager.IsHeadLeading) pitch = Math.Clamp(pitch, LookAngleClamps.Y, LookAngleClamps.X);
        LocalHeadRotationEuler = new(pitch, 0, 0);
        if (Head.Exists()) Head.LocalRotation = Maths.Rotation(LocalHeadRotationEuler);
    }

    /// <summary>Menus have the mouse first. Who has left the window gives it back with a click.</summary>
    void UpdateCursorLock()
    {
        bool isWanted = LockCursor && InputManager.ProcessPlayerInput && Character.Player.OrNull() is { IsLocalPlayer: true };
        if (isWanted != isCursorLocked || isWanted && !Input.Mouse.IsLocked && Input.Mouse.Buttons.IsUp(0)) SetCursorLocked(isWanted);
    }

    void SetCursorLocked(bool isLocked) => (isCursorLocked, Input.Mouse.IsLocked, Input.Mouse.IsVisible) = (isLocked, isLocked, !isLocked);
}
