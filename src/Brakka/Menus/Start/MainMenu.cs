using Brakka.Garage;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The car, and the ways from it to everything else.</summary>
public sealed class MainMenu : BrakkaMenu
{
    public HcButton PlayButton = null!, ProfileButton = null!, OptionsButton = null!, DeveloperButton = null!;
    public Label VersionText = null!;

    /// <summary>Asks before the game ends.</summary>
    public QuitConfirmationMessagePanel QuitPanel = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        VersionText.Text = $"Version {App.Version}";
        PlayButton.OnClick.Add(_ => MenuManager.ActivateMenu<PlayMenu>());
        ProfileButton.OnClick.Add(_ => MenuManager.ActivateMenu<PlayerProfileMenu>());
        OptionsButton.OnClick.Add(_ => MenuManager.ActivateMenu<OptionsMenu>());
        DeveloperButton.OnClick.Add(_ => MenuManager.Instance.CreateWindow<DeveloperMenu>("DEVELOPMENT", WindowFlags.None, isPersistent: false));
    }

    protected override void OnGainedFocus()
    {
        base.OnGainedFocus();
        CarStage.Instance.OrNull()?.CameraManager.OrNull()?.DefaultCameraController.OrNull()?.TakeControl();
        DeveloperButton.Object.IsActive = HalcyraCore.IsDeveloperModeEnabled;
    }

    protected override void OnBackPressed() => MessageBox.Show(QuitPanel);
}
