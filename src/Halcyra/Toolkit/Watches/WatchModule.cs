namespace Halcyra.Toolkit;

/// <summary>Something that shows watches. While there is one, they are kept up to date.</summary>
public interface IWatchListener;

/// <summary>Holds all watches.</summary>
public sealed class WatchModule
{
    readonly List<IWatchListener> listeners = [];

    public static WatchModule Instance { get; } = new();

    public WatchGroup RootGroup { get; } = new("Root");

    /// <summary>Directly below the root.</summary>
    public event Action<WatchGroup>? OnWatchGroupAdded { add => RootGroup.OnChildAdded += value; remove => RootGroup.OnChildAdded -= value; }
    public event Action<WatchGroup>? OnWatchGroupRemoved { add => RootGroup.OnChildRemoved += value; remove => RootGroup.OnChildRemoved -= value; }

    public void AddListener(IWatchListener listener) => listeners.Add(listener);
    public void RemoveListener(IWatchListener listener) => listeners.Remove(listener);

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        if (listeners.Count > 0) RootGroup.Update();
    }
}
