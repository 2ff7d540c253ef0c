using System.Numerics;
using Halcyra.Characters;
using Runtime.Networking;
using Runtime.Physics;

namespace Halcyra.Sessions;

/// <summary>What is moved: the object itself, its body, or somebody on foot.</summary>
public enum SyncMode { Transform = 0, Rigidbody = 1, CharacterController = 2 }

/// <summary>By what a copy is judged to be too far off: metres, or seconds of travel at its speed.</summary>
public enum CorrectionMethod { DistanceBased = 0, EtaBased = 1 }

/// <summary>
/// Keeps an object where it is on the peer that decides about it. In between, copies go on by their own physics, and are
/// led back gently; only from far off do they jump.
/// </summary>
[Needs(typeof(StateSynchronizer))]
public sealed class NetworkTransform : NetworkBehaviour, IStateSynchronizable<NetworkTransformState>
{
    /// <summary>In metres: less isn't worth a correction.</summary>
    const float SmallestOffset = 0.1f, SmallestHeightOffset = 0.01f;

    /// <summary>In seconds. What hasn't been heard of for longer may have done anything.</summary>
    const float LongestPrediction = 0.25f;

    public SyncMode SyncMode;
    public Compression Compression = Compression.High;
    public CorrectionMethod CorrectionMethod = CorrectionMethod.EtaBased;

    /// <summary>The part of an error that goes in a second.</summary>
    public float PositionCorrectionSpeed = 1, YPositionCorrectionSpeed = 2, RotationSpeed = 2;

    /// <summary>
    /// Leads copies to where the object must be by now, not to where it was when it was heard of: for what is so fast that
    /// it makes a difference.
    /// </summary>
    public bool PredictsMotion;

    /// <summary>A copy that is very far off jumps.</summary>
    public bool UseSnapping = true;

    /// <summary>In seconds of travel.</summary>
    public float CorrectAtEta = 0.3f, SnapAtEta = 1;

    /// <summary>In metres. Nothing jumps by less, however slow it is.</summary>
    public float EtaSnapDeadzone = 5;

    public float CorrectAtDistance = 0.1f, SnapAtDistance = 10;

    RigidBody? rigidbody;
    FirstPersonController? walker;
    StateProcessor<NetworkTransformState> stateProcessor = null!;
    Vector3 lastPosition;

    /// <summary>A new state has come, and is about to be followed: here it can still be changed.</summary>
    public event Action<NetworkTransformState>? OnFollowing;

    /// <summary>As measured on this peer.</summary>
    public Vector3 Velocity { get; private set; }

    public Vector3 Position
    {
        get => rigidbody.Exists() ? rigidbody.Position : Transform.Position;
        set
        {
            if (rigidbody.Exists()) rigidbody.MoveTo(value);
            else Transform.Position = value;
        }
    }

    public Quaternion Rotation
    {
        get => rigidbody.Exists() ? rigidbody.Rotation : Transform.Rotation;
        set
        {
            if (rigidbody.Exists()) rigidbody.TurnTo(value);
            else Transform.Rotation = value;
        }
    }

    public bool HasAuthority() => NetworkObject.HasAuthority;

    /// <summary>For so many seconds, what comes from other peers is ignored.</summary>
    public void Pause(float duration) => stateProcessor.Pause(duration);

    public void UnPause() => stateProcessor.UnPause();

    public void Serialize(MessageWriter writer)
    {
        writer.Write(Position);
        SerializationTools.SerializeRotation(Rotation, writer, Compression);
        if (walker.Exists()) SerializationTools.SerializeVelocity(walker.Velocity, writer, Compression);
        if (!rigidbody.Exists()) return;
        SerializationTools.SerializeVelocity(rigidbody.Velocity, writer, Compression);
        SerializationTools.SerializeAngularVelocity(rigidbody.AngularVelocity, writer, Compression);
    }

