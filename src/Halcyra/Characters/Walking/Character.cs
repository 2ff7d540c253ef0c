using System.Numerics;
using Halcyra.World;

namespace Halcyra.Characters;

/// <summary>Somebody on foot, with a weapon in his hand. His <see cref="FirstPersonController"/> moves him.</summary>
public class Character : Pawn
{
    /// <summary>Carries the hand, and sways a little behind the view.</summary>
    public Transform? Arm;

    /// <summary>Holds the weapon.</summary>
    public Transform? Hand;

    public WeaponOperator? WeaponOperator;
    public Weapon? Weapon;

    /// <summary>What others see of him, and he himself would only see from inside.</summary>
    public SceneObject? Figure;

    public bool UseSway = true;

    /// <summary>Metres for a degree, what of it goes in a second, and the most.</summary>
    public float SwayPerDegree = 0.001f, SwayReturnSpeed = 5, MaxSway = 0.1f;

    public bool UseBobbing = true;

    /// <summary>Swings for a metre.</summary>
    public float BobbingSpeed = 0.275f, BobbingReturnSpeed = 5;

    /// <summary>Metres to the side and up.</summary>
    public Vector2 MaxBobbing = new(0.015f, 0.005f);

    Vector3 lastRotation, sway, lastPosition, bobbing, armPosition;
    Vector2 bobbingT;

    public CharacterInputSetup? CharacterInputSetup => InputSetup as CharacterInputSetup;
    public FirstPersonController? FirstPersonController { get; private set; }

    /// <summary>Takes a copy into his hand, in the place of what he held.</summary>
    public void SetWeapon(Weapon weaponTemplate)
    {
        Weapon.OrNull()?.Object.Destroy();
        Weapon = SceneObject.Instantiate(weaponTemplate, Hand);
        Weapon.Transform.LocalPosition = default;
        Weapon.Transform.LocalRotation = Quaternion.Identity;
        Hold(Weapon);
        Weapon.ReloadImmediate(); // Now there is somebody to load it.
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FirstPersonController = Get<FirstPersonController>();
        if (Arm.Exists()) armPosition = Arm.LocalPosition;
        lastPosition = Transform.Position;
        if (WeaponOperator.Exists()) WeaponOperator.Character = this;
        if (Weapon.Exists()) Hold(Weapon);
    }

    protected override void OnPossessionChangedInternal(World.Controller? newController, World.Controller? previousController)
    {
        base.OnPossessionChangedInternal(newController, previousController);
        if (Figure.Exists()) Figure.IsActive = Player.OrNull() is not { IsLocalPlayer: true };
    }

    protected override void LateTick()
    {
        base.LateTick();
        if (!Weapon.Exists() || !Arm.Exists() || !FirstPersonController.Exists()) return;
        var head = FirstPersonController.Head.OrNull() ?? Transform;
        Arm.LocalPosition = armPosition;
        if (UseSway) UpdateSway(head);
        UpdateBobbing();
        Arm.LocalPosition += sway + bobbing;
        Arm.Rotation = head.Rotation;
    }

    void Hold(Weapon weapon)
    {
        weapon.Operator = WeaponOperator;
        if (WeaponOperator.Exists()) WeaponOperator.Weapon = weapon;
    }

    /// <summary>The hand comes a little later than the eyes.</summary>
    void UpdateSway(Transform head)
    {
        var angles = AngleTools.SignEulerAngles(head.Angles);
        float yaw = Maths.DeltaAngle(lastRotation.Y, angles.Y), pitch = angles.X - lastRotation.X;
        lastRotation = angles;
        sway += new Vector3(-yaw, pitch, 0) * SwayPerDegree;
        sway = Maths.Lerp(Vector3.Clamp(sway, new(-MaxSway), new(MaxSway)), default, Clock.Delta * SwayReturnSpeed);
    }

    /// <summary>Twice up and down for each swing to the side.</summary>
    void UpdateBobbing()
    {
        float way = Vector3.Distance(Transform.Position, lastPosition);
        lastPosition = Transform.Position;
        if (!UseBobbing) (bobbingT, bobbing) = (default, default);
        else if (FirstPersonController!.IsGrounded)
        {
            bobbingT = new((bobbingT.X + way * BobbingSpeed) % 2, (bobbingT.Y + way * 2 * BobbingSpeed) % 2);
            bobbing = new(MathF.Sin(MathF.PI * bobbingT.X) * MaxBobbing.X, MathF.Sin(MathF.PI * bobbingT.Y) * MaxBobbing.Y, 0);
        }
        else (bobbingT, bobbing) = (default, Maths.Lerp(bobbing, default, Clock.Delta * BobbingReturnSpeed));
    }
}
