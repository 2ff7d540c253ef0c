/*
 * Presents the selected upgrade and sells its levels for soft currency, or ends a running wait for
 * hard currency. A selection stores the modification, follows its level changes and looks up a
 * receipt; whether that receipt is null decides which of the two boxes is seen. Purchases go to
 * the shop, and the results come back as added or level-changed events, which play the effects and
 * redraw. Tick moves the gauge and the countdown separately from those redraws. Only one
 * modification is listened to at a time, so replacing it must go through SetModification.
 */
using System.Globalization;
using System.Numerics;
using Brakka.Economy;
using Brakka.Garage;
using Brakka.Storage;
using Halcyra.Devices;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The chosen upgrade: its level on a gauge, what the next one brings, and its price. One press buys one level.</summary>
[FindsParts]
public class ModificationUpgradeDisplay : Component
{
    /// <summary>
    /// Differences below this count as arrived, which stops the gauge from being redrawn each frame
    /// for changes nobody sees.
    /// </summary>
    const float SameFill = 0.001f;

    public Label NameText = null!, LevelText = null!, LevelIncrementText = null!, UpgradedText = null!;
    public Label? DescriptionText;
    public Image IconImage = null!;
    public Button? DeveloperResetButton;

    /// <summary>Buys a level.</summary>
    public CurrencyBox UpgradeCurrencyBox = null!;

    /// <summary>One of them is seen: what buys, or what waits.</summary>
    public SceneObject UpgradeBox = null!, PaywallBox = null!;

    public Label PaywallTimeLeftText = null!;
    public CurrencyBox SkipPaywallCurrencyBox = null!;

    public Image ProgressBar = null!;
    public Rect ProgressBarHandle = null!;

    /// <summary>Lights up when a level is reached.</summary>
    public SceneObject? ProgressBarHandleEffect;

    /// <summary>The gauge's handle: how far from the middle at both ends and at the top, and over how many degrees.</summary>
    public Vector2 ProgressBarHandleOffset, ProgressBarHandleRadiusRange = new(200, 175);
    public float ProgressBarHandleAngleRange = 180;

    /// <summary>How much of the circle that the fill goes round belongs to the gauge.</summary>
    public float ProgressBarFill = 0.5f;

    public float ProgressBarSpeed = 10;
    public string LevelTextFormat = "Level {0}", LevelIncrementTextFormat = "+{0}!", LevelCapReachedTextFormat = "Maxed out";
    public string UpgradedTextFormat = "Upgraded!", PurchasedTextFormat = "Fitted!";

    /// <summary>On every new level, and when it is first fitted.</summary>
    public Listeners OnUpgraded = new();

    CustomizationMenu menu = null!;
    /// <summary>
    /// Non-null while the chosen upgrade has a receipt from the shop. It switches the boxes, the
    /// countdown and BuyButton.
    /// </summary>
    UpgradeModificationReceipt? receipt;
    /// <summary>
    /// Starting at -1 puts it clearly away from a target of 0, so the first Tick places bar and
    /// handle even then. A start at 0 would leave them untouched.
    /// </summary>
    float fill = -1;
    int prevPaywallTimeLeft = -1;

    public SlidePanel SlidePanel => Get<SlidePanel>()!;
    public UpgradeModification? Modification { get; private set; }
    /// <summary>
    /// Follows the visible box: the upgrade button without a receipt, the skip button with one.
    /// </summary>
    public HcButton BuyButton => (receipt is null ? UpgradeCurrencyBox : SkipPaywallCurrencyBox).Button!;

