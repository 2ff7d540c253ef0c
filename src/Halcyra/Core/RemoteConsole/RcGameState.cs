using Halcyra.World;

namespace Halcyra.Core.RemoteConsole;

/// <summary>The state of the running game.</summary>
public sealed class RcGameState : GameState
{
    public void Update()
    {
        Scene = SceneManager.Instance.OrNull()?.ActiveSceneInfo.OrNull()?.DisplayName ?? "";
        UpTime = TimeSpan.FromSeconds(Clock.RealTime);
    }
}
