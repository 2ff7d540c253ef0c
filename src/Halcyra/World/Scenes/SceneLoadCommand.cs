namespace Halcyra.World;

/// <summary>Whether a scene takes the place of all others, or comes beside them.</summary>
public enum LoadSceneMode { Single, Additive }

/// <summary>
/// One change of the scene. It can stop when the new scene is ready, and wait for <see cref="AutoActivateScene"/>.
/// </summary>
public sealed class SceneLoadCommand(SceneInfo sceneInfo)
{
    /// <summary>Go through the transition scene, so that the old and the new scene are never in memory together.</summary>
    public bool UseTransitionScene { get; set; } = true;

    /// <summary>Get the scene ready while the old one goes on. Otherwise it takes over as soon as it can, and nobody can hold it back.</summary>
    public bool LoadAsynchronously { get; set; } = true;

    public LoadSceneMode LoadSceneMode { get; set; }

    /// <summary>Give back the memory of what only the old scene showed, before the new one needs it.</summary>
    public bool UnloadUnusedAssets { get; set; } = true;

    public SceneInfo SceneInfo => sceneInfo;
    public SceneLoad? LoadOperation { get; private set; }
    public float LoadProgress => LoadOperation?.Progress ?? 0;
    public bool IsAsyncLoadDone => LoadProgress >= SceneLoad.ReadyAt;
    public bool HasSceneBeenActivated { get; private set; }

    /// <summary>The new scene is there.</summary>
    public bool IsDone => LoadOperation is { IsDone: true };

    public event Action<SceneLoadCommand>? OnSceneLoadStarted;
    public event Action<SceneLoadCommand>? OnSceneLoadFinished;
    public event Action<SceneLoadCommand>? OnScenePreActivation;
    public event Action<SceneLoadCommand>? OnSceneActivated;
    public event Action<SceneLoadCommand>? OnSceneChangeFinished;

    /// <summary>Switched on late, it activates a scene that is ready at once.</summary>
    public bool AutoActivateScene
    {
        get;
        set
        {
            field = value;
            if (value) ActivateScene();
        }
    } = true;

    internal IEnumerator<Wait> LoadScene()
    {
        LoadOperation = LoadSceneMode == LoadSceneMode.Additive ? Scenes.Add(SceneInfo.FileName) : Scenes.Load(SceneInfo.FileName);
        LoadOperation.MayActivate = !LoadAsynchronously;
        OnSceneLoadStarted.InvokeEach(this);
        return LoadAsynchronously ? LoadInBackground() : LoadAtOnce();
    }

    /// <summary>Gets the scene ready, and activates it if that is wanted by then.</summary>
    IEnumerator<Wait> LoadInBackground()
    {
        while (!IsAsyncLoadDone) yield return Wait.Frame;
        OnSceneLoadFinished.InvokeEach(this);
        if (AutoActivateScene) ActivateScene();
    }

    IEnumerator<Wait> LoadAtOnce()
    {
        OnScenePreActivation.InvokeEach(this);
        while (!IsDone) yield return Wait.Frame;
        OnSceneLoadFinished.InvokeEach(this);
        HasSceneBeenActivated = true;
        OnSceneActivated.InvokeEach(this);
    }

    public void ActivateScene()
    {
        if (!LoadAsynchronously || LoadOperation is null || !IsAsyncLoadDone || HasSceneBeenActivated) return;
        HasSceneBeenActivated = true;
        OnScenePreActivation.InvokeEach(this);
        LoadOperation.MayActivate = true;
        OnSceneActivated.InvokeEach(this);
    }

    internal void FinishChange() => OnSceneChangeFinished.InvokeEach(this);
}
