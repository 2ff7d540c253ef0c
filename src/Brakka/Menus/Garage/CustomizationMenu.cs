/*
 * Previews parts on the car on the stage and decides which boxes and buttons go with the chosen
 * one. When the carousel opens a group, OnModificationGroupChangedInternal restores the car,
 * changes the category and picks a part; SelectModification then puts that part on as a preview,
 * updates the panels and tells the listeners. These steps share category, SelectedModification and
 * the slot of the stage's CarDisplay, so their order matters: the car has to be restored while the
 * old category is still set. Requests for a group or for focus are kept in fields and carried out
 * by Tick.
 */
using System.Globalization;
using Brakka.Garage;
using Brakka.World;
using Halcyra.Commerce;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>
/// Where the car on the stage is fitted out: what the player chooses is tried on at once, and can be bought, fitted and taken
/// off. Its parts follow its events.
/// </summary>
public partial class CustomizationMenu : BrakkaMenu
{
    public CustomizationCameraController CameraControllerTemplate = null!;
    public ModificationCarousel ModificationCarousel = null!;
    public ModificationDrawer ModificationDrawer = null!;
    public ModificationUpgradeDisplay ModificationUpgradeDisplay = null!;
    public ModificationPriceBox MultiPriceBox = null!;
    public CarStatsDisplay CarStatsDisplay = null!;

    /// <summary>One line about the group.</summary>
    public Label ModificationGroupMessageText = null!;

    /// <summary>Fits what is chosen, or takes off what is on the car when nothing is.</summary>
    public HcButton FitButton = null!;
    public SlidePanel FitBoxSlidePanel = null!, FittedBoxSlidePanel = null!;
    public string FitText = "Fit", TakeOffText = "Take off";

    public Label PurchasedText = null!;

    public SlidePanel StageRequirementSlidePanel = null!, RequiredLevelBoxSlidePanel = null!;
    public Label StageRequirementText = null!, RequiredLevelText = null!;
    public string StageRequirementFormat = "Requires stage {0}", LevelRequirementFormat = "For dollars from level {0}";

    public GarageFreshnessBox? FreshnessBoxTemplate;

    /// <summary>Longer than anything takes to slide in.</summary>
    const float SlideTime = 1;

    /// <summary>
    /// Null before a group is open, for a group without a category, and once the menu was
    /// unstacked. Nothing is previewed while it is null.
    /// </summary>
    ModificationCategory? category;
    /// <summary>
    /// Waits for the next Tick. A second request before that replaces the first, and null withdraws
    /// it.
    /// </summary>
    ModificationGroup? pendingModificationGroup;
    /// <summary>
    /// The control that MoveFocus still has to reach, asked for at focusTime; null when nothing is
    /// waiting.
    /// </summary>
    Selectable? nextFocus;
    double focusTime;

    /// <summary>The open one.</summary>
    public static CustomizationMenu? Instance { get; private set; }

    public event Action<Modification>? OnModificationSelected, OnModificationDeselected;
    public event Action<Modification>? OnModificationPurchased, OnModificationActivated;

    /// <summary>It was delivered to the car, or taken away from it.</summary>
    public event Action<Modification>? OnModificationAdded, OnModificationRemoved;

    public event Action<ModificationGroup?>? OnModificationGroupChanged;

    public CustomizationCameraController CameraController { get; private set; } = null!;
    public CarDisplay? CarDisplay { get; private set; }
    public BrakkaCar? CarTemplate => CarDisplay.OrNull()?.CarTemplate;
    public BrakkaCar? CarInstance => CarDisplay.OrNull()?.Car;
    /// <summary>
    /// Read anew from the display each time, so it changes with the car on the stage and can be
    /// null. Take it into a local when several steps must work on the same slot.
    /// </summary>
    public CarSlot? CarSlot => CarDisplay.OrNull()?.CarSlot;

    /// <summary>The car's own copy, if it has one.</summary>
    public Modification? SelectedModification { get; private set; }

    /// <summary>That of the open group.</summary>
    public ModificationCategory? Category => category;
    public ModificationGroup? ModGroup => ModificationCarousel.ModGroup;

