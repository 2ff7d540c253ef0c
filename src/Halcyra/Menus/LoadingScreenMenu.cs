/*
 * Presents the scene that a load command is heading for, with its progress. MenuManager opens the
 * menu on a scene transition and hands it the command; Tick then copies the command's progress
 * into the bar until the finish event sets it to 100%.
 */
using Halcyra.World;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Shows which scene is on its way, and how far it is.</summary>
public sealed class LoadingScreenMenu : Menu
{
    public Label SceneNameText = null!, SceneDescriptionText = null!, LoadingBarProgressText = null!;
    public Image SceneImage = null!, LoadingBarImage = null!;

    SceneLoadCommand? sceneLoadCommand;
    bool isLoaded;

    public SceneLoadCommand? SceneLoadCommand { get => sceneLoadCommand; set => SetSceneLoadCommand(value!); }

    /// <summary>
    /// The fill of the bar is the only store of this value. The text is rounded, halves to the even
    /// number: 0.125 reads 12%.
    /// </summary>
    public float LoadProgress
    {
        get => LoadingBarImage.FillAmount;
        set
        {
            LoadingBarImage.FillAmount = value;
            LoadingBarProgressText.Text = $"{MathF.Round(value * 100)}%";
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Makes the base class hide the back button and ignore Escape and PressBack, so that
        // nobody leaves in the middle of loading.
        SupportsBackButton = UseBackToClose = false;
    }

    protected override void OnStart()
    {
        base.OnStart();
        ScreenFade.Instance.OrNull()?.SetShow(false, ScreenFadeSettings.Default);
    }

    public void SetSceneLoadCommand(SceneLoadCommand command)
    {
        sceneLoadCommand = command;
        command.OnSceneLoadFinished += OnLoadingCompleted;
        var scene = command.SceneInfo;
        bool isShown = scene.SceneType is SceneType.MainMenu or SceneType.Level;
        SceneNameText.IsEnabled = SceneDescriptionText.IsEnabled = isShown;
        SceneImage.IsEnabled = isShown && scene.LoadingScreenImage.Exists();
        if (isShown) (SceneNameText.Text, SceneDescriptionText.Text, SceneImage.Sprite) = (scene.DisplayName, scene.Description, scene.LoadingScreenImage);
    }

    protected override void Tick()
    {
        base.Tick();
        // Once loaded, the bar must keep its 100% and no longer follow the command.
        if (sceneLoadCommand is not null && !isLoaded) LoadProgress = sceneLoadCommand.LoadProgress;
    }

    public override void ShowSample()
    {
        SetSceneLoadCommand(new(SceneManager.Instance.MainMenuScene!));
        LoadProgress = 0.6f;
    }

    void OnLoadingCompleted(SceneLoadCommand command) => (isLoaded, LoadProgress) = (true, 1);

    protected override void OnRemoved()
    {
        // A command that outlives the menu would otherwise still call it.
        if (sceneLoadCommand is not null) sceneLoadCommand.OnSceneLoadFinished -= OnLoadingCompleted;
    }
}
