using Jitter2.Collision;

namespace Runtime.Physics;

/// <summary>Says for each pair of layers whether their objects touch. A change counts from the next step.</summary>
public sealed class LayerTable
{
    readonly uint[] meets = [.. Enumerable.Repeat(uint.MaxValue, 32)];

    public bool this[Layer one, Layer other]
    {
        get => (meets[one.Number] >> other.Number & 1) != 0;
        set
        {
            Set(one.Number, other.Number, value);
            Set(other.Number, one.Number, value);
        }
    }

    public LayerMask this[Layer layer] => new(meets[layer.Number]);

    void Set(int row, int column, bool value)
    {
        meets[row] = value ? meets[row] | 1u << column : meets[row] & ~(1u << column);
        PhysicsWorld.NoteChange();
    }
}

/// <summary>Asked for every pair of colliders that come near each other.</summary>
sealed class MeetingFilter : IBroadPhaseFilter
{
    public bool Filter(IDynamicTreeProxy one, IDynamicTreeProxy other) =>
        Meet(PhysicsWorld.ColliderOf(one), PhysicsWorld.ColliderOf(other));

    static bool Meet(Collider one, Collider other) =>
        one.Meets.Has(other.Object.Layer) && other.Meets.Has(one.Object.Layer) && !(one.Side is RigidBody a && other.Side is RigidBody b && AreJoined(a, b));

    static bool AreJoined(RigidBody one, RigidBody other) => one.IsJoinedTo(other) || other.IsJoinedTo(one);
}
