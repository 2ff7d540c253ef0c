using System.Numerics;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>Turns what the driver wants into motor, brakes and steering of the wheels, and helps a little.</summary>
public class Car : Vehicle
{
    public WheelModelSetup WheelModelSetup = new();
    public DifferentialSetup DifferentialSetup = new();
    public SteeringSetup SteeringSetup = new();
    public DriveSystem? DriveSystemTemplate;
    public EngineSetup EngineSetup = new();
    public BrakeSetup BrakeSetup = new();
    public PhysicsSetup PhysicsSetup = new();
    public HandlingSystemSetup HandlingSystems = new();
    public CarDebugOptions DebugOptions = new();

    /// <summary>Below so many metres per second a car whose wheels hang in the air gets help.</summary>
    const float HelpedSpeed = 3;

    /// <summary>Metres per second squared, enough to slide on the belly, and radians, enough to roll off a side or a roof.</summary>
    const float BellyPull = 8, RollBack = 14;

    /// <summary>Radians per second squared, for each degree and for each radian per second that a slide goes too far.</summary>
    const float SpinBack = 0.15f, SpinBrake = 4;

    /// <summary>Seconds.</summary>
    const float ShortestFlight = 0.3f;

    protected float accelInput, brakeInput, handbrakeInput, steerInput;
    float currentTorque, oldRotation, airTime, fallSpeed;

    /// <summary>It was in the air, and comes down at so many metres per second.</summary>
    public event Action<float>? OnLanded;

    public Wheel[] Wheels { get; set; } = [];
    public int TotalDriveWheels { get; set; }

    /// <summary>The largest lock among the wheels, in degrees.</summary>
    public float MaxSteerAngle { get; private set; }

    /// <summary>The car's own copy of its template.</summary>
    public DriveSystem? DriveSystem { get; private set; }

    /// <summary>Below 0 it drives backwards.</summary>
    public float AccelInput { get => accelInput; set => accelInput = Math.Clamp(value, -1, 1); }

    public float BrakeInput { get => brakeInput; set => brakeInput = Math.Clamp(value, 0, 1); }
    public float HandbrakeInput { get => handbrakeInput; set => handbrakeInput = Math.Clamp(value, 0, 1); }

    /// <summary>1 is full lock to the right.</summary>
    public float SteerInput { get => steerInput; set => steerInput = Math.Clamp(value, -1, 1); }

    public float SteerInputAngle { get => steerInput * MaxSteerAngle; set => steerInput = value / MaxSteerAngle; }

    public new CarModel? Model => base.Model as CarModel;

    public new CarDamage? VehicleDamage => base.VehicleDamage as CarDamage;
    public new CarVisuals? VehicleVisuals => base.VehicleVisuals as CarVisuals;
    public CarInputSetup? CarInputSetup => InputSetup as CarInputSetup;
    public CarAudio? CarAudio => Get<CarAudio>();

    protected override void OnCreate()
    {
        CreateDriveSystem();
        ConfigureWheels();
        base.OnCreate();
    }

    protected override void OnStart()
    {
        base.OnStart();
        ConfigureDifferential();
        ConfigureRigidbody();
        currentTorque = EngineSetup.AccelerationTorque;
    }

    /// <summary>With something to spare, for a drop or a push from behind.</summary>
    protected override float TopSpeed => PhysicsSetup.MaxSpeedKmh / 3.6f * 1.5f;

    /// <summary>Tyres take no harm from what they roll into.</summary>
    public override CollisionDamageEvent GetImpactDamageEvent(ActorCollision collision)
    {
        var impact = base.GetImpactDamageEvent(collision);
        if (impact.HasContactPoint && impact.FirstContactPoint.Collider is WheelCollider) impact.Damage = 0;
        return impact;
    }

    protected override void Tick()
    {
        if (IsAlive) UpdateInput();
        else ResetInput();
        if (DebugOptions.ShowDebug) GuiHelper.DrawDebugText(DebugOptions.Describe(this));
    }

    protected override void PhysicsTick()
    {
        base.PhysicsTick();
        UpdateSteeringHelper();
        UpdateDrive();
        UpdateSteering();
        if (GetIsExceedingMaxSpeed()) CapSpeed();
        else HoldSlide();
        AddDownForce();
        HelpOnWheels();
        UpdateWheelStats();
        WatchLanding();
    }

    /// <summary>Reads what the driver wants. Without a driver the pedals stay as they are.</summary>
    protected virtual void UpdateInput()
    {
        if (Controller.Exists() && CarInputSetup.Exists()) ApplyAxes(GetInput(CarInputSetup.Accelerate!), GetInput(CarInputSetup.Steer!));
    }

    protected virtual void ResetInput() => accelInput = brakeInput = handbrakeInput = steerInput = 0;

