using Brakka.Economy;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Hands over something that was won. There is no way around it: the player claims it, and goes on.</summary>
public abstract class PrizeMenu : BrakkaMenu
{
    public PrizeDisplay PrizeDisplay = null!;
    public HcButton ClaimButton = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        SupportsBackButton = UseBackToClose = false;
        ClaimButton.OnClick.Add(_ => Claim());
    }

    void Claim()
    {
        ExtendPrize();
        PlayerProfileManager.IsSavePending = true;
        Close();
    }

    protected abstract void ExtendPrize();
}

/// <summary>What a prize consists of, a line for each thing.</summary>
public sealed class PrizeDisplay : ObjectDisplaySimple<PrizePanel>
{
    public void SetCurrencies(IEnumerable<CurrencyAmount> amounts)
    {
        RemovePanels();
        foreach (var amount in amounts) Add(BrakkaShopManager.Instance.GetCurrencySprite(amount), $"{amount.Currency.OrNull()?.Name.Plural} +{amount.Amount:N0}");
    }

    public void Add(Sprite? picture, string text)
    {
        var panel = AddPanel();
        (panel.PrizeImage.Sprite, panel.PrizeText.Text) = (picture, text);
    }
}

[FindsParts]
public sealed class PrizePanel : Component
{
    public Image PrizeImage = null!;
    public Label PrizeText = null!;
}