    /// <summary>Its files are made to be looked at with a car of the player's.</summary>
    public override void ShowSample()
    {
        if (GarageModule.Instance is not { } garage || CarDisplay.OrNull() is not { } display) return;
        // A garage without cars gets the first one of the CarManager added to it, so there must be
        // at least one car to take.
        display.SetCarSlot(garage.CarSlots.CarSlots.FirstOrDefault() ?? garage.AddCarSlot(CarManager.Instance.GetCars()[0]));
        ShowModificationGroup(GarageManager.Instance.GetModificationGroup("LOOKS")!);
    }

    /// <summary>In the next frame.</summary>
    public void ShowModificationGroup(ModificationGroup? group) => pendingModificationGroup = group;

    /// <summary>The auto-saver gathers many changes to one save. The host of a match must know at once: the next round may begin meanwhile.</summary>
    public static void SetSavePending(bool resetUploadTimer)
    {
        GameState.Instance.OrNull()?.SendPlayerProfiles();
        // Reset before the save is triggered, so that the save already meets a fresh limiter.
        if (resetUploadTimer) PlayFabManager.ResetUploadLimiter();
        ProfileAutoSaver.Instance.TriggerSave();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        (SupportsBackButton, UseBackToClose) = (true, false);
        // Has to come before the lines below, because CarSlot and CarInstance are read through
        // this display.
        CarDisplay = CarStage.Instance.OrNull()?.CarDisplay;
        if (CarSlot is null) CarStage.Instance.OrNull()?.SpawnPlayerCar();
        CameraController = SceneObject.Instantiate(CameraControllerTemplate);
        CameraController.Follow(this);
        CameraController.OnUserControlChanged += OnUserControlChanged;
        if (CarDisplay.Exists()) CarDisplay.OnCarSlotChanged += SwapCarSlotEvents;
        FitButton.OnClick.Add(_ => ActivateModification());
        ModificationCarousel.OnCloseClicked += Close;
        ModificationCarousel.OnModificationGroupChanged += OnModificationGroupChangedInternal;
        ModificationGroupMessageText.Object.IsActive = PurchasedText.Object.IsActive = false;
        // Subscribed by hand for the first time: a car spawned above was put on the stage before
        // the handler for slot changes was attached.
        SwapCarSlotEvents(CarSlot, null);
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (FreshnessBoxTemplate.Exists() && View.Exists()) GarageFreshnessBox.Show(FreshnessBoxTemplate, this);
        CarStatsDisplay.CarSlot = CarSlot;
    }

    protected override void Tick()
    {
        base.Tick();
        MoveFocus();
        if (pendingModificationGroup.OrNull() is not { } group) return;
        // Cleared before Open, so that a group asked for by a listener while this one opens is
        // kept for the next frame.
        pendingModificationGroup = null;
        ModificationCarousel.Open(group);
        FocusContent();
    }

    protected override void OnGainedFocus()
    {
        base.OnGainedFocus();
        CameraController.TakeControl();
    }

    protected override void OnRemoved()
    {
        // Another menu may have taken the place meanwhile, so it is cleared just when it still
        // points here.
        if (Instance == this) Instance = null;
        if (HalcyraCore.IsShuttingDown) return;
        CameraController.OrNull()?.Object.Destroy();
        // This menu owns neither the display nor the slot. Handlers left on them would go on
        // calling it after it was removed.
        if (CarDisplay.Exists()) CarDisplay.OnCarSlotChanged -= SwapCarSlotEvents;
        SwapCarSlotEvents(null, CarSlot);
    }

    protected override void OnUnstackedInternal()
    {
        base.OnUnstackedInternal();
        // Must run before category is cleared: RestoreCar needs it to put the anchor back and to
        // find the fitted part.
        RestoreCar();
        category = null;
    }

    /// <summary>By keys one step at a time: from the price to the part, from there to its group, and only then a group up.</summary>
    protected override void OnBackPressed()
    {
        base.OnBackPressed();
        // StepBack says true when it has moved the focus itself. Otherwise, or when no keys are in
        // use, the press goes to the carousel.
        if (FocusKeys.AreInUse && StepBack()) return;
        ModificationCarousel.NavigateBack();
        FocusContent();
    }

