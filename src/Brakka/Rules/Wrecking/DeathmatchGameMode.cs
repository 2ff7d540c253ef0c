/*
 * Adds scoring to the contact rules of its base. Damage is paid per hit in OnCarDamaged, and a
 * wreck in OnPlayerKilled by way of AddWreckScore, which subclasses can override. Neither pays for
 * team mates or after the round has ended.
 */
using Brakka.World;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

/// <summary>Offers deathmatch in a world, alone or in teams.</summary>
public sealed class DeathmatchWorldSettings : BrakkaGameModeWorldSettings;

/// <summary>Points for every dent in an opponent, and more for his wreck. With several teams it is a match between them.</summary>
public class DeathmatchGameMode : DestructionGameMode
{
    /// <summary>
    /// OnCreate copies both to the game state once. A later change here alters the scoring, but not
    /// the points that the hit ratings show.
    /// </summary>
    public int WreckScore = 100, ScorePerDamage = 1;

    public static new DeathmatchGameMode? Instance => GameMode.Instance as DeathmatchGameMode;

    public DeathmatchGameState DeathmatchGameState => (DeathmatchGameState)GameState;

    protected override void OnCreate()
    {
        base.OnCreate();
        AreContactTimersEnabled = true;
        (DeathmatchGameState.WreckScore, DeathmatchGameState.ScorePerDamage) = (WreckScore, ScorePerDamage);
    }

    protected override GameModeWorldSettings? GetGameModeWorldSettings(WorldSettings world) => world.GetGameModeSettings<DeathmatchWorldSettings>();

    protected override void OnCarDamaged(BrakkaCar receiver, BrakkaCar? instigator, DamageEvent damage)
    {
        base.OnCarDamaged(receiver, instigator, damage);
        // A receiver who is no longer alive brings no points for damage; his wreck is paid in
        // OnPlayerKilled.
        if (RoundManager.HasRoundEnded || damage.IsSimulation || !receiver.IsAlive) return;
        if (!instigator.Exists() || !instigator.IsAlive || !instigator.Player.Exists()) return;
        if (!AreTeamMates(receiver.Player, instigator.Player)) instigator.Player.Score += damage.Damage * ScorePerDamage;
    }

    protected override void OnPlayerKilled(BrakkaPlayerState receiver, BrakkaPlayerState? instigator, DeathFlags flags)
    {
        base.OnPlayerKilled(receiver, instigator, flags);
        if (instigator.Exists() && !RoundManager.HasRoundEnded && !AreTeamMates(receiver, instigator)) AddWreckScore(instigator, flags);
    }

    protected virtual void AddWreckScore(BrakkaPlayerState instigator, DeathFlags flags)
    {
        instigator.Score += WreckScore;
        // A team's score counts wrecks, not points: one wreck gives the player 100 by default, and
        // his team 1.
        if (instigator.Team.Exists()) instigator.Team.Score++;
    }
}
