/*
 * Moves the podium camera between its poses and leads from the podium to the match summary.
 * Continue turns off the stage, gives the camera back to the car stage and closes the menus; after
 * a private match the summary follows directly, otherwise once the ad display reports that the
 * player goes on. The time display works independently and polls the game state for its countdown.
 */
using Brakka.Garage;
using Brakka.Rules;
using Brakka.World;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>At the podium: walks around the winners, and goes on.</summary>
public sealed class VictoryStageMenu : Menu
{
    public Button LeftArrowButton = null!, RightArrowButton = null!;
    public HcButton ContinueButton = null!;

    /// <summary>
    /// Null where the world has no podium: Go then does nothing, while Continue still works.
    /// </summary>
    VictoryStage? stage;

    protected override void OnCreate()
    {
        base.OnCreate();
        // Going back has to run Continue, which also tidies up the stage and the camera.
        UseBackToClose = false;
        stage = BrakkaWorldSettings.Instance.OrNull()?.VictoryStage;
        ContinueButton.OnClick.Add(_ => Continue());
        LeftArrowButton.OnClick.Add(_ => Go(-1));
        RightArrowButton.OnClick.Add(_ => Go(1));
        // Zero steps keep the pose but set the arrows for it.
        Go(0);
    }

    protected override void OnBackPressed() => Continue();

    void Go(int steps)
    {
        if (!stage.Exists()) return;
        var dolly = stage.CameraDolly;
        dolly.SetPose(dolly.PoseIndex + steps);
        // An arrow disappears where there is no further pose. With 3 poses the left one is hidden
        // at 0 and the right one at 2.
        LeftArrowButton.Object.IsActive = dolly.PoseIndex > 0;
        RightArrowButton.Object.IsActive = dolly.PoseIndex < dolly.CameraPoses.Length - 1;
    }

    void Continue()
    {
        stage.OrNull()?.Deactivate();
        if (CarStage.Instance.OrNull() is { } carStage)
        {
            carStage.ResetCar();
            carStage.CameraManager.OrNull()?.DefaultCameraController.OrNull()?.TakeControl();
        }
        // Before the summary, which would otherwise be closed along with the rest.
        MenuManager.DeactivateMenus();
        // Without a client or its server info the pattern fails, and the match is treated as a
        // public one.
        if (GameState.Client.OrNull()?.ServerInfo is { IsPrivate: true }) ShowSummary();
        else TakeBreak();
    }

    static void TakeBreak()
    {
        var display = new AdDisplay();
        display.OnContinue += ShowSummary;
        display.Show();
    }

    /// <summary>Whoever is in the next match by now has other things to do.</summary>
    static void ShowSummary()
    {
        // Checked when the summary is due, not when the player pressed the button, since a new
        // round may have begun during the break. Without a connection there is no such round, so
        // the summary comes.
        if (!NetplayManager.IsConnected || BrakkaGameState.Instance.OrNull() is { RoundManager.HasRoundEnded: true }) MenuManager.ActivateMenu<MatchSummaryMenu>();
    }
}

/// <summary>Tells when the next match begins, if somebody has planned one.</summary>
[FindsParts]
public sealed class VictoryStageTimeDisplay : Component
{
    public Label Text = null!;
    public string TextFormat = "Next match begins in {0} ...", DisconnectTextFormat = "Returning to main menu in {0} ...";

    /// <summary>
    /// No countdown gives -1, as the time left is held at 0 or more; the first value therefore gets
    /// written.
    /// </summary>
    int shownSeconds = -1;

    protected override void OnStart() => Tick();

    protected override void Tick()
    {
        var state = BrakkaGameState.Instance;
        Text.Object.IsActive = state.Exists() && state.NextMatchTime > 0;
        if (!state.Exists() || state.NextMatchTime <= 0) return;
        float time = state.IsAutoDisconnecting ? state.AutoDisconnectTime : state.NextMatchTime;
        // Rounded up, so that 0 appears when the time is reached and not before: 4.2 seconds left
        // show as 5.
        int seconds = (int)Math.Ceiling(Math.Max(time - NetplayManager.Time, 0));
        if (seconds == shownSeconds) return;
        shownSeconds = seconds;
        Text.Text = string.Format(state.IsAutoDisconnecting ? DisconnectTextFormat : TextFormat, seconds);
    }
}
