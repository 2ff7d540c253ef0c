namespace Halcyra.Toolkit;

public static class SceneObjectExtensions
{
    /// <inheritdoc cref="TransformExtensions.CreateChild"/>
    public static SceneObject CreateChild(this SceneObject parent, string name, bool skipIfAlreadyExists = false) =>
        parent.Transform.CreateChild(name, skipIfAlreadyExists).Object;

    /// <summary>True for a template, false for what stands in a scene.</summary>
    public static bool IsAsset(this SceneObject target) => target.IsTemplate;

    /// <summary>The component of the class, added where it lacks.</summary>
    public static T TryAddComponent<T>(this SceneObject target) where T : Component, new() => target.GetOrAdd<T>();

    public static void SetLayer(this SceneObject target, Layer layer, bool recursive)
    {
        if (recursive) target.SetLayerRecursive(layer);
        else target.Layer = layer;
    }

    public static void SetLayerRecursive(this SceneObject top, Layer layer)
    {
        top.Layer = layer;
        foreach (var child in top.Transform.Children) child.Object.SetLayerRecursive(layer);
    }

    /// <summary>Adds the first component of the class on each object, from this one down, to the caller's list.</summary>
    public static void GetComponentsInChildrenNonAlloc<T>(this SceneObject top, List<T> found) where T : class
    {
        if (top.Get<T>() is { } component) found.Add(component);
        for (int i = 0; i < top.Transform.Children.Count; i++) top.Transform.Children[i].Object.GetComponentsInChildrenNonAlloc(found);
    }
}

public static class TransformExtensions
{
    /// <summary>A new empty child, or the one that has the name already if that will do.</summary>
    public static Transform CreateChild(this Transform parent, string name, bool skipIfAlreadyExists = false)
    {
        if (skipIfAlreadyExists)
            foreach (var child in parent.Children)
                if (child.Name == name) return child;
        return SceneObject.Create(name, parent).Transform;
    }

    public static void DestroyChildren(this Transform parent)
    {
        for (int i = parent.Children.Count - 1; i >= 0; i--) parent.Children[i].Object.Destroy();
    }

    /// <summary>Itself or the first one below with the name, depth first.</summary>
    public static Transform? FindRecursive(this Transform top, string name)
    {
        if (top.Name == name) return top;
        Transform? found = null;
        for (int i = 0; i < top.Children.Count && !found.Exists(); i++) found = top.Children[i].FindRecursive(name);
        return found;
    }
}
