/*
 * Runs the shop, with one of its category views shown at a time. Setting Category goes through
 * SetCategory to UpdateView, which picks ActiveView and tells the views whether to show. Whoever
 * opens the shop sets Category and HasInsufficientFunds before OnStart, which draws the first view
 * and decides which message appears. Clicks on a pack arrive at Purchase, which passes them on to
 * BillingManager.
 */
using Brakka.Commerce;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;
using Product = Halcyra.Commerce.Product;

namespace Brakka.Menus;

/// <summary>Packs of dollars and gears, for real money: a view for each.</summary>
public sealed class ShopMenu : BrakkaMenu
{
    /// <summary>Seconds in which the player gets to see where he is.</summary>
    const float InsufficientFundsDelay = 0.25f;

    public ShopCategoryView[] Views = [];

    CurrencyType category;

    public static ShopMenu? Instance { get; private set; }

    public CurrencyType Category { get => category; set => SetCategory(value); }
    public ShopCategoryView? ActiveView { get; private set; }

    /// <summary>The player came here because he couldn't pay something.</summary>
    public bool HasInsufficientFunds { get; set; }

    protected override void OnCreate()
    {
        Instance = this;
        base.OnCreate();
        BrakkaAdManager.OnAdsRemovedChanged += OnAdsRemovedChanged;
    }

    protected override void OnRemoved()
    {
        // Cleared only if it is still this menu, so that one created in the meantime keeps its
        // place.
        if (Instance == this) Instance = null;
        BrakkaAdManager.OnAdsRemovedChanged -= OnAdsRemovedChanged;
    }

    protected override void OnStart()
    {
        base.OnStart();
        // SetCategory returns early if the category stays the same, so a shop opened with the
        // default one gets its first view here.
        UpdateView();
        // The first view stands there at once; later changes slide.
        ActiveView.OrNull()?.SlidePanel.SkipAnimation();
        // Missing prices come first: the player then hears of the network error, not of his lack
        // of funds, and the shop closes with that message.
        if (!AreProductsLoaded()) ShowLoadError();
        else if (HasInsufficientFunds) StartRoutine(DelayedShowInsufficientFunds());
        AnalyticsManager.TrackEvent("economy.shop.opened", new EventParameter("redirected", HasInsufficientFunds));
    }

    public void SetCategory(CurrencyType newCategory)
    {
        if (category == newCategory) return;
        category = newCategory;
        UpdateView();
    }

    void UpdateView()
    {
        // If no view has the category, ActiveView is null and the loop hides them all; callers
        // therefore check it.
        ActiveView = Array.Find(Views, view => view.Category == category);
        foreach (var view in Views) view.IsVisible = view == ActiveView;
    }

    void OnAdsRemovedChanged(bool areRemoved) => ActiveView.OrNull()?.UpdateUi();

    /// <summary>The store has told what things cost.</summary>
    public static bool AreProductsLoaded() => BillingManager.Instance.Products is [var first, ..] && first.PriceString != "";

    void ShowLoadError()
    {
        if (MessageBox.Show("Network error", "Could not load the store products due to a network error. Please make sure you're connected to the internet.",
            MessageBox.MessageBoxOptions.Ok).OrNull() is { } box) box.OnClosed += _ => Close();
    }

    IEnumerator<Wait> DelayedShowInsufficientFunds()
    {
        yield return Wait.Seconds(InsufficientFundsDelay);
        // The category is read after the wait, so the message names the currency on display by
        // then.
        MessageBox.Show("Insufficient funds", $"<size=60><color=orange>Insufficient {EconomyManager.Instance.GetCurrency(category)!.Name.Plural}</color></size>\n"
            + "Buy any of these packs to quickly replenish your funds!", MessageBox.MessageBoxOptions.Ok);
    }

    public static void Purchase(Product product)
    {
        AnalyticsManager.TrackEvent("economy.shop.product.clicked", new EventParameter("product", product.Id));
        BillingManager.Instance.InitiatePurchase(product);
    }
}
