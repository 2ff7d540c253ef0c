namespace Runtime;

/// <summary>A record of designer data with a file of its own: an engine, an offer, a challenge.</summary>
public abstract class DataAsset : Entity
{
    string name = "";

    /// <summary>The name of its file, unless it was made by code.</summary>
    public override string Name { get => name; set => name = value; }

    /// <summary>True for those that code made or copied: only they get the two callbacks.</summary>
    internal bool IsCreated { get; private set; }

    protected internal virtual void OnCreate() { }
    protected internal virtual void OnRemoved() { }

    /// <summary>A new one, created once its fields are set.</summary>
    public static T Create<T>(Action<T>? setFields = null) where T : DataAsset, new()
    {
        var made = new T();
        setFields?.Invoke(made);
        made.BeCreated();
        return made;
    }

    internal void BeCreated()
    {
        IsCreated = true;
        Lifecycle.Guard(this, OnCreate);
    }
}

public static class DataAssetCopying
{
    /// <summary>A copy with the same settings, which may change without touching the original.</summary>
    public static T Copy<T>(this T original) where T : DataAsset
    {
        var copy = GraphCopy.Of(original);
        copy.BeCreated();
        return copy;
    }
}
