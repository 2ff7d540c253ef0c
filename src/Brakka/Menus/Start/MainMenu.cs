/*
 * Runs the main menu around the car stage: creation connects the buttons, with the garage, other
 * games and community each set up by a method of their own. The start begins the tutorial or else
 * queues notices, rewards and a redirection left by another screen. Gaining and losing focus take
 * the camera, refresh what may have changed and fold away what was open. What OnCreate subscribes
 * to, OnRemoved must release.
 */
using Brakka.Garage;
using Brakka.Progression;
using Halcyra.Commerce;
using Halcyra.Menus;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Where the player goes on from the main menu, when another screen has sent him there.</summary>
public enum MainMenuRedirection { None, OnlineMatch, Garage, LeagueOverview }

/// <summary>The car, and the ways from it to everything else.</summary>
public sealed partial class MainMenu : BrakkaMenu
{
    const string BowlingNewLabelKey = "MAINMENU_BOWLING_NEW_SHOWN";

    public HcButton PlayButton = null!, PlayerProfileButton = null!, OptionsButton = null!, DeveloperButton = null!, BowlingButton = null!;
    public SceneObject BowlingNewLabel = null!;
    public BowlingConfirmationMessage BowlingConfirmationMessage = null!;
    public Label VersionText = null!;
    public DailyDrawer DailyDrawer = null!;

    /// <summary>Asks before the game ends.</summary>
    public QuitConfirmationMessagePanel QuitPanel = null!;

    readonly QueuedMenuDisplay queuedMenuDisplay = new();
    CarStageCameraController? cameraController;

    /// <summary>Counts for the next main menu.</summary>
    public static MainMenuRedirection Redirection { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        VersionText.Text = $"Version {App.Version}";
        // Each step may be missing; without a controller the menu works on, only without camera
        // control.
        cameraController = CarStage.Instance.OrNull()?.CameraManager.OrNull()?.DefaultCameraController.OrNull();
        if (cameraController.Exists()) cameraController.OnUserControlChanged += OnUserControlChanged;
        OpenDoorsToGarage();
        OpenDoorsToOtherGames();
        OpenDoorsToCommunity();
        TutorialManager.OnTutorialStarted += UpdateNewLabels;
        TutorialManager.OnTutorialStopped += UpdateNewLabels;
        // Called once by hand, since a tutorial that is already running raises no start event for
        // this menu.
        UpdateNewLabels(TutorialManager.Tutorial);
        PlayButton.OnClick.Add(_ => MenuManager.ActivateMenu<PlayMenu>());
        PlayerProfileButton.OnClick.Add(_ => MenuManager.ActivateMenu<PlayerProfileMenu>());
        OptionsButton.OnClick.Add(_ => MenuManager.ActivateMenu<OptionsMenu>());
        BowlingButton.OnClick.Add(_ => AskForBowling());
        DeveloperButton.OnClick.Add(_ => MenuManager.Instance.CreateWindow<DeveloperMenu>("DEVELOPMENT", WindowFlags.None, isPersistent: false));
    }

    /// <summary>A tutorial isn't interrupted.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        TutorialManager.StartTutorial("MAIN");
        var redirection = Redirection;
        // Read and cleared before the tutorial check, so that a redirection is used up even when a
        // tutorial keeps it from being followed, and can't surprise the player at a later visit.
        Redirection = MainMenuRedirection.None;
        // Has to come after StartTutorial, which may just have begun one.
        if (TutorialManager.IsTutorialInProgress) return;
        queuedMenuDisplay.AddMenuHandler(UpdateNotificationMenu.ShowOnce);
        queuedMenuDisplay.AddMenuHandler(ConsecutivePlayRewardMenu.ShowIfEarned);
        // Redirection holds one value, so at most one of these three joins the queue, behind the
        // notice and the reward.
        if (redirection == MainMenuRedirection.OnlineMatch) queuedMenuDisplay.AddMenuHandler(() => MenuManager.ActivateMenu<OnlineMatchMenu>());
        if (redirection == MainMenuRedirection.Garage) queuedMenuDisplay.AddMenuHandler(() => ShowParts(GarageManager.Instance.CustomizationsGroup));
        if (redirection == MainMenuRedirection.LeagueOverview) queuedMenuDisplay.AddMenuHandler(() => MenuManager.ActivateMenu<LeagueLandingMenu>());
        queuedMenuDisplay.ShowMenus();
    }

    protected override void Tick()
    {
        base.Tick();
        // TakeTrouble stands last, so it is asked only when the message can be seen: with this
        // menu on top and no tutorial running. Until then the trouble is left where it is.
        if (MenuManager.TopMenu == this && !TutorialManager.IsTutorialInProgress && PlayerProfileManager.TakeTrouble() is { } trouble)
            MessageBox.Show("Nothing can be saved", $"What you win now is lost when you leave the game.\n\n{App.DataFolder}\n<size=35><color=grey>{trouble.Message}</color></size>", MessageBox.MessageBoxOptions.Ok);
    }

    protected override void OnGainedFocus()
    {
        base.OnGainedFocus();
        cameraController.OrNull()?.TakeControl();
        UpdateInventoryBubble();
        // Looked up at each return, since developer mode can be switched on in another menu, such
        // as the one for the name.
        DeveloperButton.Object.IsActive = HalcyraCore.IsDeveloperModeEnabled;
    }

    protected override void OnLostFocus()
    {
        base.OnLostFocus();
        DailyDrawer.SetExpanded(false);
        BowlingConfirmationMessage.SetShow(false);
    }

    /// <summary>
    /// The camera controller and the tutorial events don't belong to this menu; handlers left on
    /// them would reach it after its removal.
    /// </summary>
    protected override void OnRemoved()
    {
        if (cameraController.Exists()) cameraController.OnUserControlChanged -= OnUserControlChanged;
        TutorialManager.OnTutorialStarted -= UpdateNewLabels;
        TutorialManager.OnTutorialStopped -= UpdateNewLabels;
    }

    /// <summary>A guide says himself what is new.</summary>
    void UpdateNewLabels(Tutorial? tutorial)
    {
        DailyDrawer.UpdateNewLabel();
        BrakkaUiUtility.UpdateNewLabel(UpgradeNewLabel, UpgradeNewLabelShownKey, fireClicked: false);
        BrakkaUiUtility.UpdateNewLabel(BowlingNewLabel, BowlingNewLabelKey, fireClicked: false);
        // Must follow the updates above, which could show the labels again. The tutorial passed in
        // isn't used; the event's signature asks for it.
        if (TutorialManager.IsTutorialInProgress) UpgradeNewLabel.IsActive = BowlingNewLabel.IsActive = false;
    }

    /// <summary>Whoever walks around his car wants to see it.</summary>
    void OnUserControlChanged(bool isControlled)
    {
        if (isControlled) DailyDrawer.SetExpanded(false);
    }

    void AskForBowling()
    {
        // A second click on the bowling button takes the question back, and the label counts as
        // clicked either way.
        BowlingConfirmationMessage.Toggle();
        BrakkaUiUtility.UpdateNewLabel(BowlingNewLabel, BowlingNewLabelKey, fireClicked: true);
    }

    /// <summary>Whoever closes an ad doesn't want to leave the game.</summary>
    protected override void OnBackPressed()
    {
        // Compared with true, so that a missing ad manager, which gives null, still lets the
        // question appear.
        if (AdManager.Instance.OrNull()?.IsShowingInterstitial != true) MessageBox.Show(QuitPanel);
    }
}