    /// <summary>
    /// Moves the four handlers from one slot to the other; null on either side stands for no slot.
    /// Because it unsubscribes first, passing the same slot twice still leaves one subscription. A
    /// handler added to one half must be added to the other.
    /// </summary>
    protected virtual void SwapCarSlotEvents(CarSlot? newCarSlot, CarSlot? previousCarSlot)
    {
        if (previousCarSlot is not null)
        {
            previousCarSlot.OnModificationAdded -= OnAdded;
            previousCarSlot.OnModificationRemoved -= OnRemovedFromCar;
            previousCarSlot.OnModificationActivated -= OnActivatedOnCar;
            previousCarSlot.OnPresetChanged -= OnModificationPresetChanged;
        }
        if (newCarSlot is null) return;
        newCarSlot.OnModificationAdded += OnAdded;
        newCarSlot.OnModificationRemoved += OnRemovedFromCar;
        newCarSlot.OnModificationActivated += OnActivatedOnCar;
        newCarSlot.OnPresetChanged += OnModificationPresetChanged;
    }

    // Choosing

    public void DeselectModification() => SelectModification(null);

    /// <summary>Tries it on. None shows the car without.</summary>
    public void SelectModification(Modification? modification)
    {
        // A template of something that the car has is exchanged for the car's copy, so that the
        // choice, its stats and the later checks refer to the same object.
        if (modification.OrNull() is { InstanceType: ModificationInstanceType.Template } template && CarSlot?.GetModification(template.Id).OrNull() is { } owned) modification = owned;
        var previous = SelectedModification;
        SelectedModification = modification;
        if (category.Exists() && CarInstance.Exists())
        {
            // A new choice is applied straight over the one before, without clearing that first.
            // Clearing is left for the case that nothing is chosen any more.
            if (modification.Exists()) category.ApplyDemoModification(CarInstance, CarSlot, modification, DemoMode.Preview);
            else if (previous.Exists()) category.ClearDemoModification(CarInstance, previous, animate: true);
        }
        TellSelected(previous);
    }

    /// <summary>
    /// The panels are updated first, so that listeners find them in their new state, and the old
    /// part is reported before the new one. Choosing the same part again raises both events.
    /// </summary>
    void TellSelected(Modification? previous)
    {
        UpdateModificationDetails();
        if (previous.Exists()) OnModificationDeselected.InvokeEach(previous);
        if (SelectedModification.Exists()) OnModificationSelected.InvokeEach(SelectedModification);
    }

    /// <summary>What the player can do about the chosen one, and what it would change.</summary>
    protected virtual void UpdateModificationDetails()
    {
        var (chosen, slot) = (SelectedModification, CarSlot);
        // With a chosen part and a slot, exactly one of isOwned and isMissing is true; if either
        // is absent, both are false. The later uses of chosen! and slot! rest on that, since they
        // come after one of the two in each condition.
        bool isOwned = chosen.Exists() && slot?.HasModification(chosen) == true;
        bool isMissing = chosen.Exists() && slot is not null && !isOwned;
        StageRequirementSlidePanel.Show = isMissing && slot!.IsModificationLockedByStage(chosen!);
        // The index counts from zero, so it is the number of the stage before: the third part has
        // index 2 and reads "Requires stage 2".
        if (StageRequirementSlidePanel.Show) StageRequirementText.Text = string.Format(CultureInfo.InvariantCulture, StageRequirementFormat, ModGroup!.Modifications.IndexOf(chosen!));
        RequiredLevelBoxSlidePanel.Show = isMissing && slot!.IsModificationLockedByLevel(chosen!);
        if (RequiredLevelBoxSlidePanel.Show) RequiredLevelText.Text = string.Format(CultureInfo.InvariantCulture, LevelRequirementFormat, chosen!.LevelRequirement);

        bool isFitted = isOwned && slot!.IsModificationActive(chosen!), canBeFitted = isOwned && chosen!.Category!.ActivationMode == ActivationMode.Single;
        // Taking off is offered when nothing is chosen, the category may stay empty and one of its
        // parts is active on the car.
        bool canTakeOff = !chosen.Exists() && category.OrNull() is { RequiresModification: false } && slot?.GetActiveModification(category!).Exists() == true;
        FitButton.Text!.Text = canTakeOff ? TakeOffText : FitText;
        // Either there is something to take off, or the chosen part is owned, belongs to a Single
        // category and isn't active. Once it is active this box goes, and the fitted box comes if
        // the group has that display option.
        FitBoxSlidePanel.Show = canTakeOff || canBeFitted && !isFitted;
        FittedBoxSlidePanel.Show = canBeFitted && isFitted && ModGroup.OrNull()?.HasDisplayOption(DisplayOptions.Fitted) == true;
        CarStatsDisplay.SetStatDeviations(GetStatDeviations());
    }

