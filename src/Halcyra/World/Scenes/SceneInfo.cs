using Halcyra.Sessions;
using Runtime.Ui;

namespace Halcyra.World;

public enum SceneType { Splash, TransitionScene, MainMenu, Level, Other }

/// <summary>What is known about a scene before it is loaded: a record in the folder "Scenes".</summary>
public class SceneInfo : DataAsset, IDatabaseRecord
{
    /// <summary>A note of the designers: the game doesn't ask.</summary>
    public bool Enabled = true;

    public SceneType SceneType = SceneType.Level;
    public string DisplayName = "Scene name";
    public string Description = "Description";
    public Sprite? Image;
    public Sprite? LoadingScreenImage;

    /// <summary>What can be played in it, by the ids of the game modes.</summary>
    public int[] SupportedGameModeIds = [];

    /// <summary>By which tools that edit assets know the scene's file.</summary>
    public string FileGuid = "";

    /// <summary>The scene's file in the folder "Levels", without folder and ending.</summary>
    public string FileName = "";

    [Setting, PermanentId] int numId;

    /// <summary>Saved data names scenes by it.</summary>
    public int NumId { get => numId; set => numId = value; }

    public bool IsAvailable => SceneManager.HasScene(FileName);

    /// <summary>Hidden ones too.</summary>
    public IEnumerable<GameMode> SupportedGameModes => SupportedGameModeIds.Select(id => GameTypeManager.Instance.GetGameMode(id)).OfType<GameMode>();

    /// <summary>Those that may be offered.</summary>
    public GameMode[] GetSupportedGameModes() => [.. SupportedGameModes.Where(GameTypeManager.IsListed)];

    public GameMode[] GetSupportedGameModes(NetworkAccessibility accessibility) =>
        Array.FindAll(GetSupportedGameModes(), mode => mode.Accessibility.Network.IsCompatible(accessibility));

    public bool HasSupportedGameMode(GameMode mode) => SupportedGameModeIds.Contains(mode.NumId);

}
