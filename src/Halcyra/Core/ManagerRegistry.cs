using static Halcyra.Core.ResourcesManager;

namespace Halcyra.Core;

/// <summary>The managers of the run and those of the scene, one a class, in the order in which they came.</summary>
sealed class ManagerRegistry
{
    const string ManagersName = "Managers";

    readonly OrderedDictionary<Type, ManagerHandle> managers = [];
    readonly List<ManagerHandle> templates = [];
    Transform persistentHome = null!, transientHome = null!;

    public Transform PersistentRoot => persistentHome.Parent!;
    public Transform TransientRoot => transientHome.Parent!;

    /// <summary>Creates the managers of the run and of the first scene; they are initialised later.</summary>
    public void Start(SceneObject core)
    {
        CollectTemplates();
        persistentHome = CreateHome("~ Engine (persistent) ~");
        PersistentRoot.Object.KeepForever();
        core.Transform.SetParent(PersistentRoot);
        HcDebug.Log(HalcyraCore.Lc, Verbosity.Detailed, "Loading core managers...");
        Load(isPersistent: true);
        LoadSceneManagers();
    }

    /// <summary>The exact class first, else the oldest one that derives from it. It is initialised unless that is under way.</summary>
    public T? Get<T>() where T : ManagerHandle
    {
        if (!managers.TryGetValue(typeof(T), out var found)) found = managers.Values.FirstOrDefault(manager => manager is T && manager.Exists());
        if (!found.Exists()) return null;
        if (!found.HasInitialized && !found.IsInitializing) Initialize(found);
        return (T)found;
    }

    public void Initialize()
    {
        Initialize(isPersistent: true);
        Initialize(isPersistent: false);
    }

    /// <summary>Replaces the managers of the old scene, and gives those of the run their step for the new one.</summary>
    public void EnterScene()
    {
        Unload();
        LoadSceneManagers();
        foreach (var manager in Of(isPersistent: true)) manager.PrepareForNewScene();
        foreach (var manager in Of(isPersistent: true)) Initialize(manager);
        Initialize(isPersistent: false);
    }

    /// <summary>Takes a manager in, and over the place of another one of its class.</summary>
    public void Add(ManagerHandle manager)
    {
        manager.Transform.SetParent(HomeOf(manager));
        managers[manager.GetType()] = manager;
        HcDebug.Log(HalcyraCore.Lc, Verbosity.Detailed, $"Loaded {KindOf(manager.IsPersistentManager)} manager \"{manager.Name}\".", manager);
    }

    /// <summary>Makes a manager from its template, unless there is one of its class.</summary>
    public void Load(ManagerHandle template)
    {
        if (managers.TryGetValue(template.GetType(), out var existing))
        {
            HcDebug.LogWarning(HalcyraCore.Lc, $"Tried to load {KindOf(template.IsPersistentManager)} manager \"{template.Name}\" but it already exists in the scene as \"{existing.Name}\". Skipping.", template);
            return;
        }
        var manager = SceneObject.Instantiate(template, HomeOf(template));
        manager.Name = manager.GetType().Name;
        Add(manager);
    }

    /// <summary>One that was refused as a duplicate doesn't take the entry of the real one along.</summary>
    public bool Remove(ManagerHandle manager) => managers.GetValueOrDefault(manager.GetType()) == manager && managers.Remove(manager.GetType());

    /// <summary>Forgets a manager; its object stays.</summary>
    public bool Remove(Type managerClass)
    {
        if (managers.Remove(managerClass)) return true;
        HcDebug.LogWarning(HalcyraCore.Lc, $"Tried to remove manager of type \"{managerClass.Name}\" but no such manager has been added.");
        return false;
    }

    /// <summary>Forgets the managers of the old scene, and any that broke off without saying goodbye.</summary>
    void Unload()
    {
        foreach (var (type, manager) in managers.ToArray())
        {
            if (manager.IsPersistentManager && manager.Exists()) continue;
            managers.Remove(type);
            if (manager.IsPersistentManager) HcDebug.LogError(HalcyraCore.Lc, $"Unloaded broken manager of type \"{type.Name}\".");
            else HcDebug.Log(HalcyraCore.Lc, Verbosity.Detailed, $"Unloaded transient manager of type \"{type.Name}\".");
        }
    }

    /// <summary>A copy, since a step may bring managers along or remove some.</summary>
    List<ManagerHandle> Of(bool isPersistent) => managers.Values.Where(manager => manager.IsPersistentManager == isPersistent).ToList();

    void Initialize(bool isPersistent)
    {
        HcDebug.Log(HalcyraCore.Lc, Verbosity.Detailed, $"Initializing {KindOf(isPersistent)} managers...");
        foreach (var manager in Of(isPersistent))
        {
            if (manager.HasInitialized) continue;
            HcDebug.Log(HalcyraCore.Lc, Verbosity.Detailed, $"Initializing {KindOf(isPersistent)} manager \"{manager.Name}\"...");
            Initialize(manager);
        }
    }

    /// <summary>One that throws doesn't stop the others.</summary>
    static void Initialize(ManagerHandle manager)
    {
        try { manager.Initialize(); }
        catch (Exception exception) { HcDebug.LogException(exception, manager); }
    }

    /// <summary>A game manager takes the place of the framework's if its class is the same or derives from it.</summary>
    void CollectTemplates()
    {
        var ofGame = LoadAll<ManagerHandle>(ManagersName, LoadMode.GameAssetsOnly);
        templates.AddRange(LoadAll<ManagerHandle>(ManagersName, LoadMode.EngineAssetsOnly)
            .Where(engine => !ofGame.Exists(game => game.GetType().IsAssignableTo(engine.GetType()))));
        templates.AddRange(ofGame);
    }

    void LoadSceneManagers()
    {
        transientHome = CreateHome("~ Engine ~");
        HcDebug.Log(HalcyraCore.Lc, Verbosity.Detailed, "Loading transient managers...");
        AddFromScene();
        Load(isPersistent: false);
    }

    /// <summary>Managers may also stand in a scene, below an object "Managers".</summary>
    void AddFromScene()
    {
        var home = Scenes.Active.Roots.SelectMany(root => root.Transform.Children.Select(child => child.Object).Prepend(root))
            .FirstOrDefault(candidate => candidate.Name == ManagersName && candidate.IsActive && candidate != transientHome.Object);
        if (!home.Exists()) return;
        foreach (var child in home.Transform.Children.Reverse())
        {
            if (child.Object.Get<ManagerHandle>().OrNull() is not { } manager)
                HcDebug.LogWarning(HalcyraCore.Lc, $"Manager game object \"{child.Name}\" has no manager script.", child);
            else if (managers.ContainsKey(manager.GetType()))
                HcDebug.LogWarning(HalcyraCore.Lc, $"Ignoring manager instance \"{manager.Name}\" because a manager of the same type is already active.", manager);
            else Add(manager);
        }
    }

    void Load(bool isPersistent)
    {
        foreach (var template in templates)
            if (template.IsPersistentManager == isPersistent) Load(template);
    }

    static string KindOf(bool isPersistent) => isPersistent ? "persistent" : "transient";

    /// <summary>An object for managers, below a new root that comes before all others.</summary>
    static Transform CreateHome(string rootName)
    {
        var root = SceneObject.Create(rootName).Transform;
        root.SiblingIndex = 0;
        return SceneObject.Create(ManagersName, root).Transform;
    }

    Transform HomeOf(ManagerHandle manager) => manager.IsPersistentManager ? persistentHome : transientHome;
}
