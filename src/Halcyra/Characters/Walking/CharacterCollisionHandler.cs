using Runtime.Physics;

namespace Halcyra.Characters;

/// <summary>A body that a walker touches. The record is used again afterwards: copy what you want to keep.</summary>
public sealed class CharacterCollision
{
    public RigidBody Rigidbody { get; private set; } = null!;
    public CharacterController Controller => Hit.Controller;

    /// <summary>Steps since the last touch.</summary>
    public int PassedFrames { get; internal set; }

    /// <summary>The one that it began with.</summary>
    public MoveHit Hit { get; private set; }

    internal void SetHit(MoveHit hit) => (PassedFrames, Hit, Rigidbody) = (0, hit, hit.Body!);
}

/// <summary>Tells bodies that a walker touches them, and when he no longer does: by methods of these names on their components.</summary>
public sealed class CharacterCollisionHandler
{
    const int MaxFramePasses = 2;
    const string EnterMessageName = "OnCharacterCollisionEnter", ExitMessageName = "OnCharacterCollisionExit";

    readonly Dictionary<RigidBody, CharacterCollision> collisionsByBody = [];
    readonly List<CharacterCollision> collisions = [];
    readonly Stack<CharacterCollision> emptyCollisions = [];

    public void OnMoveHit(MoveHit hit)
    {
        if (hit.Body.OrNull() is not { } body) return;
        if (collisionsByBody.TryGetValue(body, out var known)) known.PassedFrames = 0;
        else AddCollision(hit);
    }

    /// <summary>After each move.</summary>
    public void Update()
    {
        for (int i = 0; i < collisions.Count; i++)
            if (++collisions[i].PassedFrames > MaxFramePasses) RemoveCollision(collisions[i], i--);
    }

    void AddCollision(MoveHit hit)
    {
        if (!emptyCollisions.TryPop(out var collision)) collision = new();
        collision.SetHit(hit);
        collisions.Add(collision);
        collisionsByBody[collision.Rigidbody] = collision;
        collision.Rigidbody.Object.Send(EnterMessageName, collision);
    }

    void RemoveCollision(CharacterCollision collision, int index)
    {
        collisionsByBody.Remove(collision.Rigidbody);
        collisions.RemoveAt(index);
        emptyCollisions.Push(collision);
        if (collision.Rigidbody.Exists()) collision.Rigidbody.Object.Send(ExitMessageName, collision);
    }
}
