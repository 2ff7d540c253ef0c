using Brakka.Garage;
using Brakka.Menus;
using Brakka.Progression;
using Brakka.World;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

// What a match does for the player in front of this screen.
public abstract partial class BrakkaGameState
{
    /// <summary>Seconds that everybody looks at the winner, that the podium stands alone, and that each look at who wrecked us takes.</summary>
    const float WinnerFocusDuration = 3, PodiumDuration = 4, DeathCamStep = 1.5f;

    /// <summary>The class of the menu with the scores.</summary>
    public string ScoreMenu = "";

    Routine? postRoundFlow, deathCam;

    /// <summary>Everybody has seen the winner: now come the podium and what the match has brought.</summary>
    public event Action? OnMatchOver;

    public BrakkaCar? LocalCar { get; private set; }

    /// <summary>The one in front of this screen.</summary>
    public BrakkaPlayerState? LocalPlayer => LocalPlayerState as BrakkaPlayerState;

    public BrakkaHudPart? BrakkaHudPart { get; private set; }

    /// <summary>The player looks at the pause menu, or at what it has opened. News of his car may not take that away.</summary>
    static bool IsOnBreak => MenuManager.MainWindow.OrNull()?.View.MenuStack.Any(menu => menu is PauseMenu) == true;

    protected BrakkaPlayerCameraManager? LocalCamera => LocalPlayerState.OrNull()?.Controller.OrNull()?.PlayerCameraManager as BrakkaPlayerCameraManager;

    /// <summary>The one that is open, or a new one in the place of all others.</summary>
    public static T? ShowMenu<T>() where T : Menu
    {
        if (MenuManager.MainWindow.OrNull()?.ActiveMenu is T open) return open;
        MenuManager.DeactivateMenus();
        return MenuManager.ActivateMenu<T>();
    }

    /// <summary>Shows the scores when the match is over; none in a mode without any.</summary>
    public virtual Menu? GetScoreMenuTemplate() => ScoreMenu == "" ? null : ResourcesManager.Load<Menu>($"UI/Menus/Match/{ScoreMenu}");

    /// <summary>The next of the views that the car offers. The player keeps it.</summary>
    public void ChangeCameraMode()
    {
        if (!LocalCar.Exists() || LocalCamera.OrNull() is not { } camera) return;
        var views = LocalCar.CameraControllers;
        int next = (views.ToList().IndexOf(camera.ViewTarget.CameraController!) + 1) % views.Count;
        views[next].TakeControl();
        if (views[next] is IBrakkaCameraController { Viewpoint: var viewpoint }) BrakkaPlayerCameraManager.PreferredViewpoint = viewpoint;
    }

    protected override void LoadHudParts()
    {
        base.LoadHudParts();
        BrakkaHudPart = HudManager.Instance.OrNull()?.ActivateHudPart<BrakkaHudPart>();
        LoadScoreboardHudPart();
        if (HudManager.Instance.Exists()) HudManager.Instance.IsHudEnabled = false; // Until there is a car, it has nothing to say.
    }

    protected virtual void LoadScoreboardHudPart() => HudManager.Instance.OrNull()?.ActivateHudPart<ScoreboardHudPart>();

    /// <summary>The player is at something that the display is for.</summary>
    protected virtual bool IsHudWanted => LocalCar.Exists() && !RoundManager.HasRoundEnded;

    /// <summary>The display is there whenever the player drives and no menu is open.</summary>
    protected override void UpdateHud()
    {
        base.UpdateHud();
        if (!BrakkaHudPart.Exists()) return;
        HudManager.Instance.IsHudEnabled = IsHudWanted && !(MenuManager.MainWindow.OrNull()?.ActiveMenu).Exists();
        BrakkaHudPart.SetNitro(LocalCar.OrNull()?.NitroTimeLeft ?? 0, LocalCar.OrNull()?.MaxNitroTime ?? 1);
    }

    /// <summary>He sees a new car, or the same elsewhere: whatever he was told while waiting is over. A break isn't.</summary>
    void OnLocalCarShown()
    {
        if (!IsOnBreak) MenuManager.DeactivateMenus();
    }

    protected override void OnLocalPlayerPawnChanged(PlayerState player, Pawn? newPawn, Pawn? oldPawn)
    {
        base.OnLocalPlayerPawnChanged(player, newPawn, oldPawn);
        deathCam?.Stop();
        if (LocalCar.Exists())
        {
            LocalCar.OnDamaged -= OnLocalPlayerDamaged;
            LocalCar.OnHitOpponent -= OnLocalPlayerDamagedOpponent;
        }
        LocalCar = newPawn as BrakkaCar;
        if (!LocalCar.Exists()) return;
        LocalCar.OnDamaged += OnLocalPlayerDamaged;
        LocalCar.OnHitOpponent += OnLocalPlayerDamagedOpponent;
    }

