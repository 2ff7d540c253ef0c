/*
 * Keeps the player's name, rank, xp and balances in step with the loaded profile, and the back
 * button in step with the menu on top. OnCreate binds the menu, tutorial and profile events, and
 * OnRemoved releases them. A loaded profile first goes through Follow, which moves the handlers to
 * it, and is then written to the display; later changes arrive as events, while Tick eases the xp
 * bar. Tutorials switch off the ways to the profile and the shop. The greeting runs as a routine
 * of its own, started by a loaded profile.
 */
using Brakka.Progression;
using Brakka.Storage;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Who plays, how far he is on the way to the next level, and what he owns: above all menus that want it.</summary>
[FindsParts]
[Needs(typeof(SlidePanel))]
public sealed class PlayerProfileBar : Component
{
    /// <summary>Seconds before the player is greeted, and how long.</summary>
    const float WelcomeDelay = 1, WelcomeTime = 3;

    public Label NameText = null!;
    public Counter SoftBalance = null!, HardBalance = null!;
    public RankBadgeDisplay RankBadgeDisplay = null!;
    public Image XpBar = null!;
    public Button PlayerProfileButton = null!;
    public HcButton BackButton = null!, SoftCurrencyButton = null!, HardCurrencyButton = null!;
    public SlidePanel WelcomeMessageSlidePanel = null!;

    /// <summary>The share of the way left that the xp bar covers in a second.</summary>
    public float XpBarAnimationSpeed = 3;

    /// <summary>A balance has changed: for effects.</summary>
    public Listeners OnSoftCurrencyUpdated = new(), OnHardCurrencyUpdated = new();

    /// <summary>
    /// Static, so a bar that is created anew doesn't greet the player again.
    /// </summary>
    static bool hasShownWelcomeMessage;

    /// <summary>
    /// The profile whose events are subscribed to. Only Follow may change it, or the handlers would
    /// stay on the old one.
    /// </summary>
    BrakkaPlayerProfile? profile;
    View? mainView;

    public static PlayerProfileBar? Instance { get; private set; }

    public bool Show { get => Get<SlidePanel>()!.Show; set => Get<SlidePanel>()!.Show = value; }
    public bool IsInteractable { get => Object.GetOrAdd<CanvasGroup>().Interactable; set => Object.GetOrAdd<CanvasGroup>().Interactable = value; }

    Menu? TopMenu => mainView.OrNull()?.ActiveMenu;

    protected override void OnCreate()
    {
        Instance = this;
        mainView = Object.GetInParents<View>();
        if (mainView.Exists())
        {
            mainView.OnMenuStacked += OnMenuStacked;
            mainView.OnMenuUnstacked += OnMenuUnstacked;
        }
        TutorialManager.OnTutorialStarted += OnTutorialChanged;
        TutorialManager.OnTutorialStopped += OnTutorialChanged;
        BackButton.OnClick.Add(_ => TopMenu.OrNull()?.PressBack());
        PlayerProfileButton.OnClick.Add(_ => MenuManager.ReturnToMenu<PlayerProfileMenu>());
        SoftCurrencyButton.OnClick.Add(_ => OpenShop(CurrencyType.Soft));
        HardCurrencyButton.OnClick.Add(_ => OpenShop(CurrencyType.Hard));
        XpBar.FillAmount = 0;
        PlayerProfileManager.BindProfileLoaded<BrakkaPlayerProfile>(OnPlayerProfileChanged);
        RefreshButtons();
    }

    /// <summary>
    /// The tutorial events and the profile binding belong to static managers that can outlast this
    /// bar. Left bound, they would go on calling it after its removal.
    /// </summary>
    protected override void OnRemoved()
    {
        // A newer bar may already have taken the place, and must keep it.
        if (Instance == this) Instance = null;
        if (mainView.Exists())
        {
            mainView.OnMenuStacked -= OnMenuStacked;
            mainView.OnMenuUnstacked -= OnMenuUnstacked;
        }
        TutorialManager.OnTutorialStarted -= OnTutorialChanged;
        TutorialManager.OnTutorialStopped -= OnTutorialChanged;
        PlayerProfileManager.UnbindProfileLoaded<BrakkaPlayerProfile>(OnPlayerProfileChanged);
        Follow(null);
    }

    protected override void Tick()
    {
        if (profile is null || MathF.Abs(XpBar.FillAmount - profile.LevelProgress) < 0.001f) return;
        // Covers a share of what is left, so the bar slows down as it nears its value: at 60
        // frames a second and speed 3 that is 0.05 of the gap per frame. The cap of 1 keeps a long
        // frame from overshooting. Unscaled time lets the bar move even while the game's time
        // stands still.
        XpBar.FillAmount = Maths.Lerp(XpBar.FillAmount, profile.LevelProgress, Math.Min(Clock.UnscaledDelta * XpBarAnimationSpeed, 1));
    }

