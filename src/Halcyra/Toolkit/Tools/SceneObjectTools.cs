using System.Collections;

namespace Halcyra.Toolkit;

public static class SceneObjectTools
{
    /// <summary>Destroys the object of a component, if there is one, and forgets it.</summary>
    public static void Destroy<T>(ref T? component) where T : Component
    {
        component.OrNull()?.Object.Destroy();
        component = null;
    }

    public static void Destroy<T1, T2>(ref T1? one, ref T2? two) where T1 : Component where T2 : Component
    {
        Destroy(ref one);
        Destroy(ref two);
    }

    public static void Destroy<T1, T2, T3>(ref T1? one, ref T2? two, ref T3? three)
        where T1 : Component where T2 : Component where T3 : Component
    {
        Destroy(ref one, ref two);
        Destroy(ref three);
    }
}

/// <summary>The children of a transform as a collection: what is taken out is destroyed.</summary>
public sealed class TransformCollection(Transform parent) : ICollection<Transform>, IReadOnlyList<Transform>
{
    public int Count => parent.Children.Count;
    public bool IsReadOnly => false;

    public Transform this[int index] => parent.Children[index];

    public void Add(Transform? item)
    {
        if (item.Exists()) item.SetParent(parent, keepWorld: true);
    }

    /// <summary>False only for none: it need not be a child.</summary>
    public bool Remove(Transform? item)
    {
        if (!item.Exists()) return false;
        item.Object.Destroy();
        return true;
    }

    public void Clear() => parent.DestroyChildren();

    public bool Contains(Transform? item) => parent.Children.Contains(item);

    public void CopyTo(Transform[] array, int arrayIndex)
    {
        foreach (var child in parent.Children) array[arrayIndex++] = child;
    }

    public IEnumerator<Transform> GetEnumerator() => parent.Children.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
