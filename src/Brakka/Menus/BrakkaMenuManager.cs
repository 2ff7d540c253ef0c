using Brakka.Commerce;
using Brakka.Economy;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.World;
using Product = Halcyra.Commerce.Product;

namespace Brakka.Menus;

/// <summary>Also shows who plays, above the menus that want it, leads who can't pay something to the shop, and tells what became of a purchase.</summary>
public sealed class BrakkaMenuManager : MenuManager
{
    /// <summary>Read when it is first shown.</summary>
    public PlayerProfileBar PlayerProfileBarTemplate => ResourcesManager.Load<PlayerProfileBar>("UI/PlayerProfileBar")!;

    public static new BrakkaMenuManager Instance => (BrakkaMenuManager)MenuManager.Instance;

    protected override void AwakeManager()
    {
        base.AwakeManager();
        BrakkaShopManager.OnInsufficientCurrency += ShowInsufficientCurrency;
        BillingManager.OnPurchaseCompleted += OnPurchaseCompleted;
        BillingManager.OnPurchaseFailed += OnPurchaseFailed;
        BillingManager.OnPurchaseDelayed += OnPurchaseDelayed;
        PlayFabManager.IsPlayerAtRest = () => TopMenu.OrNull() is MainMenu && !NetplayManager.IsConnected && !BillingManager.Instance.PendingProduct.Exists();
        PlayFabManager.OnQuestion += ProfileChoiceMenu.Show;
        PlayFabManager.OnProfileReplaced += ShowNewProfile;
    }

    protected override void OnRemoved()
    {
        BrakkaShopManager.OnInsufficientCurrency -= ShowInsufficientCurrency;
        BillingManager.OnPurchaseCompleted -= OnPurchaseCompleted;
        BillingManager.OnPurchaseFailed -= OnPurchaseFailed;
        BillingManager.OnPurchaseDelayed -= OnPurchaseDelayed;
        PlayFabManager.OnQuestion -= ProfileChoiceMenu.Show;
        PlayFabManager.OnProfileReplaced -= ShowNewProfile;
        base.OnRemoved();
    }

    /// <summary>Nothing of what the old profile showed may stay.</summary>
    static void ShowNewProfile() => SceneManager.Instance.LoadMainMenuScene();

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
    // What became of a purchase

    void OnPurchaseCompleted(Product product)
    {
        if (product is BrakkaCurrencyProduct pack) StartRoutine(ShowOffTheRoad(() => ActivateMenu<IapCompletedMenu>()!.Product = pack));
    }

    void OnPurchaseFailed(Product? product, PurchaseFailureReason reason)
    {
        if (reason == PurchaseFailureReason.UserCancelled) return;
        string money = reason == PurchaseFailureReason.Unknown ? "" : " Nothing was charged.";
        StartRoutine(ShowOffTheRoad(() => MessageBox.Show("Purchase error",
            $"Oops! Something went wrong during your purchase. Please try again.{money}\n<size=35><color=grey>(error {(int)reason})</color></size>", MessageBox.MessageBoxOptions.Ok)));
    }

    void OnPurchaseDelayed(Product product) => MessageBox.Show("Still waiting",
        "The store hasn't answered yet. Play on: whatever you pay for arrives as soon as it does.", MessageBox.MessageBoxOptions.Ok);

    /// <summary>An answer that comes late may find the player at the wheel: he reads it when the next menu opens.</summary>
    IEnumerator<Wait> ShowOffTheRoad(Action show)
    {
        if (!HasActiveWindows) yield return Wait.Until(() => HasActiveWindows);
        show();
    }
}
