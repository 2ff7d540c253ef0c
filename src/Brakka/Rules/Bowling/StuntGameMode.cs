using Brakka.Garage;
using Brakka.World;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

/// <summary>Something that one player tries alone, again and again. Whoever leaves the place or wrecks his car is done with this try.</summary>
public abstract class StuntGameMode : BrakkaGameMode
{
    /// <summary>Drives every car here, so that the good ones only help a little.</summary>
    public CarPresetCurve? CarPresetCurve;

    public static new StuntGameMode? Instance => GameMode.Instance as StuntGameMode;

    public StuntWorldSettings? StuntWorldSettings => WorldSettings as StuntWorldSettings;

    /// <summary>Ends the try as things stand.</summary>
    public void DisqualifyPlayer()
    {
        if (RoundManager.IsRoundInProgress) RoundManager.EndRound();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        UseVictoryStage = EndSessionOnRoundEnd = false;
        AllowPlayingAlone = true;
        BotQuota = 0;
        foreach (var trigger in StuntWorldSettings.OrNull()?.BoundaryTriggers ?? []) trigger.OnPawnEntered += Disqualify;
    }

    protected override Pawn? CreatePlayerPawn(PlayerInfo player)
    {
        var pawn = base.CreatePlayerPawn(player);
        if (pawn is not BrakkaCar car) return pawn;
        car.OnDeath += _ => Disqualify(car);
        car.OnStuck += _ => RepositionPlayer(player); // There is no button for it, and perhaps no time limit.
        car.ForceUseNitro = true;
        if (car.DriverEjector.Exists()) car.DriverEjector.IsEnabled = true;
        if (car.Tuner.Exists() && CarPresetCurve.Exists()) car.Tuner.PresetCurve = CarPresetCurve;
        return car;
    }

    /// <summary>The empty car may roll where it wants.</summary>
    void Disqualify(Pawn pawn)
    {
        if (pawn.Controller.OrNull()?.Player.OrNull() is { IsLocalPlayer: true }) DisqualifyPlayer();
    }
}
