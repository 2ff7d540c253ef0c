namespace Halcyra.Storage;

/// <summary>A saved file made of modules, which save and load in the order in which they were added.</summary>
public abstract class ModulatedFile<TModule> : HcFile where TModule : FileModule<TModule>
{
    readonly List<TModule> modules = [];
    readonly Dictionary<Type, TModule> modulesByType = [];

    public IReadOnlyList<TModule> Modules => modules;

    public void AddModule(TModule module)
    {
        modules.Add(module);
        modulesByType[module.GetType()] = module;
    }

    /// <summary>The module of exactly this class.</summary>
    public T? GetModule<T>() where T : TModule => (T?)modulesByType.GetValueOrDefault(typeof(T));

    /// <summary>Where derived files add their modules.</summary>
    protected virtual void AddModules() { }

    protected override void SerializeInternal(Node root)
    {
        foreach (var module in modules) module.SaveInternal(root);
    }

    protected override void DeserializeInternal(Node root)
    {
        // Modules that are added meanwhile belong to the next load.
        var present = modules.ToArray();
        foreach (var module in present) module.LoadInternal(root);
        foreach (var module in present) module.ResolveReferencesInternal();
        foreach (var module in present) module.InitializeInternal();
    }
}
