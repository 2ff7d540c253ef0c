using System.Globalization;

namespace Halcyra.Core;

/// <summary>
/// The root of the framework. It lives for the whole run: it starts everything in a fixed order, brings the managers
/// along from scene to scene, and ticks before everybody else.
/// </summary>
[InitialisedAtStart]
[TickPlace(-1000)]
public sealed class HalcyraCore : Component
{
    internal static readonly LogCategory Lc = new("core", "Core");

    static readonly BoolConVar developer = new("developer", false, "Toggles developer mode.", ConFlags.Development);
    static readonly ConCommand timescale = new("timescale", ChangeTimeScale, "<time scale>", "Sets the time scale.", ConFlags.Development);
    static readonly ConCommand pauseEditor = new("editor_pause", () => { }, "Pauses the editor.", ConFlags.Development);
    static readonly ConCommand quit = new("quit", Quit, "Quits the game.");
    static readonly ConCommand collect = new("mem_gccollect", GC.Collect, "Forces memory garbage collection.");

    static HalcyraCore? current;
    static Scene? processedScene;

    readonly ManagerRegistry managers = new();
    readonly List<CoreComponent> components = [];

    [Setting] Verbosity logVerbosity = Verbosity.Informational;

    /// <summary>None only while the program ends.</summary>
    public static HalcyraCore Instance
    {
        get
        {
            if (!current.Exists() && !IsShuttingDown) CreateNewInstance();
            return current!;
        }
    }

    /// <summary>The version of the framework.</summary>
    public string Version { get; private set; } = "";

    /// <summary>Holds what lives for the whole run, and what lives and dies with the scene.</summary>
    public Transform PersistentRoot => managers.PersistentRoot;
    public Transform TransientRoot => managers.TransientRoot;

    public static BuildInfo BuildInfo { get; } = new();
    public static bool IsDevelopmentBuild => App.IsDevelopment;
    public static bool IsHeadlessModeEnabled => App.IsHeadless;

    /// <summary>From the moment the program begins to end.</summary>
    public static bool IsShuttingDown { get; private set; }

    public static bool IsDeveloperModeEnabled { get => developer; set => developer.Value = value; }

    public static bool IsPaused
    {
        get => Clock.TimeScale < 0.001f;
        set => Restraint.Time.Level = value ? 0 : 1;
    }

    /// <summary>The start-up hook, called once before the first scene.</summary>
    public static void KickStart() => _ = Instance;

    public static void Quit() => App.Quit();

    public void AddComponent(CoreComponent component) => components.Add(component);

    public static T? GetManager<T>() where T : ManagerHandle
    {
        InvalidateScene();
        return Instance.OrNull()?.managers.Get<T>();
    }

    /// <summary>For managers that come while the program runs: an object that is there, or a template.</summary>
    public void AddManager(ManagerHandle manager) => managers.Add(manager);
    public void LoadManager(ManagerHandle template) => managers.Load(template);

    /// <summary>False if there is no such manager. Its object isn't touched.</summary>
    public bool RemoveManager(Type managerClass) => managers.Remove(managerClass);
    public bool RemoveManager(ManagerHandle manager) => managers.Remove(manager);

    /// <summary>For one whose object is being removed.</summary>
    internal static void Forget(ManagerHandle manager)
    {
        if (!IsShuttingDown) current.OrNull()?.RemoveManager(manager);
    }

    /// <summary>
    /// Brings the managers into a new scene as soon as anybody looks for one there, which may be long before the scene
    /// tells that it is loaded.
    /// </summary>
    internal static void InvalidateScene()
    {
        if (processedScene != Scenes.Active && current.Exists()) current.OnSceneChanged(Scenes.Active);
    }

    static void CreateNewInstance()
    {
        var template = ResourcesManager.Load<HalcyraCore>(nameof(HalcyraCore));
        if (!template.Exists())
            HcDebug.LogWarning(Lc, $"There is no core template {ResourcesManager.GameAssetsDir}/{nameof(HalcyraCore)}.xml: an empty core is used instead.");
        var core = template.Exists() ? SceneObject.Instantiate(template) : SceneObject.Create(nameof(HalcyraCore)).Add<HalcyraCore>();
        core.Name = nameof(HalcyraCore);
    }

    protected override void OnCreate()
    {
        current = this;
        processedScene = Scenes.Active;
        Initialize();
    }

    void Initialize()
    {
        Lc.Verbosity = logVerbosity;
        Version = ResourcesManager.Load<TextAsset>("Version").OrNull()?.Text.Trim() ?? App.RuntimeVersion;
        HcDebug.Log(Lc, Verbosity.Detailed, "Halcyra Engine initializing...");
        HcDebug.Log(Lc, $"Halcyra Engine {Version}.");
        BuildInfo.Read();

        managers.Start(Object);
        Console.LoadEarlyConfigs();
        managers.Initialize();
        Console.LoadLateConfigs();

        Console.Start();
        Scenes.Loaded += OnSceneChanged;
        HcDebug.Log(Lc, Verbosity.Detailed, "Halcyra Engine initialized.");
    }

    void OnSceneChanged(Scene scene)
    {
        if (scene == processedScene || IsShuttingDown) return;
        processedScene = scene;
        HcDebug.Log(Lc, Verbosity.Informational, $"Scene changed to \"{scene.Name}\".");
        components.Clear();
        managers.EnterScene();
        HcDebug.Log(Lc, Verbosity.Detailed, "Scene change processed.");
    }

    protected override void Tick()
    {
        Console.Update();
        for (int i = 0; i < components.Count; i++)
            try
            {
                if (components[i].Enabled) components[i].Update();
            }
            catch (Exception exception) { HcDebug.LogException(exception); }
        MainThreadDispatcher.Update();
        Restraint.Update();
    }

    protected override void OnQuit() => IsShuttingDown = true;

    protected override void OnRemoved()
    {
        Scenes.Loaded -= OnSceneChanged;
        if (current == this) current = null;
    }

    static void ChangeTimeScale(string[] arguments)
    {
        if (arguments.Length == 0) Console.Print(Clock.TimeScale.ToString(CultureInfo.InvariantCulture));
        else if (arguments.Length > 1) timescale.PrintSyntaxError();
        else if (float.TryParse(arguments[0], NumberStyles.Float, CultureInfo.InvariantCulture, out float scale) && float.IsFinite(scale)) Restraint.Time.Level = scale;
        else HcDebug.LogWarning($"Invalid time scale \"{arguments[0]}\".");
    }
}
