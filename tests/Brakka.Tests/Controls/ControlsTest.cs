/*
 * Sets up a bare match for tests of controls and gives them short ways to act and to look. A test
 * calls Play, or only starts the core if it needs no match, submits console lines with Run, moves
 * the devices of Input, lets time pass, and then reads Value or Said.
 */
using Halcyra.Controls;
using Halcyra.Sessions;
using Runtime.Devices;

namespace Tests;

/// <summary>A game without rules and cars, in which one or two players of this device hold their controls.</summary>
public abstract class ControlsTest : RuntimeTest
{
    /// <summary>What "echo" wrote.</summary>
    protected readonly List<string> Said = [];

    protected ControlsTest() => Log.Written += entry =>
    {
        // Messages that start with a bracket, such as "[Input] ...", are the program's own and
        // stay out.
        if (entry.Type == LogMessageType.Log && !entry.Message.StartsWith('[')) Said.Add(entry.Message);
    };

    protected static InputManager Manager => InputManager.Instance;

    protected void Play(int players = 1)
    {
        var mode = new SceneObject("Mode").Add<Mode>();
        mode.GameStateTemplate = new SceneObject("State").Add<State>();
        // The mode must be in the database before the core starts and the host takes it.
        ResourcesManager.Load<GameModeDatabase>("GameModes/Database")!.GameModes = [mode];
        HalcyraCore.KickStart();
        Pass(0.1);
        var settings = ServerSettings.GetDefault();
        settings.GameMode = mode;
        NetplayManager.Instance.StartHost(settings);
        Pass(0.5);
        var server = Server.Instance!;
        // Further players join the host's own client, which makes them local; the host's player is
        // already there, so counting starts at 1.
        for (short i = 1; i < players; i++) server.AddPlayerInfo(server.ClientInfos[0], new(i, server.PlayerInfos[0].Id, $"Player {i}"));
        Pass(0.1);
        Assert.Equal(players, GameState.Instance!.LocalPlayers.Count);
        // Drops what was said during the start.
        Said.Clear();
    }

    protected static void Run(params string[] lines)
    {
        foreach (string line in lines) Console.Submit(line);
    }

    protected static float Value(string action, int player = 0) => GameState.Instance!.LocalPlayers[player].Controller!.Input.GetAxisValue(action);

    protected static void Press(Key key, double seconds = 0.02)
    {
        Input.Keyboard.Press(key);
        Pass(seconds);
        Input.Keyboard.Release(key);
        Pass(0.02);
    }

    sealed class Mode : GameMode
    {
        protected override GameModeWorldSettings? GetGameModeWorldSettings(Halcyra.World.WorldSettings settings) => null;
        protected override Halcyra.World.Pawn? CreatePlayerPawn(PlayerInfo player) => null;
    }

    sealed class State : GameState;
}