    protected override void OnCreate()
    {
        menu = Object.GetInParents<CustomizationMenu>()!;
        menu.OnModificationSelected += SetModification;
        menu.OnModificationDeselected += OnModificationDeselected;
        menu.OnModificationAdded += OnModificationAdded;
        UpgradeCurrencyBox.OnClicked += _ => OnUpgradeButtonClicked();
        SkipPaywallCurrencyBox.OnClicked += _ => OnSkipPaywallButtonClicked();
        LevelIncrementText.Object.IsActive = UpgradedText.Object.IsActive = false;
        if (ProgressBarHandleEffect.Exists()) ProgressBarHandleEffect.IsActive = false;
        if (!DeveloperResetButton.Exists()) return;
        DeveloperResetButton.Object.IsActive = HalcyraCore.IsDeveloperModeEnabled;
        // Only an instance of the car slot kind is removed; for other kinds the press does
        // nothing.
        DeveloperResetButton.OnClick.Add(_ => { if (Modification.OrNull() is { InstanceType: ModificationInstanceType.CarSlotTemplate } owned) menu.CarSlot?.RemoveModification(owned.Id); });
    }

    protected override void OnRemoved()
    {
        // The modification can live on after this display and would go on calling it.
        if (Modification.Exists()) Modification.OnLevelChanged -= OnModificationLevelChanged;
    }

    protected override void Tick()
    {
        if (!Modification.Exists()) return;
        UpdateProgressBar();
        if (receipt is not null) UpdatePaywallTimeLeft();
    }

    // What is shown

    public void SetModification(Modification? modification)
    {
        // Unsubscribing comes before the field is replaced, as the old modification can't be
        // reached afterwards. It also keeps selecting the same one twice from leaving two
        // subscriptions.
        if (Modification.Exists()) Modification.OnLevelChanged -= OnModificationLevelChanged;
        (Modification, receipt, prevPaywallTimeLeft) = (modification as UpgradeModification, null, -1);
        // Any other kind of modification became null in the cast, so it gets no receipt and
        // UpdateUi hides the panel.
        if (Modification.Exists())
        {
            Modification.OnLevelChanged += OnModificationLevelChanged;
            if (menu.CarSlot is { } slot) receipt = BrakkaShopManager.Instance.GetModificationReceipt(Modification, slot) as UpgradeModificationReceipt;
        }
        UpdateUi();
    }

    void OnModificationDeselected(Modification modification)
    {
        if (menu.SelectedModification.Exists()) return; // Another one follows at once.
        SlidePanel.Show = false;
        // The modification and its subscription stay until the next SetModification or removal.
        receipt = null;
    }

    void OnModificationAdded(Modification modification)
    {
        if (Object.IsActiveInTree && modification is UpgradeModification) OnUpgradedInternal(newlyInstalled: true);
    }

    void OnModificationLevelChanged(int newLevel, int previousLevel)
    {
        // Once the wait is over the receipt is dropped, so the redraw below brings back the
        // upgrade box.
        if (receipt is { HasCompletedPaywall: true }) receipt = null;
        // A rise from 0 is left to OnModificationAdded, so the first fitting isn't celebrated
        // twice. Thus 1 to 2 plays the effects, while 0 to 1 and 2 to 1 only redraw.
        if (previousLevel < newLevel && previousLevel != 0) OnUpgradedInternal(newlyInstalled: false);
        UpdateUi();
    }