    // Menus

    /// <summary>It lies over each new menu, but below questions.</summary>
    void OnMenuStacked(Menu menu)
    {
        // The largest index puts the bar last among its siblings. A menu that leaves the previous
        // one visible doesn't move it, and so can lie over the bar.
        if (menu.HidePreviousMenu) Transform.SiblingIndex = int.MaxValue;
        WelcomeMessageSlidePanel.Show = false;
        RefreshBackButton();
    }

    void OnMenuUnstacked(Menu menu) => RefreshBackButton();

    void OnTutorialChanged(Tutorial tutorial) => RefreshButtons();

    void RefreshButtons()
    {
        RefreshBackButton();
        PlayerProfileButton.Interactable = !TutorialManager.IsTutorialInProgress;
        SetShopButtonsEnabled(BillingManager.IsBillingEnabled && !TutorialManager.IsTutorialInProgress);
    }

    /// <summary>
    /// What a caller sets here lasts until RefreshButtons next runs, when a tutorial starts or
    /// stops, and decides anew from billing and tutorial.
    /// </summary>
    public void SetShopButtonsEnabled(bool areEnabled) => SoftCurrencyButton.Object.IsActive = HardCurrencyButton.Object.IsActive = areEnabled;

    /// <summary>Lies exactly on that of the menu.</summary>
    public void RefreshBackButton()
    {
        // When the top menu leaves the one below it visible, the button keeps the state it had for
        // that lower menu.
        if (!TopMenu.Exists() || !TopMenu.HidePreviousMenu) return;
        BackButton.Object.IsActive = TopMenu.SupportsBackButton && TopMenu.BackButton.Exists();
        BackButton.Interactable = !TutorialManager.Holds(TopMenu);
    }

    static void OpenShop(CurrencyType category)
    {
        if (MenuManager.ReturnToMenu<ShopMenu>().OrNull() is { } shop) shop.Category = category;
    }

    // The player

    void OnPlayerProfileChanged(BrakkaPlayerProfile loaded)
    {
        // Must come first, since UpdatePlayerDetails reads the rank from the followed profile and
        // not from its argument.
        Follow(loaded);
        UpdatePlayerDetails(loaded);
        SoftBalance.SetValueImmediate(loaded.GetCurrencyAmount(CurrencyType.Soft));
        HardBalance.SetValueImmediate(loaded.GetCurrencyAmount(CurrencyType.Hard));
        if (!hasShownWelcomeMessage) StartRoutine(Welcome());
    }

    /// <summary>
    /// Letting go of the former profile before taking the next also covers the same profile being
    /// loaded twice: its handlers are removed and added once, not doubled. Null only lets go.
    /// </summary>
    void Follow(BrakkaPlayerProfile? next)
    {
        if (profile is not null)
        {
            profile.OnPlayerNameChanged -= UpdatePlayerDetails;
            profile.OnLevelChanged -= UpdatePlayerDetails;
            profile.Economy.OnCurrencyAmountChanged -= OnCurrencyAmountChanged;
        }
        profile = next;
        if (profile is null) return;
        profile.OnPlayerNameChanged += UpdatePlayerDetails;
        profile.OnLevelChanged += UpdatePlayerDetails;
        profile.Economy.OnCurrencyAmountChanged += OnCurrencyAmountChanged;
    }

    void OnCurrencyAmountChanged(CurrencyType type, int amount)
    {
        var balance = type == CurrencyType.Hard ? HardBalance : SoftBalance;
        // The event brings the new total, but the counter takes a difference. It is measured from
        // the target and not from the number on display, so a count still under way ends right:
        // with a target of 100 and a new total of 150, 50 is added.
        balance.AddValue(amount - balance.TargetValue);
        (type == CurrencyType.Hard ? OnHardCurrencyUpdated : OnSoftCurrencyUpdated).Raise();
    }

    void UpdatePlayerDetails(PlayerProfile changed)
    {
        NameText.Text = TextTools.NameToRichText(changed.PlayerName);
        RankBadgeDisplay.Rank = profile!.Rank;
    }

    /// <summary>
    /// The flag is checked again after the delay, because two profile loads in quick succession
    /// start two routines, and only the first to get here may greet. A tutorial ends the routine
    /// without setting the flag, so a later profile load can try again.
    /// </summary>
    IEnumerator<Wait> Welcome()
    {
        yield return Wait.Seconds(WelcomeDelay);
        if (hasShownWelcomeMessage || TutorialManager.IsTutorialInProgress) yield break; // A guide says it himself.
        hasShownWelcomeMessage = true;
        WelcomeMessageSlidePanel.Show = TopMenu is MainMenu; // Who is further on already has found his way.
        yield return Wait.Seconds(WelcomeTime);
        WelcomeMessageSlidePanel.Show = false;
    }
}