    protected override void OnLocalPlayerFinishedJoining(PlayerState player)
    {
        base.OnLocalPlayerFinishedJoining(player);
        if (player is BrakkaPlayerState undecided && !undecided.Team.Exists() && UsesTeams && !RoundManager.HasRoundStarted && !IsChampionshipMatch) ChooseTeam();
        else RequestSpawn(player.ControllerId, isBot: false);
        if (LocalCamera.OrNull() is not { } camera) return;
        camera.OnCarChanged += OnLocalCarShown;
        if (BrakkaWorldSettings.Instance.OrNull()?.VictoryStage.OrNull() is not { HasBeenActivated: true }) camera.TakeControl();
    }

    /// <summary>Whoever hasn't chosen when the round begins goes where players are missing.</summary>
    protected virtual void ChooseTeam() => ShowMenu<ScoreboardMenu>().OrNull()?.SetVisibleButtons(ScoreboardMenu.ScoreboardButtons.ChangeTeam);

    protected virtual void OnLocalPlayerDamaged(DamageEvent damage) { }

    /// <summary>Also for a hit that this peer only predicts.</summary>
    protected virtual void OnLocalPlayerDamagedOpponent(BrakkaCar localCar, BrakkaCar receiver, DamageEvent damage) { }

    protected virtual void OnLocalPlayerKilled(BrakkaPlayerState? instigator, DeathFlags flags)
    {
        AnalyticsManager.TrackEvent("player.stats.deaths");
        if (flags.HasFlag(DeathFlags.ContactTimer)) AnalyticsManager.TrackEvent("player.stats.deaths.contacttimer");
        if (flags.HasFlag(DeathFlags.Suicide)) AnalyticsManager.TrackEvent("player.stats.deaths.suicide");
        if (instigator.Exists() && !RoundManager.HasRoundEnded) deathCam = StartRoutine(ShowDeathCam(instigator));
    }

    /// <summary>First turns to the one who did it, then rides along.</summary>
    IEnumerator<Wait> ShowDeathCam(BrakkaPlayerState instigator)
    {
        yield return Wait.Seconds(DeathCamStep);
        if (RoundManager.HasRoundEnded || instigator.Car.OrNull() is not { } car || LocalCamera.OrNull() is not { } camera) yield break;
        camera.LookAt(car);
        yield return Wait.Seconds(DeathCamStep);
        if (RoundManager.HasRoundEnded) yield break;
        camera.Follow(instigator.Car);
        if (!IsOnBreak) ShowMenu<DeathCamMenu>().OrNull()?.SetPlayer(instigator);
    }

    protected virtual void StartPostRoundFlow()
    {
        deathCam?.Stop();
        postRoundFlow?.Stop();
        postRoundFlow = StartRoutine(FollowRoundEnd());
    }

    /// <summary>The look at the winner, the podium, and what the match has brought. Those who came too late for the round see no winner.</summary>
    IEnumerator<Wait> FollowRoundEnd()
    {
        MenuManager.DeactivateMenus();
        if (RoundManager.JoinedAfterRoundEnded)
        {
            RewardStorage.ConsumeRewards(); // From a match that he has left.
            yield return Wait.Until(() => LocalCamera.Exists()); // He hears of the end before he is in the match.
        }
        else
        {
            AnalyticsManager.TrackEvent("player.stats.match.completed");
            FocusOnWinner();
            yield return Wait.Seconds(WinnerFocusDuration);
        }
        SettleMatch();
        OnMatchOver.InvokeEach();
        if (UseVictoryStage && BrakkaWorldSettings.Instance.OrNull()?.VictoryStage.OrNull() is { } stage)
        {
            MenuManager.DeactivateMenus();
            if (!stage.HasBeenActivated) stage.Activate(Winners);
            yield return Wait.Seconds(PodiumDuration);
        }
        Client.DisconnectReason = DisconnectReason.None;
        ShowMenu<VictoryStageMenu>();
    }

    /// <summary>Whoever still stands at the podium comes along. Cards that he hasn't looked at would count twice in the next summary.</summary>
    void LeaveLastRound()
    {
        postRoundFlow?.Stop();
        BrakkaWorldSettings.Instance.OrNull()?.VictoryStage.OrNull()?.Deactivate();
        CarStage.Instance.OrNull()?.Leave();
        if (ResetOnRoundChange) ForgetResults();
    }

    /// <summary>What was earned until now has been paid, and the books begin anew.</summary>
    protected void ForgetResults()
    {
        StatsManager.ResetTracking();
        RewardStorage.ConsumeRewards();
    }

    void FocusOnWinner()
    {
        if (HasHostLeft) ShowMenu<NotificationMenu>().OrNull()?.ShowNotification("The host has left.\nYOU WON!");
        else if (UsesTeams)
        {
            var notice = ShowMenu<WinningTeamMenu>();
            if (GetWinningTeam(out var team)) notice.OrNull()?.SetWinningTeam(team);
            else notice.OrNull()?.SetDraw();
        }
        else if (rankings.Count > 0)
        {
            ShowMenu<NotificationMenu>().OrNull()?.ShowWinnerNotification(rankings[0]);
            var car = rankings[0].Car;
            if (car != LocalCar) ScreenFade.Instance!.ChangeInTheDark(() => LocalCamera.OrNull()?.Follow(car));
        }
    }
}
