using System.Numerics;
using Brakka.Rules;
using Brakka.Storage;
using Halcyra.Menus;
using Halcyra.World;

namespace Brakka.World;

/// <summary>Shows a player his car as he likes it, and shakes with what it goes through.</summary>
public sealed class BrakkaPlayerCameraManager : PlayerCameraManager
{
    public CameraShakeSettingsInternal CameraShakeSettings = new();

    /// <summary>A new car comes out of the dark. Before he first drives it doesn't: until it can be seen, the player sees what he waited at.</summary>
    public bool FadeDuringPawnChange = true;

    BrakkaCar? car;
    double lastShakeTime = double.MinValue;
    bool hasDriven, isFadingScreen;

    /// <summary>From where the player of this device looks at his cars. His profile keeps it.</summary>
    public static CameraViewpoint PreferredViewpoint
    {
        get => BrakkaPlayerProfile.Instance?.CameraViewpoint ?? CameraViewpoint.ThirdPerson;
        set
        {
            if (BrakkaPlayerProfile.Instance is { } profile) profile.CameraViewpoint = value;
        }
    }

    /// <summary>It shows a new car now, or the same elsewhere.</summary>
    public event Action? OnCarChanged;

    /// <summary>The view of a player of this device shakes: so should what lies above it.</summary>
    public static event Action<ImpactRumble>? OnViewShaken;

    /// <summary>Turns after a car from where the view is.</summary>
    public void LookAt(BrakkaCar other)
    {
        var controller = other.Get<LookAtCameraController>().OrNull() ?? other.Object.Add<LookAtCameraController>();
        controller.TakeCameraControlWhenPossessed = false;
        ResetPov();
        controller.SetPov(ViewTarget.Pov);
        SetViewTarget(controller.GetViewTarget(), new() { BlendMethod = ViewTargetBlendMethod.Lineair });
    }

    /// <summary>Rides along with somebody else.</summary>
    public void Follow(BrakkaCar? other)
    {
        if (other.OrNull()?.GetCameraController(CameraViewpoint.ThirdPerson).OrNull() is { } controller) SetViewTarget(controller.GetViewTarget());
    }

    protected override void OnPossessPawn(Pawn? newPawn, Pawn? oldPawn)
    {
        base.OnPossessPawn(newPawn, oldPawn);
        if (oldPawn.Exists()) oldPawn.OnRepositioned -= OnCarRepositioned;
        if (newPawn.Exists()) newPawn.OnRepositioned += OnCarRepositioned;
        car = newPawn as BrakkaCar;
        if (newPawn is not DriverRagdoll) ShowCar(); // He has a camera of his own.
    }

    void OnCarRepositioned(Actor repositioned) => ShowCar();

    /// <summary>After a round others lead the camera.</summary>
    void ShowCar()
    {
        if (BrakkaGameState.Instance.OrNull() is { RoundManager.HasRoundEnded: true }) return;
        bool isForPlayer = car.Exists() && Player.OrNull() is { IsLocalPlayer: true };
        if (!FadeDuringPawnChange || !hasDriven || !isForPlayer || isFadingScreen || !ScreenFade.Instance.Exists())
        {
            TakeView();
            return;
        }
        isFadingScreen = true;
        ScreenFade.Instance.SetShow(true, () =>
        {
            TakeView();
            isFadingScreen = false;
            ScreenFade.Instance.Show = false;
        });
    }

    void TakeView()
    {
        if (car.OrNull()?.GetCameraController(PreferredViewpoint).OrNull() is { } controller) SetViewTarget(controller.GetViewTarget());
        OnCarChanged.InvokeEach();
    }

    protected override void LateTick()
    {
        hasDriven |= car.Exists() && BrakkaGameState.Instance.OrNull() is { RoundManager.HasGo: true };
        if (car.Exists()) ShakeWith(car);
        base.LateTick();
    }

    /// <summary>The change of speed along the way shakes the view.</summary>
    void ShakeWith(BrakkaCar shaken)
    {
        var settings = CameraShakeSettings;
        if (!settings.IsEnabled || !IsControllingCamera || Clock.Time - lastShakeTime < settings.MinInterval) return;
        var velocity = shaken.Rigidbody!.Velocity;
        if (velocity.LengthSquared() < 0.0001f) return;
        float jolt = MathF.Abs(Vector3.Dot(velocity - shaken.GetCollisionVelocity(), Vector3.Normalize(velocity)));
        if (jolt < settings.ShakeMagnitudeRange.X) return;
        bool isNewCrash = Clock.Time - lastShakeTime > 2 * settings.MinInterval;
        lastShakeTime = Clock.Time;
        float magnitude = MathF.Min(jolt, settings.ShakeMagnitudeRange.Y) * settings.Intensity;
        Shaker.OrNull()?.StartRumble(new(0.2f, new(magnitude), 0.05f));
        if (isNewCrash) Shaker.OrNull()?.AddForce(Maths.MoveTowards(default, shaken.GetCollisionVelocity() - velocity, settings.ShakeMagnitudeRange.Y) * settings.Momentum);
        OnViewShaken.InvokeEach(new(0.2f, new(magnitude * settings.HudShakeRatio), 0.05f));
    }
}

public sealed class CameraShakeSettingsInternal
{
    public bool IsEnabled = true;
    public float Intensity = 0.9f;

    /// <summary>Metres per second: weaker jolts shake nothing, stronger ones no more.</summary>
    public Vector2 ShakeMagnitudeRange = new(2, 15);

    public float MinInterval = 0.2f;

    /// <summary>The part of the speed lost in a hit with which the camera goes on for a moment.</summary>
    public float Momentum = 0.8f;

    /// <summary>Pixels that the display moves where the camera moves a metre.</summary>
    public float HudShakeRatio = 25;
}
