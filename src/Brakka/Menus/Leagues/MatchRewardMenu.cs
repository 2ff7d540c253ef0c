using Brakka.Leagues;
using Halcyra.Economy;

namespace Brakka.Menus;

/// <summary>The prize for one match of a league. Mostly the cards after the match have paid it already.</summary>
public sealed class MatchRewardMenu : PrizeMenu
{
    public PendingMatchReward? PendingMatchReward
    {
        get;
        set
        {
            field = value;
            PrizeDisplay.SetCurrencies(value?.Prize.CurrencyRewards ?? []);
        }
    }

    protected override void ExtendPrize() => PendingMatchReward?.Consume();

    public override void ShowSample() => PrizeDisplay.SetCurrencies([new(CurrencyType.Soft, 250)]);
}