    protected virtual void UpdateUi()
    {
        bool isVisible = menu.ModGroup.OrNull()?.HasDisplayOption(DisplayOptions.Upgrade) == true && Modification.Exists();
        SlidePanel.Show = isVisible;
        if (!isVisible || menu.CarSlot is not { } slot) return;
        var shown = Modification!;
        // An upgrade that isn't owned can be bought whatever its level says; an owned one only
        // below its top level.
        bool isOwned = slot.HasModification(shown), canBeBought = !isOwned || shown.Level < shown.MaxLevel;
        (NameText.Text, IconImage.Sprite) = (shown.Name, shown.Icon);
        LevelText.Text = isOwned ? string.Format(CultureInfo.InvariantCulture, LevelTextFormat, shown.Level) : "";
        if (DescriptionText.Exists()) DescriptionText.Text = shown.Description;
        // Shows what the next purchase adds: for an owned upgrade the next level less the present
        // one, for a new one its whole next level.
        menu.CarStatsDisplay.SetStatDeviations(shown.GetNextStatLevels() - (isOwned ? shown.GetStatLevels() : StatLevels.Empty));
        UpgradeBox.IsActive = receipt is null;
        PaywallBox.IsActive = receipt is not null;
        if (receipt is not null)
        {
            SkipPaywallCurrencyBox.SetAmount(shown.PaywallSettings.GetCompletionPrice(CurrencyType.Hard), CurrencyType.Hard);
            // The upgrade box is hidden while a receipt exists, so its price and button needn't be
            // set.
            return;
        }
        // This is where the level cap is kept. At the top level the button stops responding and
        // shows the cap text instead of a price.
        UpgradeCurrencyBox.Button!.Interactable = canBeBought;
        if (UpgradeCurrencyBox.CurrencyIconImage.Exists()) UpgradeCurrencyBox.CurrencyIconImage.Object.IsActive = canBeBought;
        if (canBeBought) UpgradeCurrencyBox.SetAmount(shown.GetPrice(CurrencyType.Soft), CurrencyType.Soft);
        else UpgradeCurrencyBox.CurrencyAmountText.Text = LevelCapReachedTextFormat;
    }

    void UpdateProgressBar()
    {
        float target = Modification!.GetLevelT();
        if (MathF.Abs(target - fill) < SameFill) return;
        // Covers a share of the remaining way each frame. At the default speed, a frame of 0.02
        // seconds takes a fifth of it, so from 0.4 towards 0.6 the fill becomes 0.44. The cap of 1
        // makes a long frame land on the target instead of passing it.
        fill = Maths.Lerp(fill, target, Math.Min(Clock.UnscaledDelta * ProgressBarSpeed, 1));
        // Approaching by shares never quite arrives, so the last bit is snapped and the next
        // frames return early.
        if (MathF.Abs(target - fill) < SameFill) fill = target;
        UpdateProgressBarHandle(fill);
        // With the default of 0.5, a full gauge fills half the circle.
        ProgressBar.FillAmount = fill * ProgressBarFill;
    }

    /// <summary>Over an arch from left to right, a little flatter at its top.</summary>
    void UpdateProgressBarHandle(float t)
    {
        // Rises from 0 at the left end to 1 in the middle and falls back to 0 at the right. With
        // the defaults and no offset, t = 0 gives radius 200 at -90 degrees, or (-200, 0); t = 0.5
        // gives (0, 175); t = 1 gives (200, 0).
        float height = t <= 0.5f ? t / 0.5f : (1 - t) / 0.5f;
        float radius = Maths.Lerp(ProgressBarHandleRadiusRange.X, ProgressBarHandleRadiusRange.Y, height);
        // The angle is measured from straight up, which is why sine gives the horizontal part and
        // cosine the vertical.
        var (sin, cos) = MathF.SinCos((t - 0.5f) * ProgressBarHandleAngleRange * Maths.ToRadians);
        ProgressBarHandle.AnchoredPosition = ProgressBarHandleOffset + radius * new Vector2(sin, cos);
    }

