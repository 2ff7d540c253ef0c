using Halcyra.Sessions;
using Runtime.Networking;

namespace Halcyra.World;

/// <summary>Knows the scenes there are, and changes from one to another.</summary>
[InitialisedAtStart]
public class SceneManager : Manager<SceneManager>
{
    /// <summary>Seconds that a choice must last before its scene is read: until then the player may choose on.</summary>
    const float ChoiceTime = 0.4f;

    static readonly LogCategory Lc = new("scene_management", "Scene Management");
    static readonly ConCommand change = new("scene_change", ChangeScene, "<scene name>", "Changes to the provided scene.");
    static readonly ConCommand reload = new("scene_reload", () => ChangeScene(Instance.Destination), "Reloads the current scene.");

    readonly Database<SceneInfo> sceneInfos = new();
    readonly Dictionary<string, SceneInfo> sceneInfosByName = [];

    /// <summary>Those whose scene is ready, until it is there.</summary>
    readonly List<SceneLoadCommand> sceneLoadCommands = [];

    /// <summary>The change under way. A newer one takes its place: nobody shall end up where he no longer wants to go.</summary>
    (Routine Routine, SceneLoadCommand Command)? current;

    Routine? foresight;

    /// <summary>The player waits for a scene: now is the time to get ready what it will need, in steps so that the wait can be seen to pass.</summary>
    public static event Func<SceneInfo, IEnumerator<Wait>>? OnPreparation;

    /// <summary>The scene between two others is there: the moment to say where the way leads.</summary>
    public static event Action<SceneLoadCommand>? OnTransition;

    /// <summary>A loaded scene is about to take over.</summary>
    public static event Action<SceneInfo>? OnScenePreActivation;

    /// <summary>A scene that has a record took over.</summary>
    public static event Action<SceneInfo>? OnActiveSceneChanged;

    public IReadOnlyList<SceneInfo> SceneInfos => sceneInfos.Records;
    public SceneInfo? MainMenuScene { get; set; }
    public SceneInfo? TransitionScene { get; private set; }
    public static Scene ActiveScene => Scenes.Active;
    public SceneInfo? ActiveSceneInfo { get; private set; }
    public bool IsInTransitionScene => TransitionScene.Exists() && ActiveSceneInfo == TransitionScene;

    /// <summary>The player is on his way to another scene. What opens meanwhile goes with the scene in between.</summary>
    public bool IsChangingScene => current is { Command.IsDone: false };

    /// <summary>The active scene, or the one that the player is on his way to: nobody means to stay in between.</summary>
    string Destination => IsChangingScene ? current!.Value.Command.SceneInfo.FileName : ActiveScene.Name;

    /// <summary>Whether the game has the file of a scene.</summary>
    public static bool HasScene(string fileName) => Scenes.Has(fileName);

    protected override void AwakeManager()
    {
        foreach (var info in ResourcesManager.LoadAll<SceneInfo>("Scenes")) AddSceneInfo(info);
    }

    /// <summary>A mode whose id is mistyped in a record would otherwise be missing without a word.</summary>
    protected override void StartManager()
    {
        if (GameTypeManager.Instance.OrNull() is not { } modes) return;
        foreach (var info in SceneInfos)
            foreach (int id in info.SupportedGameModeIds)
                if (!modes.GetGameMode(id).Exists()) HcDebug.LogWarning(Lc, $"Found unknown supported game mode \"{id}\" in scene info \"{info.Name}\".");
    }

    protected override void OnSceneChanged()
    {
        ActiveSceneInfo = GetSceneInfo(ActiveScene.Name);
        if (!ActiveSceneInfo.Exists()) return;
        OnSceneChangedInternal(ActiveSceneInfo);
        OnActiveSceneChanged.InvokeEach(ActiveSceneInfo);
    }

    /// <summary>For a game that must know before all others.</summary>
    protected virtual void OnSceneChangedInternal(SceneInfo info) { }

    protected virtual void OnScenePreActivationInternal(SceneLoadCommand command) => OnScenePreActivation.InvokeEach(command.SceneInfo);

    /// <summary>False if the file of the scene has a record already.</summary>
    public bool AddSceneInfo(SceneInfo info)
    {
        if (!sceneInfosByName.TryAdd(info.FileName, info)) return false;
        if (GetSceneInfo(info.NumId).OrNull() is { } other)
            HcDebug.LogWarning(Lc, $"Scene \"{info.Name}\" has num ID {info.NumId} but this num ID is already in use by scene \"{other.Name}\".");
        sceneInfos.AddTemplate(info);
        if (info.SceneType == SceneType.MainMenu) MainMenuScene = info;
        if (info.SceneType == SceneType.TransitionScene) TransitionScene = info;
        return true;
    }

