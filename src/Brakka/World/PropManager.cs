using System.Numerics;
using Runtime.Physics;

namespace Brakka.World;

/// <summary>Remembers where the loose things of an arena stood, and puts them back for a new round. Every peer has its own.</summary>
public sealed class PropManager : Manager<PropManager>
{
    /// <summary>Metres.</summary>
    const float LostBelow = -50;

    readonly record struct PropState(RigidBody Body, Vector3 Position, Quaternion Rotation, bool IsKinematic);

    readonly List<PropState> props = [];

    public override bool IsPersistentManager => false;

    protected override void StartManager()
    {
        var found = new List<Prop>();
        Scenes.Active.FindAll(found);
        foreach (var prop in found)
            if (prop.Get<RigidBody>().OrNull() is { } body) props.Add(new(body, body.Transform.Position, body.Transform.Rotation, body.IsKinematic));
    }

    /// <summary>What was pushed off the arena waits for the next round: it would fall for ever.</summary>
    protected override void Tick()
    {
        foreach (var prop in props)
            if (prop.Body.Exists() && prop.Body.Transform.Position.Y < LostBelow) prop.Body.Object.IsActive = false;
    }

    public void ResetProps()
    {
        props.RemoveAll(prop => !prop.Body.Exists());
        foreach (var (body, position, rotation, isKinematic) in props)
        {
            body.Object.IsActive = false; // What was hit in the last seconds is still about to vanish.
            body.Object.IsActive = true;
            body.IsKinematic = isKinematic;
            body.Velocity = body.AngularVelocity = default;
            body.Transform.SetPose(position, rotation);
        }
    }
}