    void UpdatePaywallTimeLeft()
    {
        // Rounded up and held at 1 or more, so the text doesn't reach zero while the receipt is
        // still here. 3724.3 seconds reads as 01:02:05.
        int left = Math.Max((int)MathF.Ceiling(receipt!.GetTimeTillAvailable()), 1);
        if (left == prevPaywallTimeLeft) return;
        prevPaywallTimeLeft = left;
        PaywallTimeLeftText.Text = TimeSpan.FromSeconds(left).ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture);
    }

    // Buying

    void OnUpgradeButtonClicked()
    {
        // A press is ignored when the panel is no longer shown, for example after a deselection.
        if (Modification.OrNull() is not { } bought || menu.CarSlot is not { } slot || !SlidePanel.Show) return;
        if (BrakkaPlayerProfile.Instance!.GetCurrencyAmount(CurrencyType.Soft) < bought.GetPrice(CurrencyType.Soft))
        {
            BrakkaMenuManager.Instance.ShowInsufficientCurrency(CurrencyType.Soft);
            return;
        }
        // Read before the purchase, since buying can change the answer and the texts below depend
        // on how things stood.
        bool isOwned = slot.HasModification(bought);
        var purchase = (UpgradeModificationReceipt)bought.CreateReceipt(isNewlyPurchased: true);
        purchase.SetCarSlot(slot);
        // The receipt must be complete, with its car slot set and its paywall decided, before it
        // is handed to the shop.
        if (!ShouldHavePaywall(bought)) purchase.RemovePaywall();
        // A refused purchase leaves the texts, the selection and the pending save untouched.
        if (!ShopManager.Instance.Purchase(purchase, CurrencyType.Soft)) return;
        UpgradedText.Text = isOwned ? UpgradedTextFormat : PurchasedTextFormat;
        LevelIncrementText.Text = isOwned ? string.Format(CultureInfo.InvariantCulture, LevelIncrementTextFormat, 1) : "";
        // A level that still has to be waited for isn't announced yet.
        if (purchase.HasCompletedPaywall)
            foreach (var text in (Label[])[UpgradedText, LevelIncrementText]) Popping.Show(text.Object, stayTime: 0.6f, fadeTime: 0.15f);
        menu.SelectModification(bought);
        CustomizationMenu.SetSavePending(resetUploadTimer: true);
    }

    void OnSkipPaywallButtonClicked()
    {
        // A press without a receipt means there is nothing to skip, so the display is only brought
        // up to date.
        if (receipt is null) UpdateUi();
        else if (!BrakkaShopManager.Instance.CanPlayerAfford(receipt.Product.PaywallSettings.GetCompletionPrice(CurrencyType.Hard), CurrencyType.Hard))
            BrakkaMenuManager.Instance.ShowInsufficientCurrency(CurrencyType.Hard);
        else BrakkaShopManager.Instance.CompletePaywall(CurrencyType.Hard, receipt);
    }

    /// <summary>Of all levels as many take time as the rate says, evenly spread. The first one does only when all do.</summary>
    public static bool ShouldHavePaywall(UpgradeModification modification)
    {
        if (!modification.PaywallSettings.HasPaywall) return false;
        // The level before the purchase. Anything but a car slot instance counts as not yet owned,
        // so as level 0.
        int level = modification.InstanceType == ModificationInstanceType.CarSlotTemplate ? modification.Level : 0;
        float rate = Math.Clamp(GarageManager.UpgradePaywallRate.Value, 0, 1);
        // Handled apart because 0 is a multiple of every number, and the test below would make
        // each first purchase wait.
        if (level == 0) return rate >= 1;
        // Used as the step between waiting levels. With 10 levels and a rate of 0.8 it is 2, so
        // buying from level 2, 4, 6 or 8 takes time. At rate 0 it is 10, which no level below the
        // top is a multiple of, so none does.
        int free = modification.MaxLevel - (int)MathF.Round(rate * modification.MaxLevel);
        // At rate 1 the step is 0; testing that first makes all levels wait and avoids a division
        // by zero.
        return free == 0 || level % free == 0;
    }

    /// <summary>
    /// Reached from both the first fitting and later level rises; only the latter play the upgrade
    /// sound. An override that leaves out the base call also drops the OnUpgraded listeners and the
    /// pending save.
    /// </summary>
    protected virtual void OnUpgradedInternal(bool newlyInstalled)
    {
        OnUpgraded.Raise();
        if (!newlyInstalled && Modification.OrNull()?.UpgradeSoundClip.OrNull() is { } sound) AudioManager.PlayClip2D(sound, volumeScale: 1);
        if (ProgressBarHandleEffect.Exists()) Popping.Show(ProgressBarHandleEffect, stayTime: 0.3f, fadeTime: 0.2f);
        CustomizationMenu.SetSavePending(resetUploadTimer: true);
    }
}