    /// <summary>Pushing against the direction of travel brakes.</summary>
    public void ApplyAxes(float accelerate, float steer)
    {
        bool isBraking = MathF.Abs(accelerate) > 0.001f && accelerate < 0 != SignedSpeedKmh < 0 && AbsSpeedKmh > 1;
        (AccelInput, BrakeInput) = isBraking ? (0, 1) : (accelerate, 0);
        SteerInput = steer;
    }

    public virtual void ConfigureRigidbody()
    {
        if (!Rigidbody.Exists()) return;
        Rigidbody.Mass = PhysicsSetup.Mass;
        Rigidbody.Drag = PhysicsSetup.Drag;
        ResetCenterOfMass();
    }

    protected virtual void ConfigureWheels()
    {
        Wheels = Model.OrNull()?.Wheels ?? [];
        for (int i = 0; i < Wheels.Length; i++)
        {
            Wheels[i].Configure(this, i, SteeringSetup, WheelModelSetup);
            MaxSteerAngle = MathF.Max(MaxSteerAngle, Wheels[i].MaxSteeringAngle);
        }
    }

    /// <summary>Chooses the drive wheels: to be called after a change of the differential.</summary>
    public void ConfigureDifferential()
    {
        var (first, last) = DifferentialSetup.Type switch
        {
            DifferentialType.FrontWheelDrive => (0, 1),
            DifferentialType.RearWheelDrive => (2, 3),
            DifferentialType.FourWheelDrive => (0, 3),
            _ => (0, -1),
        };
        TotalDriveWheels = 0;
        for (int i = 0; i < Wheels.Length; i++)
        {
            if (DifferentialSetup.AutoConfigureDifferential) Wheels[i].IsDriveWheel = i >= first && i <= last;
            if (Wheels[i].IsDriveWheel) TotalDriveWheels++;
        }
    }

    public void SetWheelTemplate(WheelOrientation orientation, SceneObject? template)
    {
        foreach (var wheel in Wheels)
            if (wheel.Orientation == orientation) wheel.SetModelTemplate(template, createInstance: true);
    }

    protected virtual void UpdateDrive()
    {
        if (!DriveSystem.Exists()) return;
        if (DriveSystem.Engine.Exists())
            (DriveSystem.Engine.MaxSpeedKmh, DriveSystem.Engine.MaxTorque) = (PhysicsSetup.MaxSpeedKmh, EngineSetup.AccelerationTorque);
        DriveSystem.UpdateComponents();
        currentTorque = DriveSystem.GetTorque();
        float share = TotalDriveWheels > 0 ? 1f / TotalDriveWheels : 0;
        float torque = (accelInput > 0 ? currentTorque : EngineSetup.ReverseAccelerationTorque) * accelInput * share;
        bool isCoasting = accelInput == 0 && brakeInput == 0;
        foreach (var wheel in Wheels)
        {
            bool isHandbraked = wheel.Index is 2 or 3 && handbrakeInput > 0;
            wheel.Collider.MotorTorque = wheel.IsDriveWheel ? LimitRevolutions(wheel, torque) : 0;
            wheel.Collider.BrakeTorque = share * (isHandbraked ? BrakeSetup.HandbrakeTorque * handbrakeInput : BrakeSetup.BrakeTorque * brakeInput);
            if (isCoasting) wheel.Collider.BrakeTorque += BrakeSetup.CoastingBrake * PhysicsSetup.Mass / Wheels.Length * wheel.Collider.Radius;
        }
    }

    /// <summary>
    /// In the air, or against a wall, a wheel would spin up until it shoots the car away, or takes minutes to turn back.
    /// </summary>
    /// <returns>The torque, or none if it would turn the wheel faster still.</returns>
    protected float LimitRevolutions(Wheel wheel, float torque)
    {
        float speedKmh = wheel.Collider.TurnsPerMinute * 60 / 1000 * MathF.Tau * wheel.Collider.Radius;
        bool isTooFast = torque > 0 ? speedKmh > PhysicsSetup.MaxSpeedKmh * 1.1f : speedKmh < -PhysicsSetup.MaxReverseSpeedKmh * 1.1f;
        return isTooFast ? 0 : torque;
    }

    protected virtual bool GetIsExceedingMaxSpeed() =>
        SignedSpeedKmh > PhysicsSetup.MaxSpeedKmh || SignedSpeedKmh < -PhysicsSetup.MaxReverseSpeedKmh;

    /// <summary>Lets it roll: the cap never brakes.</summary>
    protected virtual void CapSpeed()
    {
        foreach (var wheel in Wheels) wheel.Collider.MotorTorque = 0;
    }

    protected virtual void UpdateWheelStats()
    {
        foreach (var wheel in Wheels)
        {
            var contact = wheel.Collider.Contact;
            (wheel.ForwardSlip, wheel.SidewaysSlip) = (contact.ForwardSlip, contact.SidewaysSlip);
            wheel.IsSkidding = MathF.Abs(contact.SidewaysSlip) >= HandlingSystems.TractionControlSetup.SlipThreshold;
        }
    }

