using Runtime.Drawing;

namespace Runtime;

/// <summary>
/// Changes of the scene. Scene files are the templates below the folder "Levels"; one is known by its file's name, and
/// by its place in the order of names. Every change happens at the start of the next frame.
/// </summary>
public static class Scenes
{
    public const string Folder = "Levels";

    static readonly List<SceneLoad> loads = [];

    public static Scene Active { get; private set; } = new("");

    /// <summary>Holds what outlives every change.</summary>
    public static Scene Lasting { get; } = new("Lasting");

    public static IReadOnlyList<string> Names => [.. Assets.PathsOf(typeof(SceneObject), Folder).Select(NameOf).Distinct()];

    /// <summary>Another scene will take this one's place, as soon as it is read and may.</summary>
    internal static bool IsChanging => loads.Exists(static load => !load.IsAdded);

    /// <summary>The old scene is about to be cleared: its objects are still there.</summary>
    public static event Action<Scene>? Leaving;

    /// <summary>The new scene's objects are created, but not started yet.</summary>
    public static event Action<Scene>? Loaded;

    public static bool Has(string name) => Assets.TemplateFile($"{Folder}/{name}") is not null;

    public static SceneLoad Load(string name) => Begin(name, mayActivate: true, added: false);

    /// <summary>Prepares a scene, then waits until <see cref="SceneLoad.MayActivate"/> is set.</summary>
    public static SceneLoad LoadInBackground(string name) => Begin(name, mayActivate: false, added: false);

    /// <summary>Puts the objects of a scene beside those of the active one.</summary>
    public static SceneLoad Add(string name) => Begin(name, mayActivate: true, added: true);

    /// <summary>For a scene that will probably be next: reads its file now, and its meshes on a thread of their own.</summary>
    public static void ReadAhead(string name)
    {
        var renderers = new List<ModelRenderer>();
        Assets.Find<SceneObject>($"{Folder}/{name}").OrNull()?.GetAll(renderers);
        var parts = renderers.Select(renderer => renderer.Model).Distinct().SelectMany(model => model.OrNull()?.Parts ?? []).Where(part => part.Mesh.Exists()).ToList();
        Task.Run(() => parts.ForEach(part => part.Mesh!.ReadAhead(part.IsVisible)));
    }

    /// <summary>Forgets a load that hasn't taken over yet.</summary>
    public static void Cancel(SceneLoad load) => loads.Remove(load);

    static SceneLoad Begin(string name, bool mayActivate, bool added)
    {
        var load = new SceneLoad(name, added) { MayActivate = mayActivate };
        loads.Add(load);
        return load;
    }

    /// <summary>At the start of a frame: takes every load a step further. Those that begin meanwhile wait for the next frame.</summary>
    internal static void Advance()
    {
        foreach (var load in loads.ToArray())
        {
            if (!load.Prepare()) continue;
            loads.Remove(load);
            if (load.Template.Exists()) Activate(load, load.Template);
            load.IsDone = true;
        }
    }

    static void Activate(SceneLoad load, SceneObject template)
    {
        if (!load.IsAdded)
        {
            Leaving.InvokeEach(Active);
            Clear(Active);
            Active = new(load.Name);
        }
        SceneObject.Instantiate(template);
        Loaded.InvokeEach(Active);
    }

    /// <summary>Destroys all objects of a scene at once, with their callbacks, and what these make.</summary>
    static void Clear(Scene scene)
    {
        for (int round = 0; round < 10 && scene.RootList.Count > 0; round++)
        {
            foreach (var root in scene.RootList.ToArray()) root.Destroy();
            Lifecycle.DestroyLeaving();
        }
    }

    internal static void ClearAll()
    {
        Clear(Active);
        Clear(Lasting);
    }

    static string NameOf(string path) => path[(path.LastIndexOf('/') + 1)..];
}

/// <summary>One change of the scene under way.</summary>
public sealed class SceneLoad
{
    /// <summary>Where a load stands that only waits for <see cref="MayActivate"/>.</summary>
    public const float ReadyAt = 0.9f;

    internal SceneLoad(string name, bool isAdded) => (Name, IsAdded) = (name, isAdded);

    internal SceneObject? Template { get; private set; }
    internal bool IsAdded { get; }

    public string Name { get; }
    public bool MayActivate { get; set; }
    public bool IsDone { get; internal set; }
    public float Progress => IsDone ? 1 : isRead ? ReadyAt : 0;

    bool isRead;

    /// <summary>True once the scene can be activated, or when there is none of that name.</summary>
    internal bool Prepare()
    {
        if (!isRead)
        {
            Template = Assets.Find<SceneObject>($"{Scenes.Folder}/{Name}");
            if (Template.Exists()) Networking.NetworkObjects.NamePlaces(Template, Name);
            else Log.Error($"There is no scene {Name}");
            isRead = true;
        }
        return MayActivate || !Template.Exists();
    }
}
