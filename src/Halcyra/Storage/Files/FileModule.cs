namespace Halcyra.Storage;

/// <summary>
/// A part of a saved file with a node of its own. A load replaces what the module holds: when a damaged file gives way
/// to its backup, the same module is loaded twice.
/// </summary>
public abstract class FileModule<TModule>(string moduleNodeName) where TModule : FileModule<TModule>
{
    readonly List<TModule> subModules = [];

    public string ModuleNodeName => moduleNodeName;

    /// <summary>The node of the last save or load, and the one it hangs under.</summary>
    public Node? ModuleNode { get; protected set; }
    public Node? ParentNode { get; private set; }

    public IReadOnlyList<TModule> SubModules => subModules;

    /// <summary>Adds a part that is saved below this one's node.</summary>
    public void AddModule(TModule subModule) => subModules.Add(subModule);

    protected virtual Node CreateNodes() => new(moduleNodeName);

    protected abstract void Save(Node moduleNode);
    protected abstract void Load(Node moduleNode);

    /// <summary>After the parts below have loaded.</summary>
    protected virtual void LateLoad(Node moduleNode) { }

    /// <summary>After all modules of the file have loaded.</summary>
    protected virtual void ResolveReferences() { }

    /// <summary>After all references are resolved.</summary>
    protected virtual void Initialize() { }

    internal void SaveInternal(Node parent)
    {
        ParentNode = parent;
        ModuleNode = CreateNodes();
        Save(ModuleNode);
        foreach (var module in subModules) module.SaveInternal(ModuleNode);
        parent.AddNode(ModuleNode);
    }

    internal void LoadInternal(Node parent)
    {
        ParentNode = parent;
        ModuleNode = parent.FindNode(moduleNodeName);
        if (ModuleNode is null) return;
        Load(ModuleNode);
        foreach (var module in subModules) module.LoadInternal(ModuleNode);
        LateLoad(ModuleNode);
    }

    internal void ResolveReferencesInternal()
    {
        ResolveReferences();
        foreach (var module in subModules) module.ResolveReferencesInternal();
    }

    internal void InitializeInternal() => Initialize();
}

/// <summary>A part of a saved file that doesn't belong to a player.</summary>
public abstract class StandardFileModule(string moduleNodeName) : FileModule<StandardFileModule>(moduleNodeName);
