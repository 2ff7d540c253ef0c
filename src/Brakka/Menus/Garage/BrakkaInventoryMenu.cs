/*
 * Shows the player's inventory with a details view for the selected stack. All container panels
 * share one selection controller, whose events fill or empty the details view. When a stack panel
 * is removed, a flag is set, and the next Tick sorts the stacks and selects the first one again.
 * Using an item goes from the details view to the slot, and the inventory's OnItemUsed then asks
 * for a save of the profile.
 */
using Brakka.Commerce;
using Brakka.Economy;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>What the player was given and hasn't used.</summary>
public sealed class BrakkaInventoryMenu : InventoryMenu
{
    public ItemDetailsDisplay SelectedItemDisplay = null!;
    public ScrollView ScrollRect = null!;

    /// <summary>
    /// Shared by the containers, so that a selection in one is known to the others.
    /// </summary>
    readonly SelectionController<ItemStackPanel> itemSelectionController = new();

    /// <summary>A stack is gone: another one is chosen in the next frame.</summary>
    bool isReselectionPending = true;

    /// <summary>The next one that opens says that there are no more ads.</summary>
    public static bool HasPendingAdsRemovedMessage { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        ContainerDisplay.OnPanelAdded += OnContainerDisplayAdded;
        SelectedItemDisplay.OnUseClicked += slot => slot.Use();
        // An empty panel has no slot and hands null on, which is also what deselecting does.
        itemSelectionController.OnPanelSelected += panel => SelectedItemDisplay.SetItem(panel.Slot.OrNull()?.ItemSlot);
        itemSelectionController.OnPanelDeselected += _ => SelectedItemDisplay.SetItem(null);
    }

    protected override void OnStart()
    {
        base.OnStart();
        Inventory = Inventory.Instance;
        if (!HasPendingAdsRemovedMessage) return;
        // The flag is static and outlives this menu, so it is cleared here, or the message would
        // come again with the next one.
        HasPendingAdsRemovedMessage = false;
        MessageBox.Show(BrakkaMonetizationManager.Instance.RemoveAdsProductTemplate!.DialogMessage, MessageBox.MessageBoxOptions.Ok);
    }

    protected override void Tick()
    {
        base.Tick();
        if (!isReselectionPending) return;
        isReselectionPending = false;
        if (ContainerDisplay.Panels.Count > 0) ContainerDisplay.Panels[0].Item!.SortItems();
        SelectFirstItem();
        isReselectionPending = false; // Sorting moves stacks, too.
    }

    public void SelectFirstItem()
    {
        // Takes the first stack panel of the first container that has one; empty containers give
        // null and are skipped. With no stacks at all the selection and the scroll position stay
        // as they are.
        if (ContainerDisplay.Panels.Select(panel => panel.ItemDisplay.Panels.FirstOrDefault()).FirstOrDefault(panel => panel.Exists()).OrNull() is not { } first) return;
        itemSelectionController.SelectPanel(first);
        ScrollRect.VerticalPosition = 1;
    }

    void OnContainerDisplayAdded(ItemContainerPanel panel)
    {
        panel.ItemDisplay.SelectionController = itemSelectionController;
        // Just sets the flag: the selection waits for Tick, when the removal is over.
        panel.ItemDisplay.OnPanelRemoved += (_, _, _) => isReselectionPending = true;
    }

    protected override void BindInventoryEvents(Inventory bound)
    {
        base.BindInventoryEvents(bound);
        bound.OnItemUsed += OnItemUsedInternal;
    }

    /// <summary>
    /// Takes off what BindInventoryEvents put on. The two must stay in step, or an inventory that
    /// is bound again would call the handler twice.
    /// </summary>
    protected override void UnbindInventoryEvents(Inventory bound)
    {
        base.UnbindInventoryEvents(bound);
        bound.OnItemUsed -= OnItemUsedInternal;
    }

    /// <summary>What it brought and that it is gone lie in one save.</summary>
    static void OnItemUsedInternal(Item item, ItemUsageResult result)
    {
        // A use that failed asks for no save.
        if (result.WasSuccessful) PlayerProfileManager.IsSavePending = true;
    }
}

/// <summary>Marks what the player hasn't looked at.</summary>
public sealed class BrakkaItemStackPanel : ItemStackPanel
{
    public SceneObject NewLabel = null!;

    protected override void UpdateUi()
    {
        base.UpdateUi();
        // An empty stack, or an item that isn't a BrakkaItem, doesn't match the pattern and hides
        // the label.
        NewLabel.IsActive = Item?.Item is BrakkaItem { IsNew: true };
    }
}
