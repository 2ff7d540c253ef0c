using System.Collections;

namespace Halcyra.Toolkit;

/// <summary>The first component of one class on each object of a tree, depth first.</summary>
public sealed class ComponentCollection<TComponent> : IEnumerable<TComponent> where TComponent : Component
{
    readonly List<TComponent> components = [];

    public ComponentCollection() => Components = components.AsReadOnly();

    public ComponentCollection(SceneObject top) : this() => CacheComponents(top);

    public IReadOnlyList<TComponent> Components { get; }

    /// <summary>The one on the searched object itself.</summary>
    public TComponent? RootComponent { get; private set; }

    public void CacheComponents(SceneObject top)
    {
        Clear();
        top.GetComponentsInChildrenNonAlloc(components);
        RootComponent = top.Get<TComponent>();
    }

    public void Clear()
    {
        components.Clear();
        RootComponent = null;
    }

    /// <summary>An exception of one call is logged, and the others still happen.</summary>
    public void Invoke(Action<TComponent> handler)
    {
        foreach (var component in components) handler.SafeInvoke(component);
    }

    public List<TComponent>.Enumerator GetEnumerator() => components.GetEnumerator();

    IEnumerator<TComponent> IEnumerable<TComponent>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
