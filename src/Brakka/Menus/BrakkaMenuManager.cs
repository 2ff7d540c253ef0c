using Brakka.Economy;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Also shows who plays, above the menus that want it, and leads who can't pay something to the shop.</summary>
public sealed class BrakkaMenuManager : MenuManager
{
    /// <summary>Read when it is first shown.</summary>
    public PlayerProfileBar PlayerProfileBarTemplate => ResourcesManager.Load<PlayerProfileBar>("UI/PlayerProfileBar")!;

    public static new BrakkaMenuManager Instance => (BrakkaMenuManager)MenuManager.Instance;

    protected override void AwakeManager()
    {
        base.AwakeManager();
        BrakkaShopManager.OnInsufficientCurrency += ShowInsufficientCurrency;
    }

    protected override void OnRemoved()
    {
        BrakkaShopManager.OnInsufficientCurrency -= ShowInsufficientCurrency;
        base.OnRemoved();
    }

    /// <summary>There is one at most. That of a window which is closing goes with it.</summary>
    public void ShowPlayerProfileBar()
    {
        var view = GetMainWindow()!.View;
        if (PlayerProfileBar.Instance.OrNull() is not { } bar || !bar.Transform.IsBelow(view.Transform)) view.ActivateComponent(PlayerProfileBarTemplate);
        PlayerProfileBar.Instance!.Show = true;
    }

    /// <summary>Whoever presses once too often doesn't press what has come in the same place.</summary>
    public void PauseInput(float seconds) => StartRoutine(HoldMenus(seconds));

    static IEnumerator<Wait> HoldMenus(float seconds)
    {
        var holder = new object();
        Restraint.Menus.Hold(holder);
        yield return Wait.UnscaledSeconds(seconds);
        Restraint.Menus.Release(holder);
    }

    public static void HidePlayerProfileBar() => PlayerProfileBar.Instance.OrNull()?.Object.Destroy();

    /// <summary>The player can't pay something: here he can get the money, or learns how.</summary>
    public void ShowInsufficientCurrency(CurrencyType currencyType)
    {
        if (!BillingManager.IsBillingEnabled)
            MessageBox.Show($"Not enough {EconomyManager.Instance.GetCurrency(currencyType)!.Name.Plural}. A match or two will do.", MessageBox.MessageBoxOptions.Ok);
        else if (ActivateMenu<ShopMenu>().OrNull() is { } shop) (shop.Category, shop.HasInsufficientFunds) = (currencyType, true);
    }
}
