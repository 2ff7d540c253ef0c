using Runtime.Animation;

namespace Halcyra.Characters;

/// <summary>A skeleton that only an animator moves. The bones of a body follow those of the same name.</summary>
public sealed class Rig : Component
{
    public Animator? Animator;

    /// <summary>None: its own object.</summary>
    public Transform? Root;

    /// <summary>None: all that lies below the root.</summary>
    public Transform[] Bones = [];

    public Transform GetRoot() => Root.OrNull() ?? Transform;

    public IEnumerable<Transform> GetBones() => Bones.Length > 0 ? Bones : Below(GetRoot());

    internal static IEnumerable<Transform> Below(Transform root) => root.Children.SelectMany(child => Below(child).Prepend(child));
}
