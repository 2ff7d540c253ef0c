using System.Text.RegularExpressions;
using Halcyra.Commerce;
using Halcyra.Menus;
using Runtime.Devices;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>
/// One offer: what is in it, what it costs, and what that would cost in small packs. It closes once, whichever way the
/// player leaves; who has bought goes on to his inventory first.
/// </summary>
public sealed partial class OfferMenu : BrakkaMenu
{
    /// <summary>Wider than this, there is room for somebody who presents it.</summary>
    const float NarrowestForCharacter = 43 / 30f;

    public OfferProductsDisplay OfferProductsDisplay = null!;
    public Label OfferNameText = null!, PriceText = null!, RegularPriceText = null!, DiscountPriceText = null!;
    public HcButton AcceptOfferButton = null!, DeclineOfferButton = null!;
    public SceneObject ButtonsRoot = null!, CharacterBox = null!, RegularPriceRoot = null!, DiscountRoot = null!, Thanks = null!;
    public GridGroup ProductsLayoutGroup = null!;

    public string FromPriceTextFormat = "from {0}", DiscountTextFormat = "Save {0}%";
    public string PurchaseErrorTextFormat = "Oops! Something went wrong during your purchase.\n<color=orange>(code {0})</color>\n\n"
        + "We apologize for any inconvenience this may have caused. Please contact us if this problem persists.";

    /// <summary>Seconds in which the player enjoys what he has bought.</summary>
    public float InventoryOpenDelay = 3;

    public Listeners OnOpened = new(), OnPurchaseCompleted = new();

    Offer? offer;
    bool isBought, hasClosed;

    /// <summary>The one on display; none while there is none.</summary>
    public static OfferMenu? Instance { get; private set; }

    public Offer? Offer { get => offer; set => SetOffer(value); }

    protected override void OnCreate()
    {
        Instance = this;
        base.OnCreate();
        AcceptOfferButton.OnClick.Add(_ => offer?.Accept());
        DeclineOfferButton.OnClick.Add(_ => Leave());
        MonetizationManager.OnOfferPurchaseCompleted += OnOfferPurchaseCompleted;
        MonetizationManager.OnOfferPurchaseFailed += OnOfferPurchaseFailed;
        UpdateLayout();
    }

    protected override void OnRemoved()
    {
        if (Instance == this) Instance = null;
        MonetizationManager.OnOfferPurchaseCompleted -= OnOfferPurchaseCompleted;
        MonetizationManager.OnOfferPurchaseFailed -= OnOfferPurchaseFailed;
        if (!HalcyraCore.IsShuttingDown) OnClosedInternal(); // A new scene takes menus away without closing them.
    }

    /// <summary>Whoever waits for it hears of it once.</summary>
    protected override void OnClosedInternal()
    {
        if (hasClosed) return;
        hasClosed = true;
        base.OnClosedInternal();
    }

    protected override void OnStart()
    {
        base.OnStart();
        OnOpened.Raise();
    }

    /// <summary>Nobody wanders off into the shop from here.</summary>
    protected override void OnGainedFocus()
    {
        base.OnGainedFocus();
        PlayerProfileBar.Instance!.IsInteractable = false;
    }

    protected override void OnLostFocus()
    {
        base.OnLostFocus();
        if (PlayerProfileBar.Instance.OrNull() is { } bar) bar.IsInteractable = true;
    }

    void UpdateLayout()
    {
        float aspect = (float)Screen.Width / Screen.Height;
        CharacterBox.IsActive = aspect > NarrowestForCharacter;
        ProductsLayoutGroup.Gap = new(Maths.Lerp(30, 80, Maths.InverseLerp(1.6f, 20 / 9f, aspect)));
    }

    public void SetOffer(Offer? shown)
    {
        offer = shown;
        UpdateUi();
    }

    void UpdateUi()
    {
        if (offer is null || !offer.IapProduct.Exists()) return;
        OfferProductsDisplay.Offer = offer;
        (OfferNameText.Text, PriceText.Text) = ("Exclusive offer!", offer.IapProduct.PriceString);
        DiscountRoot.IsActive = UpdateOriginalPrice(out decimal discount);
        DiscountPriceText.Text = string.Format(DiscountTextFormat, $"{discount:0}");
    }

    /// <summary>What is in it would cost that much, bought in the smallest packs.</summary>
    bool UpdateOriginalPrice(out decimal discount)
    {
        var product = offer!.IapProduct!;
        discount = 0;
        decimal price = product.Price;
        RegularPriceRoot.IsActive = price != 0;
        if (price == 0) return false;
        var (regular, text) = GetRegularPrice(offer.Value, product.ReferencePrice, price);
        RegularPriceText.Text = string.Format(FromPriceTextFormat, Number.Replace(product.PriceString, text, 1));
        discount = Math.Max(Math.Round((1 - price / regular) * 100), 0);
        return discount > 0;
    }

    /// <summary>Ends like the price itself: 9.99 beside 4.99, and 10 beside 5.</summary>
    public static (decimal Price, string Text) GetRegularPrice(float value, float referencePrice, decimal price)
    {
        decimal regular = Math.Ceiling((decimal)(value / referencePrice) * price);
        return Math.Abs(price - Math.Truncate(price)) >= 0.001m ? (regular - 0.01m, FormattableString.Invariant($"{regular - 0.01m:0.00}"))
            : (regular, FormattableString.Invariant($"{regular:n0}"));
    }

    /// <summary>In a price with its currency.</summary>
    [GeneratedRegex(@"\d[\d.,]*")]
    static partial Regex Number { get; }

    // The ways out

    protected override void OnBackPressed() => Leave();

    /// <summary>While the store may still say yes, he merely looks elsewhere.</summary>
    void Leave()
    {
        if (isBought) return;
        if (OfferModule.Instance is not { IsPurchasingOffer: true }) offer?.Decline();
        Close();
    }

    void OnOfferPurchaseCompleted(Offer bought)
    {
        if (isBought) return;
        isBought = true;
        (ButtonsRoot.IsActive, Thanks.IsActive) = (false, true);
        StartRoutine(DelayedOpenInventory());
        OnPurchaseCompleted.Raise();
    }

    IEnumerator<Wait> DelayedOpenInventory()
    {
        yield return Wait.UnscaledSeconds(InventoryOpenDelay);
        if (MenuManager.ActivateMenu<BrakkaInventoryMenu>().OrNull() is { } inventory) inventory.OnClosed += _ => Close();
        else Close();
    }

    /// <summary>Of what the store has said, the player has read already.</summary>
    void OnOfferPurchaseFailed(OfferPurchaseFailureData failure)
    {
        if (failure.Reason != OfferPurchaseFailureReason.BillingFailure)
            MessageBox.Show("Oops!", string.Format(PurchaseErrorTextFormat, failure.GetErrorCodeString()), MessageBox.MessageBoxOptions.Ok);
    }

    public override void ShowSample()
    {
        var sample = new Offer(20, 40);
        foreach (string id in (string[])["DRIVER", "CAR"]) sample.AddProduct(OfferModule.Instance!.CreateOfferProduct(id)!);
        if (OfferModule.Instance?.ValidateOffer(sample) == true) Offer = sample;
    }
}
