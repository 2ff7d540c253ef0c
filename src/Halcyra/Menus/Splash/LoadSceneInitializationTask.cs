/*
 * Loads the given scene without activating it, so that the splash can finish first; SplashManager
 * activates it later through Command.
 */
using Halcyra.World;

namespace Halcyra.Menus;

/// <summary>Gets the scene ready that comes after the splash.</summary>
public sealed class LoadSceneInitializationTask(SceneInfo scene) : InitializationTask("Scene load", 0.5f)
{
    bool isLoaded;

    public SceneLoadCommand Command { get; } = new(scene) { AutoActivateScene = false, UseTransitionScene = false };

    protected override void StartInternal()
    {
        // Subscribed before the load starts, so that its end can't be missed.
        Command.OnSceneLoadFinished += _ => isLoaded = true;
        SceneManager.Instance.LoadScene(Command);
    }

    public override float GetProgress() => isLoaded ? 1 : Command.LoadProgress;
}
