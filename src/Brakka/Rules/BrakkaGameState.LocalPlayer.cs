using Brakka.World;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

// What a match does for the player in front of this screen.
public abstract partial class BrakkaGameState
{
    /// <summary>Seconds that everybody looks at the winner, and that each look at who wrecked us takes.</summary>
    const float WinnerFocusDuration = 3, DeathCamStep = 1.5f;

    Routine? postRoundFlow, deathCam;

    /// <summary>Everybody has seen the winner: now come the podium and what the match has brought.</summary>
    public event Action? OnMatchOver;

    public BrakkaCar? LocalCar { get; private set; }

    BrakkaPlayerCameraManager? LocalCamera => LocalPlayerState.OrNull()?.Controller.OrNull()?.PlayerCameraManager as BrakkaPlayerCameraManager;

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
        if (player is BrakkaPlayerState undecided && !undecided.Team.Exists() && !RoundManager.HasRoundEnded) ChooseTeam(undecided);
        RequestSpawn(player.ControllerId, isBot: false);
        player.Controller.OrNull()?.PlayerCameraManager.OrNull()?.TakeControl();
    }

    /// <summary>Whoever doesn't choose goes where players are missing.</summary>
    protected virtual void ChooseTeam(BrakkaPlayerState player)
    {
        if (GetBestTeamForJoining().OrNull() is { } team) ChangeTeam(player, team);
    }

    protected virtual void OnLocalPlayerDamaged(DamageEvent damage) { }

    /// <summary>Also for a hit that this peer only predicts.</summary>
    protected virtual void OnLocalPlayerDamagedOpponent(BrakkaCar localCar, BrakkaCar receiver, DamageEvent damage) { }

    protected virtual void OnLocalPlayerKilled(BrakkaPlayerState? instigator, DeathFlags flags)
    {
        if (instigator.Exists() && !RoundManager.HasRoundEnded) deathCam = StartRoutine(ShowDeathCam(instigator));
    }

    /// <summary>First turns to the one who did it, then rides along.</summary>
    IEnumerator<Wait> ShowDeathCam(BrakkaPlayerState instigator)
    {
        yield return Wait.Seconds(DeathCamStep);
        if (RoundManager.HasRoundEnded || instigator.Car.OrNull() is not { } car || LocalCamera.OrNull() is not { } camera) yield break;
        camera.LookAt(car);
        yield return Wait.Seconds(DeathCamStep);
        if (!RoundManager.HasRoundEnded) camera.Follow(instigator.Car);
    }

    void StartPostRoundFlow()
    {
        deathCam?.Stop();
        postRoundFlow?.Stop();
        postRoundFlow = StartRoutine(FollowRoundEnd());
    }

    /// <summary>The look at the winner, and what comes after it. Those who came too late for the round see no winner.</summary>
    IEnumerator<Wait> FollowRoundEnd()
    {
        if (!RoundManager.JoinedAfterRoundEnded)
        {
            if (!UsesTeams && rankings.Count > 0) LocalCamera.OrNull()?.Follow(rankings[0].Car);
            yield return Wait.Seconds(WinnerFocusDuration);
        }
        SettleMatch();
        OnMatchOver.InvokeEach();
    }
}