    public NetworkTransformState Deserialize(NetworkTransformState state, MessageReader reader)
    {
        state.Position = reader.ReadVector3();
        state.Rotation = SerializationTools.DeserializeRotationQuaternion(reader, Compression);
        if (walker.Exists()) state.Velocity = SerializationTools.DeserializeVelocity(reader, Compression);
        if (!rigidbody.Exists()) return state;
        state.Velocity = SerializationTools.DeserializeVelocity(reader, Compression);
        state.AngularVelocity = SerializationTools.DeserializeAngularVelocity(reader, Compression);
        return state;
    }

    public void Interpolate(NetworkTransformState state)
    {
        if (!state.HasBeenProcessed) OnFollowing?.Invoke(state);
        if (CorrectionMethod == CorrectionMethod.EtaBased) CorrectEtaBased(state);
        else CorrectDistanceBased(state);
        if (state.HasBeenProcessed) return;
        state.HasBeenProcessed = true;
        TakeVelocities(state);
    }

    public void Extrapolate(NetworkTransformState lastState, bool isInitialState)
    {
        if (isInitialState) SnapTo(lastState);
        else TakeVelocities(lastState);
    }

    protected override void OnCreate()
    {
        rigidbody = SyncMode == SyncMode.Rigidbody ? Get<RigidBody>() : null;
        walker = SyncMode == SyncMode.CharacterController ? Get<FirstPersonController>() : null;
        lastPosition = Position;
        stateProcessor = Object.GetOrAdd<StateSynchronizer>().Subscribe(this);
    }

    protected override void PhysicsTick()
    {
        Vector3 position = Position;
        Velocity = rigidbody.Exists() ? rigidbody.Velocity : (position - lastPosition) / Clock.PhysicsStep;
        lastPosition = position;
    }

    void CorrectEtaBased(NetworkTransformState state)
    {
        Vector3 current = Position, target = TargetOf(state), offset = target - current;
        float distance = offset.Length(), eta = distance / Velocity.Length();
        if (UseSnapping && distance > EtaSnapDeadzone && eta >= SnapAtEta)
        {
            SnapTo(state);
            return;
        }
        if (SyncMode == SyncMode.Transform || distance > SmallestOffset && eta >= CorrectAtEta)
            Position = Maths.Lerp(current, target, Clock.Delta * PositionCorrectionSpeed);
        else if (MathF.Abs(offset.Y) > SmallestHeightOffset)
            Position = current with { Y = Maths.Lerp(current.Y, target.Y, Clock.Delta * YPositionCorrectionSpeed) };
        CorrectRotation(state);
    }

    void CorrectDistanceBased(NetworkTransformState state)
    {
        Vector3 current = Position, target = TargetOf(state);
        float distance = Vector3.Distance(current, target);
        if (UseSnapping && distance > SnapAtDistance)
        {
            SnapTo(state);
            return;
        }
        if (SyncMode == SyncMode.Transform || distance > CorrectAtDistance)
            Position = Maths.Lerp(current, target, Clock.Delta * PositionCorrectionSpeed);
        CorrectRotation(state);
    }

    Vector3 TargetOf(NetworkTransformState state)
    {
        if (!PredictsMotion) return state.Position;
        return state.Position + state.Velocity * Math.Clamp((float)NetplayManager.Time - state.Time, 0, LongestPrediction);
    }

    void CorrectRotation(NetworkTransformState state) =>
        Rotation = Quaternion.Slerp(Rotation, state.Rotation, Math.Clamp(Clock.Delta * RotationSpeed, 0, 1));

    void SnapTo(NetworkTransformState state)
    {
        Transform.SetPose(TargetOf(state), state.Rotation);
        TakeVelocities(state);
    }

    void TakeVelocities(NetworkTransformState state)
    {
        if (walker.Exists()) walker.Velocity = state.Velocity;
        if (rigidbody.Exists()) (rigidbody.Velocity, rigidbody.AngularVelocity) = (state.Velocity, state.AngularVelocity);
    }
}
