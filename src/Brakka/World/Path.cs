namespace Brakka.World;

/// <summary>A way through the world. Its nodes are the children of its object.</summary>
public sealed class Path : Component
{
    public int NodeCount => Transform.Children.Count;

    /// <summary>None beyond the ends.</summary>
    public Transform? GetNode(int index) => index >= 0 && index < NodeCount ? Transform.Children[index] : null;
}
