using Brakka.World;
using Halcyra.World;

namespace Brakka.Rules;

public abstract partial class BrakkaGameMode
{
    /// <summary>Members of a team that spares its own only feel the hit.</summary>
    public override void ModifyDamage(DamageEvent damage)
    {
        if (damage.Receiver is not BrakkaCar receiver || damage.Instigator is not BrakkaCar instigator) return;
        if (AreTeamMates(receiver.Player, instigator.Player) && !receiver.Team!.AllowFriendlyFire) damage.IsSimulation = true;
    }

    /// <param name="instigator">None when no car dealt the damage.</param>
    protected virtual void OnCarDamaged(BrakkaCar receiver, BrakkaCar? instigator, DamageEvent damage) { }

    /// <summary>The chance to say how a car was wrecked.</summary>
    protected virtual void ModifyDeathFlags(BrakkaPlayerState receiver, BrakkaPlayerState? instigator, ref DeathFlags flags) { }

    /// <param name="instigator">Who gets the credit, if anybody.</param>
    protected virtual void OnPlayerKilled(BrakkaPlayerState receiver, BrakkaPlayerState? instigator, DeathFlags flags)
    {
        if (instigator.Exists()) instigator.Kills++;
        receiver.Deaths++;
        BrakkaGameState.AnnounceWreck(receiver, instigator, flags);
        if (AutoRespawnPlayers) StartRoutine(DelayedRespawn(receiver));
    }

    /// <summary>In a free-for-all nobody is, though all are in its one team.</summary>
    protected bool AreTeamMates(BrakkaPlayerState? one, BrakkaPlayerState? other) =>
        UsesTeams && one.Exists() && other.Exists() && one.Team.Exists() && one.Team == other.Team;

    protected virtual void ResetPlayerScore(BrakkaPlayerState player) => player.Kills = player.Score = 0;

    void OnCarDamaged(DamageEvent damage) => OnCarDamaged((BrakkaCar)damage.Receiver!, damage.Instigator as BrakkaCar, damage);

    /// <summary>A car that wrecks itself was perhaps driven into it by the last one who hit it.</summary>
    void OnCarBroke(DamageEvent damage)
    {
        var car = (BrakkaCar)damage.Receiver!;
        if (!car.Player.Exists()) return;
        var flags = DeathFlags.Impact;
        var instigator = damage.Instigator as BrakkaCar;
        if (!instigator.Exists())
        {
            flags |= DeathFlags.Suicide;
            car.TryGetRecentHitInstigator(MaxRecentHitTime, out instigator);
        }
        var credited = instigator.OrNull()?.Player;
        ModifyDeathFlags(car.Player, credited, ref flags);
        OnPlayerKilled(car.Player, credited, flags);
    }

    IEnumerator<Wait> DelayedRespawn(BrakkaPlayerState player)
    {
        yield return Wait.Seconds(RespawnTime);
        if (player.Exists() && RoundManager.IsRoundInProgress) RespawnPlayer(player, keepCurrentPawn: false);
    }
}
