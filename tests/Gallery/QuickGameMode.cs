namespace Brakka.Rules;

/// <summary>Whoever wrecks somebody first has won.</summary>
public sealed class QuickGameMode : DeathmatchGameMode
{
    protected override void AddWreckScore(BrakkaPlayerState instigator, DeathFlags flags)
    {
        base.AddWreckScore(instigator, flags);
        RoundManager.EndRound();
    }
}