    public SceneInfo? GetSceneInfo(string fileName) => sceneInfosByName.GetValueOrDefault(fileName);
    public SceneInfo? GetSceneInfo(int numId) => sceneInfos.Get(numId);
    public SceneInfo[] GetSceneInfos(SceneType type) => [.. SceneInfos.Where(info => info.SceneType == type)];

    /// <summary>Replaces what the list holds.</summary>
    public void GetSceneInfos(SceneType type, List<SceneInfo> found)
    {
        found.Clear();
        found.AddRange(SceneInfos.Where(info => info.SceneType == type));
    }

    /// <summary>
    /// The player has chosen where he will go, and still looks at a menu. Its files are read meanwhile, so that he waits less.
    /// </summary>
    public void Foresee(SceneInfo? next)
    {
        foresight?.Stop();
        if (next.Exists() && !App.IsHeadless) foresight = StartRoutine(ReadAhead(next));
    }

    static IEnumerator<Wait> ReadAhead(SceneInfo next)
    {
        yield return Wait.RealSeconds(ChoiceTime);
        Scenes.ReadAhead(next.FileName);
    }

    /// <summary>Only gets a scene ready, without the steps of a change.</summary>
    public SceneLoad LoadSceneAsync(SceneInfo info) => Scenes.LoadInBackground(info.FileName);

    public void LoadTransitionScene()
    {
        if (TransitionScene.Exists()) Scenes.Load(TransitionScene.FileName);
    }

    /// <summary>A scene without a record is loaded too, without steps between.</summary>
    public void LoadScene(string fileName, bool useTransitionScene = true)
    {
        if (GetSceneInfo(fileName).OrNull() is { } info)
        {
            LoadScene(info, useTransitionScene);
            return;
        }
        LogWarning($"Could not find scene info for scene \"{fileName}\". Falling back to loading the scene directly.");
        Scenes.Load(fileName);
    }

    public SceneLoadCommand LoadScene(SceneInfo info, bool useTransitionScene = true)
    {
        var command = new SceneLoadCommand(info) { UseTransitionScene = useTransitionScene };
        LoadScene(command);
        return command;
    }

    public void LoadScene(SceneLoadCommand command)
    {
        if (command.SceneInfo.Exists())
        {
            if (!command.SceneInfo.IsAvailable)
            {
                LogError($"Can't load scene \"{command.SceneInfo.FileName}\": it has a record, but no level.");
                return; // Or the player would be stuck on the way there.
            }
            HalcyraCore.IsPaused = false;
            if (command.LoadSceneMode == LoadSceneMode.Single) Cancel();
            var routine = StartRoutine(Execute(command));
            if (command.LoadSceneMode == LoadSceneMode.Single) current = (routine, command);
            return;
        }
        LogError("Can't load the scene because the scene info could not be found. Falling back to the main menu.");
        LoadMainMenuScene();
    }

    public void LoadMainMenuScene()
    {
        if (MainMenuScene.Exists()) LoadScene(MainMenuScene);
        else LogError("Could not load the main menu because the main menu scene is not set.");
    }

    void Cancel()
    {
        if (current is not { Command.HasSceneBeenActivated: false } old) return;
        old.Routine.Stop();
        sceneLoadCommands.Remove(old.Command);
        if (old.Command.LoadOperation is { } load) Scenes.Cancel(load);
    }

    public void ReloadScene() => LoadScene(Destination);

    protected override void Tick()
    {
        for (int i = 0; i < sceneLoadCommands.Count; i++)
        {
            if (!sceneLoadCommands[i].IsDone) continue;
            var done = sceneLoadCommands[i];
            sceneLoadCommands.RemoveAt(i--);
            done.FinishChange();
        }
    }

    IEnumerator<Wait> Execute(SceneLoadCommand command)
    {
        if (command.UseTransitionScene && TransitionScene.Exists())
        {
            var transition = Scenes.Load(TransitionScene.FileName);
            while (!transition.IsDone) yield return Wait.Frame;
            OnTransition.InvokeEach(command);
            yield return Wait.Frame; // It is seen before the work begins, and its picture counts as used.
        }
        if (command.UnloadUnusedAssets) Assets.FreeUnused();
        foreach (var prepare in Delegate.EnumerateInvocationList(OnPreparation)) yield return Wait.For(prepare(command.SceneInfo));
        command.OnScenePreActivation += OnScenePreActivationInternal;
        yield return Wait.For(command.LoadScene());
        sceneLoadCommands.Add(command);
    }

    static void ChangeScene(string[] arguments)
    {
        if (arguments.Length != 1) change.PrintSyntaxError();
        else ChangeScene(arguments[0]);
    }

    static void ChangeScene(string fileName)
    {
        if (NetworkServer.IsActive && Server.Instance.Exists()) Server.Instance.ChangeScene(fileName);
        else if (NetworkClient.IsActive) LogWarning("Can't change scenes: connected to a server as a remote client.");
        else Instance.LoadScene(fileName);
    }
}
