using System.Numerics;
using Runtime.Drawing;
using Runtime.Physics;

namespace Halcyra.World;

public enum WheelOrientation { None, Left, Right }

/// <summary>A wheel of a car: its place on the axle, its visible model, and how it slips.</summary>
public class Wheel : Component
{
    /// <summary>The car's differential sets it, unless that is left to the designer.</summary>
    public bool IsDriveWheel = true;

    public bool IsAffectedByHandbrake = true;

    /// <summary>The collider becomes as large as the model.</summary>
    public bool AutoAdjustColliderSize = true;

    public WheelOrientation Orientation;

    /// <summary>Degrees; 0 for a wheel that doesn't steer.</summary>
    public float MaxSteeringAngle = 30;

    /// <summary>-1 steers the other way, as the rear wheels of some do.</summary>
    public float SteeringAngleScale = 1;

    /// <summary>Where the model hangs, along the wheel's own axes.</summary>
    public Vector3 ModelOffset;

    [Setting] Transform? modelRoot;
    [Setting] SceneObject? modelTemplate, model;
    bool hasInitializedModel;

    public WheelCollider Collider { get; private set; } = null!;

    /// <summary>The place in the world, with suspension, steering and spin, that the model hangs on.</summary>
    public Transform? ModelRoot { get => modelRoot; set => modelRoot = value; }

    public SceneObject? ModelTemplate { get => modelTemplate; set => SetModelTemplate(value, createInstance: true); }
    public SceneObject? Model => model;

    /// <summary>It came off, and stays off.</summary>
    public bool IsBroken { get; set; }

    public bool IsSkidding { get; set; }
    public float ForwardSlip { get; set; }
    public float SidewaysSlip { get; set; }

    /// <summary>Its position among the wheels of the car.</summary>
    public int Index { get; private set; }

    public Vehicle Owner { get; private set; } = null!;

    public float SteerAngle { get => Collider.SteerAngle; set => Collider.SteerAngle = value; }

    /// <summary>By the car, when it is created.</summary>
    public void Configure(Vehicle owner, int wheelIndex, SteeringSetup steeringSetup, WheelModelSetup modelSetup)
    {
        (Owner, Index, Collider) = (owner, wheelIndex, Get<WheelCollider>()!);
        if (TagManager.Instance.OrNull() is { IgnoreDamageLayer: >= 0 } tags) Object.Layer = tags.IgnoreDamageLayer;
        if (modelSetup.AutoConfigureWheelTemplates) SetModelTemplate(modelSetup);
        if (model.Exists() && !hasInitializedModel) OnWheelModelAvailable();
        if (steeringSetup.OverrideMaxSteeringAngles) MaxSteeringAngle = steeringSetup.MaxSteeringAngle;
        SyncModelRoot();
    }

    /// <summary>Turns the wheel a part of the way to where the driver wants it.</summary>
    public virtual void UpdateSteering(float steerInput, SteeringSetup steeringSetup)
    {
        float rate = MathF.Abs(steerInput) > 0.001f ? steeringSetup.SteeringRiseRate : steeringSetup.SteeringFallRate;
        float limit = steeringSetup.SteeringCurve[Owner.AbsSpeedKmh] * MaxSteeringAngle;
        float target = Math.Clamp(steerInput, -1, 1) * limit * SteeringAngleScale;
        SteerAngle = Maths.Lerp(SteerAngle, target, rate * Clock.Delta);
    }

    /// <summary>Puts the visible wheel where the sprung, steered and rolling one is.</summary>
    public virtual void UpdatePose()
    {
        if (!modelRoot.Exists()) return;
        Collider.GetWorldPose(out var position, out var rotation);
        modelRoot.SetPose(position + Transform.DirectionToWorld(ModelOffset * Transform.WorldScale), rotation);
    }

    public void SyncModelRoot()
    {
        if (modelRoot.Exists()) modelRoot.Position = Transform.Position + Transform.DirectionToWorld(ModelOffset);
    }

    public void SetModelTemplate(SceneObject? template, bool createInstance)
    {
        modelTemplate = template;
        if (createInstance) CreateModel(template);
    }

    public void SetModelTemplate(WheelModelSetup setup)
    {
        if (Orientation != WheelOrientation.None)
            SetModelTemplate(Orientation == WheelOrientation.Left ? setup.LeftWheelTemplate : setup.RightWheelTemplate, createInstance: true);
    }

    public void CreateModel(SceneObject? template)
    {
        if (model.Exists()) model.Destroy();
        model = null;
        if (!template.Exists()) return;
        if (!modelRoot.Exists())
        {
            Log.Warning($"Can't set wheel model to wheel \"{Name}\" because the model anchor is not set.", this);
            return;
        }
        var copy = SceneObject.Instantiate(template, modelRoot);
        copy.Name = "WheelModel_" + Name;
        SetModel(copy, destroyPreviousModel: true);
    }

    public virtual void SetModel(SceneObject? newModel, bool destroyPreviousModel)
    {
        if (destroyPreviousModel && model.Exists() && model != newModel) model.Destroy();
        model = newModel;
        if (model.Exists()) OnWheelModelAvailable();
    }

    protected virtual void OnWheelModelAvailable()
    {
        hasInitializedModel = true;
        if (AutoAdjustColliderSize) SyncColliderRadius();
    }

    /// <summary>Half the height of the model's first mesh, however far the wheel has just rolled.</summary>
    public void SyncColliderRadius()
    {
        if (model.OrNull()?.GetInChildren<MeshRenderer>().OrNull() is not { } renderer || !renderer.Mesh.Exists()) return;
        var upright = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse((modelRoot.OrNull() ?? Transform).Rotation));
        Collider.Radius = renderer.Mesh.Bounds.Transformed(renderer.Transform.Matrix * upright).Size.Y / 2;
    }
}