    /// <summary>A hop over a kerb is no flight.</summary>
    void WatchLanding()
    {
        foreach (var wheel in Wheels)
        {
            if (!wheel.Collider.Contact.IsGrounded) continue;
            if (airTime >= ShortestFlight) OnLanded.InvokeEach(fallSpeed);
            airTime = 0;
            return;
        }
        airTime += Clock.PhysicsStep;
        fallSpeed = MathF.Max(-(Rigidbody.OrNull()?.Velocity.Y ?? 0), 0);
    }

    void CreateDriveSystem()
    {
        DriveSystem = DriveSystemTemplate.Exists() ? DriveSystemTemplate.Copy() : DataAsset.Create<DriveSystem>();
        DriveSystem.SetCar(this);
        DriveSystem.CreateComponents();
        DriveSystem.StartComponents();
    }

    void UpdateSteering()
    {
        foreach (var wheel in Wheels) wheel.UpdateSteering(steerInput, SteeringSetup);
    }

    /// <summary>With all wheels on the ground, turns the car's motion a part of the way that its nose has turned.</summary>
    void UpdateSteeringHelper()
    {
        if (HandlingSystems.SteeringHelper < 0.001f) return;
        foreach (var wheel in Wheels)
            if (!wheel.Collider.Contact.IsGrounded) return;
        float yaw = Transform.Angles.Y, turned = yaw - oldRotation;
        oldRotation = yaw;
        // More than that is the jump from 360 to 0, or a turn in the air.
        if (MathF.Abs(turned) >= 10 || !Rigidbody.Exists()) return;
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, HandlingSystems.SteeringHelper * turned * Maths.ToRadians);
        Rigidbody.Velocity = Vector3.Transform(Rigidbody.Velocity, turn);
    }

    /// <summary>
    /// One that lies on a wreck, on its side or on its roof would be stuck with its wheels in the air. As long as it hardly
    /// moves, the pedal rolls it back on them, and each that hangs pulls it on over the ground a little.
    /// </summary>
    void HelpOnWheels()
    {
        if (accelInput == 0 || !Rigidbody.Exists() || Rigidbody.Velocity.Length() > HelpedSpeed) return;
        int hanging = 0;
        foreach (var wheel in Wheels)
            if (!wheel.Collider.Contact.IsGrounded) hanging++;
        if (hanging == 0) return;
        var (up, forward) = (Transform.Up, Transform.Forward);
        Rigidbody.AddTorque(forward * (RollBack * (1 - up.Y) * (Transform.Right.Y > 0 ? -1 : 1)), ForceMode.Acceleration);
        if (up.Y < 0.5f) return;
        var ahead = Vector3.Normalize(Maths.ProjectOnPlane(forward, Vector3.UnitY));
        Rigidbody.AddForce(ahead * (accelInput * BellyPull * hanging / Wheels.Length), ForceMode.Acceleration);
    }

    /// <summary>
    /// Tyres that slide sideways eat up the speed. On the gas the car is pushed along its way, not its nose, and held before it
    /// spins: a slide goes on as long as the driver wants.
    /// </summary>
    void HoldSlide()
    {
        if (accelInput <= 0 || handbrakeInput > 0 || HandlingSystems.SlidePush <= 0 || !Rigidbody.Exists() || !Wheels[^1].Collider.Contact.IsGrounded) return;
        var way = Rigidbody.Velocity with { Y = 0 };
        float speed = way.Length(), angle = Maths.DeltaAngle(MathF.Atan2(way.X, way.Z) * Maths.ToDegrees, Transform.Angles.Y);
        if (speed < HelpedSpeed || MathF.Abs(angle) > 120) return;
        Rigidbody.AddForce(way / speed * (HandlingSystems.SlidePush * MathF.Abs(MathF.Sin(angle * Maths.ToRadians)) * accelInput), ForceMode.Acceleration);
        // Who steers into the slide wants more of it, who lets go or steers against it wants out.
        float wanted = HandlingSystems.SlideLimit * Math.Clamp(0.3f + steerInput * MathF.Sign(angle), 0, 1);
        float beyond = MathF.Abs(angle) - wanted, turn = Rigidbody.AngularVelocity.Y * MathF.Sign(angle);
        if (beyond > 0) Rigidbody.AddTorque(Vector3.UnitY * (-MathF.Sign(angle) * (SpinBack * beyond + SpinBrake * MathF.Max(turn, 0))), ForceMode.Acceleration);
    }

    void AddDownForce()
    {
        if (PhysicsSetup.DownforcePerMs >= 0.001f) Rigidbody.OrNull()?.AddForce(Transform.Up * (-PhysicsSetup.DownforcePerMs * AbsSpeedMs));
    }
}
