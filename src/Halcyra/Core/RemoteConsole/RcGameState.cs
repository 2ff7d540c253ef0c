using Halcyra.World;

namespace Halcyra.Core.RemoteConsole;

/// <summary>The state of the running game.</summary>
public sealed class RcGameState : GameState
{
    public void Update()
    {
        var mode = Sessions.GameMode.Instance;
        var server = Sessions.Server.Instance;
        GameMode = mode.OrNull()?.Name ?? "";
        Scene = SceneManager.Instance.OrNull()?.ActiveSceneInfo.OrNull()?.DisplayName ?? "";
        IsUsingMatchmaking = server.Exists() && server.Settings.IsUsingMatchmaking;
        Tickrate = server.OrNull()?.TickRate ?? 0;
        MaxPlayers = server.OrNull()?.MaxPlayers ?? 0;
        UpTime = TimeSpan.FromSeconds(Clock.RealTime);
        Players.Clear();
        foreach (var player in mode.OrNull()?.Players ?? []) Players.Add(new((int)player.NumId, player.Name, player.IsBot));
    }
}
