using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Runtime.Physics;

/// <summary>
/// Finds out who touches whom. It reads the solver's own list after each step: the solver's events come once a
/// triangle, and not at all when something is moved or removed.
/// </summary>
sealed class ContactList
{
    /// <summary>A fast crash is spread over some steps with gaps: within a tenth of a second it stays one contact.</summary>
    const int GapSteps = 5;

    static readonly Action<ICollisionListener, PhysicsCollision>
        enter = static (listener, collision) => listener.OnPhysicsCollisionEnter(collision),
        stay = static (listener, collision) => listener.OnPhysicsCollisionStay(collision),
        exit = static (listener, collision) => listener.OnPhysicsCollisionExit(collision);

    readonly Dictionary<(int, int), ContactPair> pairs = [];
    readonly List<ContactPair> inOrder = [];
    readonly Stack<ContactPair> unused = [];
    readonly List<(ulong, ulong, int Place)> byAge = [];
    int step;

    /// <summary>The solver's list is in another order on every run, and what comes of a crash depends on it. The age of the shapes doesn't change.</summary>
    public void Update(ReadOnlySpan<ContactData> touching)
    {
        step++;
        byAge.Clear();
        for (int i = 0; i < touching.Length; i++) byAge.Add((touching[i].Key.Key1, touching[i].Key.Key2, i));
        byAge.Sort();
        foreach (var (one, other, place) in byAge)
            if (PhysicsWorld.TryFind(one, out var first) && PhysicsWorld.TryFind(other, out var second))
                PairOf(first.Side, second.Side).Add(touching[place], first, second, step);
    }

    public void Tell()
    {
        int kept = 0;
        int count = inOrder.Count;
        for (int i = 0; i < count; i++)
        {
            var pair = inOrder[i];
            if (Report(pair)) inOrder[kept++] = pair;
            else End(pair);
        }
        inOrder.RemoveRange(kept, count - kept);
    }

    /// <summary>False when the contact is over.</summary>
    bool Report(ContactPair pair)
    {
        if (pair.IsThere && pair.Step == step)
        {
            if (pair.IsTold) pair.Tell(stay);
            else if (pair.Impulse > 0)
            {
                pair.IsTold = true;
                pair.Bounce();
                pair.Tell(enter);
            }
            return true;
        }
        if (pair.IsThere && (!pair.IsAwake || step - pair.Step <= GapSteps)) return true;
        if (pair.IsTold) pair.Tell(exit);
        return false;
    }

    /// <summary>Whether a piece only carries on, about as high, another one that the body slides along.</summary>
    public bool IsSeam(RigidBody body, RigidBodyShape next, Vector3 normal)
    {
        const float highestStep = 0.25f;
        foreach (var pair in inOrder)
        {
            if (!pair.IsTold || pair.First != body && pair.Second != body || pair.First is RigidBody && pair.Second is RigidBody) continue;
            var (point, away) = (pair.Points[0].Position, pair.First == body ? pair.Points[0].Normal : -pair.Points[0].Normal);
            if (MathF.Abs(Vector3.Dot(normal, away)) < 0.97f && HeightOf(next, away) - Vector3.Dot(point, away) < highestStep) return true;
        }
        return false;
    }

    /// <summary>How far a shape reaches along a direction.</summary>
    static float HeightOf(RigidBodyShape shape, Vector3 direction)
    {
        var body = shape.RigidBody!;
        var local = JVector.ConjugatedTransform(direction.ToSolver(), body.Orientation);
        shape.SupportMap(local, out var farthest);
        return JVector.Dot(farthest, local) + Vector3.Dot(body.Position.ToVector(), direction);
    }

    ContactPair PairOf(Component first, Component second)
    {
        if (pairs.TryGetValue(ContactPair.KeyOf(first, second), out var pair)) return pair;
        pair = unused.Count > 0 ? unused.Pop() : new();
        pair.Begin(first, second);
        pairs.Add(pair.Key, pair);
        inOrder.Add(pair);
        return pair;
    }

    void End(ContactPair pair)
    {
        pairs.Remove(pair.Key);
        pair.Forget();
        unused.Push(pair);
    }
}
