using System.Numerics;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>Knows the layers that mean something to vehicles.</summary>
public class TagManager : Manager<TagManager>
{
    public LayerMask WorldLayerMask, PropLayerMask, IgnoreDamageLayerMask;

    public int WorldLayer { get; set; }

    /// <summary>For parts that have come off.</summary>
    public int PropLayer { get; set; }

    /// <summary>Touching it never hurts.</summary>
    public int IgnoreDamageLayer { get; set; }

    protected override void AwakeManager()
    {
        base.AwakeManager();
        WorldLayer = FindLayerNumber(WorldLayerMask);
        PropLayer = FindLayerNumber(PropLayerMask);
        IgnoreDamageLayer = FindLayerNumber(IgnoreDamageLayerMask);
        // All parts of a wreck come off at once, one inside the other.
        if (PropLayer >= 0) PhysicsWorld.Meetings[PropLayer, PropLayer] = false;
    }

    /// <summary>The highest layer of a mask; -1 for an empty one.</summary>
    public static int FindLayerNumber(LayerMask mask) => 31 - BitOperations.LeadingZeroCount(mask.Bits);
}
