using Halcyra.Core;

namespace Halcyra.World;

/// <summary>
/// One change of the scene. It can stop when the new scene is ready, and wait for <see cref="AutoActivateScene"/>.
/// </summary>
public sealed class SceneLoadCommand(SceneInfo sceneInfo)
{
    /// <summary>Go through the transition scene, so that the old and the new scene are never in memory together.</summary>
    public bool UseTransitionScene { get; set; } = true;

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

    /// <summary>Gets the scene ready, and activates it if that is wanted by then.</summary>
    internal IEnumerator<Wait> LoadScene()
    {
        LoadOperation = Scenes.LoadInBackground(SceneInfo.FileName);
        OnSceneLoadStarted.SafeInvoke(this);
        while (!IsAsyncLoadDone) yield return Wait.Frame;
        OnSceneLoadFinished.SafeInvoke(this);
        if (AutoActivateScene) ActivateScene();
    }

    public void ActivateScene()
    {
        if (LoadOperation is null || !IsAsyncLoadDone || HasSceneBeenActivated) return;
        HasSceneBeenActivated = true;
        OnScenePreActivation.SafeInvoke(this);
        LoadOperation.MayActivate = true;
        OnSceneActivated.SafeInvoke(this);
    }

    internal void FinishChange() => OnSceneChangeFinished.SafeInvoke(this);
}
