/*
 * Puts the winners on the platforms and, where there are local players, hands the camera to the
 * dolly and opens a scoreboard window. Without local players Activate places the winners at once;
 * otherwise all of it waits for the dark of a screen fade. Deactivate takes it back and returns
 * the camera to the player.
 */
using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.World;
using Runtime.Drawing;

namespace Brakka.World;

/// <summary>The podium of an arena. Each peer puts the winners on its own.</summary>
public sealed class VictoryStage : Component
{
    const string ScoreboardWindowId = "podium";

    /// <summary>The best first.</summary>
    public VictoryStagePlatform[] Platforms = [];
    public VictoryStageDolly CameraDolly = null!;

    /// <summary>Stands beside the winners, only to look at.</summary>
    public Menu? ScoreboardTemplate;

    /// <summary>Rains on the winners.</summary>
    public ParticleEffect? Confetti;

    Window? scoreboardWindow;

    public bool HasBeenActivated { get; private set; }

    static PlayerCameraManager? LocalCamera =>
        BrakkaGameState.Instance.OrNull()?.LocalPlayerState.OrNull()?.Controller.OrNull()?.PlayerCameraManager;

    public void Activate(IReadOnlyList<WinningPlayerInfo> winners)
    {
        HasBeenActivated = true;
        if (BrakkaGameState.Instance.OrNull() is not { LocalPlayers.Count: > 0 }) ShowWinners(winners);
        else ScreenFade.Instance!.ChangeInTheDark(() => // Nobody sees cars and camera fly there.
        {
            // Deactivate may have come before the dark did; then nothing may be set up any more.
            if (!HasBeenActivated) return;
            ShowWinners(winners);
            TakeCamera();
        });
    }

    public void Deactivate()
    {
        if (!HasBeenActivated) return;
        HasBeenActivated = CameraDolly.IsEnabled = false;
        Confetti.OrNull()?.Stop();
        scoreboardWindow.OrNull()?.Close();
        scoreboardWindow = null;
        // Null frees a winner's own car again and destroys one made for the show.
        foreach (var platform in Platforms) platform.SetPlayer(null);
        LocalCamera.OrNull()?.TakeControl();
    }

    protected override void OnCreate() => CameraDolly.IsEnabled = false;

    void ShowWinners(IReadOnlyList<WinningPlayerInfo> winners)
    {
        // Two winners on three platforms leave the third as it is.
        for (int i = 0; i < Math.Min(Platforms.Length, winners.Count); i++) Platforms[i].SetPlayer(winners[i]);
    }

    void TakeCamera()
    {
        LocalCamera.OrNull()?.ReleaseControl();
        CameraDolly.IsEnabled = true;
        // Chooses the pose before the snap jumps to it; without the snap the camera would glide
        // over from the player's view.
        CameraDolly.ResetPose();
        CameraDolly.MoveCamera(snap: true);
        Confetti.OrNull()?.Play();
        ShowScoreboard();
    }

    void ShowScoreboard()
    {
        scoreboardWindow = MenuManager.Instance.CreateWindow(ScoreboardWindowId, WindowFlags.Borderless, isPersistent: false);
        if (!scoreboardWindow.Exists()) return;
        scoreboardWindow.IsForLooking = true;
        scoreboardWindow.ActivateMenuByTemplate(ScoreboardTemplate);
    }
}
