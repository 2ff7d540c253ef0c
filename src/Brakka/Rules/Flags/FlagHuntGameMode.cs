/*
 * Scores a match around one flag: its carrier earns points by the second, and whoever hits him
 * earns them by damage. The mode spawns a new flag as a round starts, pays in Tick, and restarts
 * the scoring clock at a pick-up. The game state keeps the peer's reference to the flag and
 * activates its HUD part.
 */
using Brakka.Menus;
using Brakka.World;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

public sealed class FlagHuntWorldSettings : BrakkaGameModeWorldSettings
{
    public Transform? FlagSpawnPoint;
}

/// <summary>One flag. Who has it scores as long as he keeps it, and who wrecks him takes it over.</summary>
public sealed class FlagHuntGameMode : FlagGameMode
{
    public Flag? FlagTemplate;

    /// <summary>For the carrier, in each whole second.</summary>
    public int ScorePerSecond = 15;

    /// <summary>For those who hit the carrier.</summary>
    public float ScorePerDamage = 2;

    double lastScoreUpdate;

    public static new FlagHuntGameMode? Instance => GameMode.Instance as FlagHuntGameMode;

    public Flag? Flag { get; private set; }

    protected override GameModeWorldSettings? GetGameModeWorldSettings(WorldSettings world) => world.GetGameModeSettings<FlagHuntWorldSettings>();

    protected override void SpawnFlags() => Flag = SpawnFlag(FlagTemplate, (WorldSettings as FlagHuntWorldSettings).OrNull()?.FlagSpawnPoint);

    protected override void Tick()
    {
        base.Tick();
        if (!RoundManager.IsRoundInProgress || Flag.OrNull()?.Carrier.OrNull()?.Player.OrNull() is not { } carrier || Clock.Time - lastScoreUpdate < 1) return;
        // Adds one second instead of taking the current time, so no fraction is lost: taken at
        // 10.0 and paid at 11.03, the next payment is due at 12.0.
        lastScoreUpdate++;
        carrier.Score += ScorePerSecond;
    }

    protected override void OnFlagPickedUp(Flag flag, BrakkaCar carrier)
    {
        base.OnFlagPickedUp(flag, carrier);
        // Otherwise time without a carrier would be paid too, one second per tick.
        lastScoreUpdate = Clock.Time;
    }

    protected override void OnFlagCarrierKilled(Flag flag, BrakkaPlayerState carrier, BrakkaPlayerState? instigator)
    {
        base.OnFlagCarrierKilled(flag, carrier, instigator);
        // The flag is already dropped, so the wrecker gets it at once, without the cooldown that
        // touches wait for.
        if (instigator.OrNull()?.Car.OrNull() is { IsAlive: true } car) TryPickUp(flag, car);
    }

    protected override void OnCarDamaged(BrakkaCar receiver, BrakkaCar? instigator, DamageEvent damage)
    {
        base.OnCarDamaged(receiver, instigator, damage);
        if (damage.IsSimulation || RoundManager.HasRoundEnded || instigator.OrNull()?.Player.OrNull() is not { } scorer) return;
        // Each hit is rounded alone: at 2 per damage, 12.3 gives 25 points and 0.2 gives none.
        if (Flag.Exists() && receiver == Flag.Carrier) scorer.Score += (int)MathF.Round(damage.Damage * ScorePerDamage);
    }
}

public sealed class FlagHuntGameState : FlagGameState
{
    public static new FlagHuntGameState? Instance => GameState.Instance as FlagHuntGameState;

    public Flag? Flag { get; private set; }

    public override string Objective => "Hold the flag to win!";

    protected override void LoadHudParts()
    {
        base.LoadHudParts();
        HudManager.Instance.OrNull()?.ActivateHudPart<FlagHuntHudPart>();
    }

    public override void AddFlag(Flag flag)
    {
        // Set first, so that listeners of OnFlagSpawned find it here.
        Flag = flag;
        base.AddFlag(flag);
    }
}