    /// <summary>
    /// What the chosen part would change. Empty without a part or a slot, and for a part that is
    /// active already, since its stats count by now.
    /// </summary>
    StatLevels GetStatDeviations()
    {
        if (SelectedModification.OrNull() is not { } chosen || CarSlot is not { } slot || slot.IsModificationActive(chosen)) return StatLevels.Empty;
        // In a Single category the new part takes the place of the active one, so the old stats
        // are subtracted: 5 in place of 3 counts as 2. In other categories nothing is replaced and
        // the part counts in full.
        var replaced = category.OrNull() is { ActivationMode: ActivationMode.Single } ? slot.GetActiveModification(category!) : null;
        return chosen.Stats - (replaced.OrNull()?.Stats ?? StatLevels.Empty);
    }

    /// <summary>What is on the car, or the next one to buy.</summary>
    void AutoSelectModification()
    {
        // An incremental group gets the first stage that the car lacks, in the order of the group:
        // with stage 1 of three owned that is stage 2, with all owned the last. Other groups get
        // their last active part, and if none is active, FindLast yields null and the car is shown
        // without. A missing or empty group, or no slot, also ends with nothing chosen.
        if (ModGroup.OrNull() is not { Modifications: { Count: > 0 } modifications } || CarSlot is not { } slot) DeselectModification();
        else if (category.OrNull() is { BuyOrder: BuyOrder.Incremental }) SelectModification(modifications.Find(stage => !slot.HasModification(stage)).OrNull() ?? modifications[^1]);
        else SelectModification(modifications.FindLast(slot.IsModificationActive));
    }

    // Groups

    /// <summary>What was only tried on goes. What is fitted stays where it is, or comes back.</summary>
    void RestoreCar()
    {
        if (CarInstance.OrNull() is not { } car || CarSlot is not { } slot) return;
        if (category.Exists())
        {
            category.InsertAnchor(car, isPreviewing: false);
            // A preview in a Single category may have taken the place of the fitted part, so that
            // one is put back before the whole car is set up from its slot.
            if (category.ActivationMode == ActivationMode.Single && slot.GetActiveModification(category).OrNull() is { } fitted)
                category.ApplyDemoModification(car, slot, fitted, DemoMode.Restore);
        }
        // Runs without a category too, so the car ends up as its slot has it whichever group was
        // open.
        slot.ApplyModifications(car);
    }

    protected virtual void OnModificationGroupChangedInternal(ModificationGroup? newGroup, ModificationGroup? previousGroup)
    {
        // Has to come first, while category still belongs to the group being left.
        RestoreCar();
        var previous = SelectedModification;
        // Set directly and not through SelectModification: the car is restored already, and the
        // new category must not be asked to clear a preview of the old one. TellSelected reports
        // the change further down.
        SelectedModification = null;
        var previousCategory = category;
        category = newGroup.OrNull()?.Category.OrNull();
        if (category != previousCategory) OnModificationCategoryChanged(category, previousCategory);
        if (category.Exists() && CarInstance.Exists()) category.EjectAnchor(CarInstance, skipAnimation: false);
        ShowMessage(newGroup.OrNull()?.Message ?? "");
        GarageFreshnessBox.Fade(newGroup.OrNull()?.HasDisplayOption(DisplayOptions.Freshness) == true);
        TellSelected(previous);
        OnModificationGroupChanged.InvokeEach(newGroup);
        // Comes after the listeners were told of the group, so that they have switched to it
        // before one of its parts is selected. When the group was closed nothing is chosen.
        if (newGroup.Exists()) AutoSelectModification();
    }

