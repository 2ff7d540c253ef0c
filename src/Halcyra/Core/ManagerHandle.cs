namespace Halcyra.Core;

/// <summary>What the core sees of a manager, whatever its class.</summary>
public abstract class ManagerHandle : Component
{
    /// <summary>True for a manager that lives for the whole run, false for one that lives and dies with its scene.</summary>
    public virtual bool IsPersistentManager => true;

    /// <summary>The step of the run is done, and that of the present scene.</summary>
    public bool HasAwoken { get; private set; }
    public bool HasProcessedSceneChange { get; private set; }
    public bool HasInitialized => HasAwoken && HasProcessedSceneChange;

    /// <summary>Stays set after a step that threw: then only the core tries again, not every look-up.</summary>
    public bool IsInitializing { get; private set; }

    /// <summary>Runs the steps that are due: the one of the run, then the one of the scene.</summary>
    internal void Initialize()
    {
        if (HasInitialized) return;
        IsInitializing = true;
        if (!HasAwoken) AwakeManager();
        HasAwoken = true;
        OnSceneChanged();
        HasProcessedSceneChange = true;
        IsInitializing = false;
    }

    internal void PrepareForNewScene()
    {
        HasProcessedSceneChange = false;
        FlushInstance();
    }

    /// <summary>Once in its life, before anybody gets to see it. Managers that it reads are ready by then.</summary>
    protected virtual void AwakeManager() { }

    /// <summary>Once for each scene, the first one included.</summary>
    protected virtual void OnSceneChanged() { }

    /// <summary>Once, before its first frame.</summary>
    protected virtual void StartManager() { }

    internal abstract void FlushInstance();

    protected sealed override void OnStart() => StartManager();
}
