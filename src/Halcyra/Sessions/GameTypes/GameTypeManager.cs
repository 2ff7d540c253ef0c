/*
 * Reads the game mode templates from a database asset on waking, finds them by id, number or
 * class, and starts the chosen one. Lookups hand out templates; the running mode is a copy that
 * SetGameMode instantiates below the network root. The static lookups go through Instance and find
 * nothing until AwakeManager has filled GameModeTemplates.
 */
using Halcyra.World;

namespace Halcyra.Sessions;

/// <summary>Knows the game modes, and which of them can be played where.</summary>
[InitialisedAtStart]
public class GameTypeManager : Manager<GameTypeManager>
{
    static readonly ConCommand changeGameMode =
        new("sv_gamemode", ChangeGameMode, "<game mode id>", "Displays / changes the current game mode.", ConFlags.ServerOnly);

    public GameModeDatabase? GameModeDatabase;

    readonly Database<GameMode> gameModes = new();

    /// <summary>A mode was made and is about to start.</summary>
    public static event Action<GameMode>? OnGameModeStarted;

    public static event Action<GameState>? OnGameStateStarted;

    public GameMode[] GameModeTemplates { get; private set; } = [];

    /// <summary>Each scene gets its own.</summary>
    public override bool IsPersistentManager => false;

    protected override void AwakeManager()
    {
        // Without a database the templates stay empty: lookups then give null and the lists have
        // no entries.
        if (!GameModeDatabase.Exists())
        {
            LogWarning("The game mode database has not been set.");
            return;
        }
        GameModeTemplates = Array.FindAll(GameModeDatabase.GameModes, mode => mode.Exists()); // One that can't be read leaves a gap.
        gameModes.AddTemplateRange(GameModeTemplates);
    }

    /// <summary>
    /// An unknown id is logged and gives null, so callers have to check the result.
    /// </summary>
    public GameMode? ActivateGameMode(string gameModeId)
    {
        if (GetGameMode(gameModeId).OrNull() is { } template) return ActivateGameMode(template);
        LogWarning($"Could not activate GameMode with ID \"{gameModeId}\" because it could not be found.");
        return null;
    }

    public GameMode ActivateGameMode(GameMode template) => SetGameMode(template);

    protected virtual GameMode SetGameMode(GameMode template)
    {
        var mode = SceneObject.Instantiate(template, NetplayManager.Instance.NetworkRoot);
        // Switches on both the object and the component, whatever the template had, before
        // listeners hear of the mode.
        mode.Object.IsActive = mode.IsEnabled = true;
        OnGameModeStarted.InvokeEach(mode);
        return mode;
    }

    /// <summary>
    /// If two modes share an id, the later one in the database wins.
    /// </summary>
    public static GameMode? GetGameMode(string gameModeId) => Array.FindLast(Instance.GameModeTemplates, mode => mode.Id == gameModeId);
    public GameMode? GetGameMode(int numId) => gameModes.Get(numId);

    /// <summary>The mode that makes states of this class.</summary>
    public static GameMode? GetGameMode(GameState state) =>
        Array.FindLast(Instance.GameModeTemplates, mode => mode.GameStateTemplate.OrNull()?.GetType() == state.GetType());

    /// <summary>
    /// Compares the exact class: a mode derived from T is not found, and the cast can't fail.
    /// </summary>
    public static T? GetGameMode<T>() where T : GameMode => (T?)Array.FindLast(Instance.GameModeTemplates, mode => mode.GetType() == typeof(T));

    /// <summary>Those that may be offered.</summary>
    public static GameMode[] GetGameModes() => Array.FindAll(Instance.GameModeTemplates, IsListed);

    public static GameMode[] GetGameModes(NetworkAccessibility accessibility) =>
        Array.FindAll(GetGameModes(), mode => mode.Accessibility.Network.IsCompatible(accessibility));

    /// <summary>
    /// A missing entry fails the pattern first, so HasSupportedGameMode is not called on it.
    /// </summary>
    public static SceneInfo[] GetLevels(GameMode mode) =>
        [.. SceneManager.Instance.SceneInfos.Where(info => info.OrNull() is { IsAvailable: true, SceneType: SceneType.Level } && info.HasSupportedGameMode(mode))];

    public static SceneInfo[] GetLevels<T>() where T : GameMode => GetGameMode<T>().OrNull() is { } mode ? GetLevels(mode) : [];

    /// <summary>
    /// Applies to lists only: GetGameMode still finds a hidden mode by its id, and so does
    /// sv_gamemode.
    /// </summary>
    internal static bool IsListed(GameMode mode) => !mode.Accessibility.IsHidden || HalcyraCore.IsDeveloperModeEnabled;

    /// <summary>
    /// Only the declaring class can raise an event, so GameState.OnStart comes through here.
    /// </summary>
    internal static void OnGameStateStartedInternal(GameState state) => OnGameStateStarted.InvokeEach(state);

    /// <summary>
    /// The order of the cases matters: arguments[0] is read only once exactly one argument is
    /// certain. With none, the current id is printed.
    /// </summary>
    static void ChangeGameMode(string[] arguments)
    {
        if (Server.Instance.OrNull() is not { } server) Console.Print("No server running.");
        else if (arguments.Length == 0) Console.Print(server.GameModeId);
        else if (arguments.Length > 1) changeGameMode.PrintSyntaxError();
        else if (GetGameMode(arguments[0]).OrNull() is { } mode) server.ChangeGameMode(mode);
        else Console.Print($"Unable to find game mode with ID \"{arguments[0]}\".");
    }
}