    /// <summary>
    /// Does nothing here. A derived menu can react while the new category is set but its anchor
    /// hasn't been ejected yet.
    /// </summary>
    protected virtual void OnModificationCategoryChanged(ModificationCategory? newCategory, ModificationCategory? previousCategory) { }

    void ShowMessage(string message)
    {
        if (message == "") ModificationGroupMessageText.Object.IsActive = false;
        else
        {
            ModificationGroupMessageText.Text = message;
            Popping.Show(ModificationGroupMessageText.Object, stayTime: 5, fadeTime: 0.25f, startScale: 0.5f);
        }
    }

    /// <summary>The places of parts go back while the player walks around the car.</summary>
    void OnUserControlChanged(bool isUserControlled)
    {
        if (!category.Exists() || !CarInstance.Exists()) return;
        // Called with isPreviewing true, unlike in RestoreCar, because the part that is tried on
        // stays on the car during the walk.
        if (isUserControlled) category.InsertAnchor(CarInstance, isPreviewing: true);
        else category.EjectAnchor(CarInstance, skipAnimation: false);
    }

    // Keys and gamepads

    /// <summary>As soon as it has arrived: drawers and prices slide in.</summary>
    public void Focus(Selectable control)
    {
        (nextFocus, focusTime) = (control, Clock.UnscaledTime);
        // Tried at once; if the control can't take the focus yet, Tick tries again each frame.
        MoveFocus();
    }

    void MoveFocus()
    {
        // Ends when the control takes the focus or when more than SlideTime has gone by, so that a
        // late one doesn't pull the focus away from where the player has gone since. Asked for at
        // 10.0 and still refusing at 11.1, it is dropped.
        if (nextFocus.OrNull() is { } next && (Get<FocusArea>()!.TryFocus(next) || Clock.UnscaledTime - focusTime > SlideTime)) nextFocus = null;
    }

    /// <summary>Where the player chooses: in the drawer, or in the row.</summary>
    public void FocusContent()
    {
        if (ModificationDrawer.SlidePanel.Show) ModificationDrawer.Focus();
        else ModificationCarousel.Focus();
    }

    /// <summary>To what can be done with the chosen one.</summary>
    public void FocusAction()
    {
        // The first one on show wins: fitting, then the upgrade, then the first price. With none
        // of them the focus stays where it is.
        if (FitBoxSlidePanel.Show) Focus(FitButton);
        else if (ModificationUpgradeDisplay.SlidePanel.Show) Focus(ModificationUpgradeDisplay.BuyButton);
        else if (MultiPriceBox.FirstPrice.OrNull() is { } price) Focus(price);
    }

    /// <summary>
    /// False means that no step was taken, because nothing has the focus or it is neither at an
    /// action nor in the drawer. OnBackPressed then goes up a group.
    /// </summary>
    bool StepBack()
    {
        if (EventSystem.Current.OrNull()?.Selected.OrNull() is not { } focused) return false;
        bool isAtAction = ((Component[])[MultiPriceBox, FitBoxSlidePanel, ModificationUpgradeDisplay]).Any(action => focused.Transform.IsBelow(action.Transform));
        // Withdraws a price that waits for confirmation. Where the focus was is worked out before
        // this, since the change may affect what lies below the price box.
        MultiPriceBox.SetConfirmationPriceBox(null);
        if (isAtAction) FocusContent();
        else if (focused.Transform.IsBelow(ModificationDrawer.Transform)) ModificationCarousel.Focus();
        else return false;
        return true;
    }
}

/// <summary>Looks at each group from where its parts are seen best.</summary>
public sealed class CustomizationCameraController : CarStageCameraController
{
    /// <summary>
    /// The new group's setup is assigned before ResetOffset, so that the reset already works with
    /// it. Without a group the setup becomes null.
    /// </summary>
    internal void Follow(CustomizationMenu menu)
    {
        AutoResetOffset = true;
        menu.OnModificationGroupChanged += group =>
        {
            CameraSetup = group.OrNull()?.CameraSetup;
            ResetOffset();
        };
    }
}
