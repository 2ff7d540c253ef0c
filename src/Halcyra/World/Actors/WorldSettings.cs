using Halcyra.Sessions;
using Runtime.Drawing;

namespace Halcyra.World;

/// <summary>What a scene says about itself: where players start, its sun, and the settings of single modes.</summary>
public class WorldSettings : Component
{
    static WorldSettings? instance;
    static Scene? instanceCheckScene;

    public MinimapSettings MinimapSettings = new();

    /// <summary>For trying out the scene.</summary>
    public GameMode? DefaultGameMode;

    /// <summary>All of the scene, if none are named.</summary>
    public ReflectionProbe[] ReflectionProbes = [];
    public Light? SunLight;

    /// <summary>Their children count.</summary>
    public Transform? GameModeSettingsRoot, SpawnPointsRoot;

    readonly Dictionary<Type, GameModeWorldSettings> gameModeSettingsByType = [];
    readonly List<Transform> spawnPoints = [];
    bool isInitialized;

    /// <summary>That of the active scene, if it has one. A scene is searched only once.</summary>
    public static WorldSettings? Instance
    {
        get
        {
            if (instance.Exists()) return instance;
            if (Scenes.Active == instanceCheckScene) return null;
            instanceCheckScene = Scenes.Active;
            var found = new List<WorldSettings>();
            Scenes.Active.FindAll(found);
            if (found.Count > 0) found[0].EnsureInitialized();
            return instance.OrNull();
        }
    }

    public IReadOnlyList<Transform> SpawnPoints => spawnPoints;

    /// <summary>Those of exactly this class.</summary>
    public T? GetGameModeSettings<T>() where T : GameModeWorldSettings => gameModeSettingsByType.GetValueOrDefault(typeof(T)) as T;

    public void EnsureInitialized()
    {
        if (isInitialized) return;
        isInitialized = true;
        Initialize();
    }

    protected override void OnCreate() => EnsureInitialized();

    protected override void OnRemoved()
    {
        if (instance == this) (instance, instanceCheckScene) = (null, null);
    }

    protected virtual void Initialize()
    {
        (instance, instanceCheckScene) = (this, Scenes.Active);
        if (SpawnPointsRoot.Exists()) spawnPoints.AddRange(SpawnPointsRoot.Children);
        if (GameModeSettingsRoot.Exists())
            foreach (Transform child in GameModeSettingsRoot.Children)
                if (child.Object.Get<GameModeWorldSettings>().OrNull() is { } settings) gameModeSettingsByType[settings.GetType()] = settings;
        if (ReflectionProbes.Length > 0 || Object.Scene is null) return;
        var probes = new List<ReflectionProbe>();
        Object.Scene.FindAll(probes);
        ReflectionProbes = [.. probes];
    }
}
