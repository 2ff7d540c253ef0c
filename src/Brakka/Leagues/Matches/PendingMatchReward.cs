namespace Brakka.Leagues;

/// <summary>The prize for a match of the player, until he has it.</summary>
public sealed class PendingMatchReward(Match match, MatchPrize prize)
{
    public Match Match => match;
    public MatchPrize Prize => prize;
    public bool HasBeenConsumed { get; private set; }

    public event Action<PendingMatchReward>? OnConsumed;

    /// <summary>Pays once.</summary>
    public void Consume()
    {
        if (HasBeenConsumed) return;
        HasBeenConsumed = true;
        foreach (var amount in prize.CurrencyRewards) ChampionshipSystemModule.Instance.PlayerProfile.AdjustCurrencyAmount(amount);
        OnConsumed.InvokeEach(this);
    }
}
