/*
 * Shows the open group's modifications that fit the current car as a scrolling set of cells and
 * marks the chosen one. A group change decides whether the panel is open, then refills a pool of
 * cells that grows but isn't emptied. Clicks go out to the menu, and the menu's selection events
 * come back to place the overlay, so the drawer doesn't mark a cell on the click itself.
 * Purchases, activations and notifications only redraw cells that are already filled. The menu
 * must be among the parents before creation, since everything here is read from it or hooked to
 * it.
 */
using Brakka.Garage;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The modifications of one group, in cells that are kept and used again.</summary>
[FindsParts]
public class ModificationDrawer : Component
{
    public ModificationDrawerBox BoxTemplate = null!;

    /// <summary>For nothing at all, where a car can do without.</summary>
    public ModificationDrawerBox NoneBoxTemplate = null!;

    /// <summary>Laid over the chosen cell.</summary>
    public SceneObject SelectionOverlayTemplate = null!;

    public Rect BoxesRoot = null!;
    public ScrollView ScrollRect = null!;

    /// <summary>Have the background of the group, if it has one.</summary>
    public Image? BackgroundImage;
    public Sprite? BackgroundSprite, ModificationIconBackground;

    /// <summary>
    /// Pooled cells, where index i holds the i-th modification of the open group. Cells past the
    /// current count stay here switched off.
    /// </summary>
    readonly List<ModificationDrawerBox> boxes = [];
    /// <summary>
    /// Entries outlive their group, because cells are reused without removing old keys. Read it
    /// through GetBox, which rejects stale ones.
    /// </summary>
    readonly Dictionary<Modification, ModificationDrawerBox> boxesByModification = [];
    CustomizationMenu menu = null!;
    /// <summary>
    /// Kept out of the pool, so refilling doesn't give it a modification and its Modification stays
    /// null. Clicking it therefore selects null.
    /// </summary>
    ModificationDrawerBox noneBox = null!;
    SceneObject? selectionOverlay;

    /// <summary>The next one that is chosen is scrolled to.</summary>
    bool isScrollingDirty;

    int totalActiveBoxes;

    public SlidePanel SlidePanel => Get<SlidePanel>()!;
    public Rect RectTransform => Get<Rect>()!;
    public Modification? SelectedModification => menu.SelectedModification;

    protected override void OnCreate()
    {
        menu = Object.GetInParents<CustomizationMenu>()!;
        noneBox = AddBox(NoneBoxTemplate);
        menu.OnModificationSelected += modification => { if (GetBox(modification).OrNull() is { } box) SelectBox(box); };
        // A deselection can be half of a switch to another modification. The cell for nothing is
        // marked only if no selection is left.
        menu.OnModificationDeselected += _ => { if (!SelectedModification.Exists()) SelectBox(noneBox); };
        menu.OnModificationPurchased += _ => UpdateBoxes();
        menu.OnModificationActivated += _ => UpdateBoxes();
        menu.OnModificationGroupChanged += OnModificationGroupChanged;
        menu.CameraController.OnUserControlChanged += OnCameraUserControlChanged;
        GarageManager.OnModificationNotificationAdded += OnNotificationChanged;
        GarageManager.OnModificationNotificationRemoved += OnNotificationChanged;
    }

    protected override void OnRemoved()
    {
        // These events belong to GarageManager itself rather than to an instance, so a
        // subscription left behind would keep calling a removed drawer.
        GarageManager.OnModificationNotificationAdded -= OnNotificationChanged;
        GarageManager.OnModificationNotificationRemoved -= OnNotificationChanged;
    }

    ModificationDrawerBox AddBox(ModificationDrawerBox template)
    {
        var box = SceneObject.Instantiate(template, BoxesRoot.Transform);
        box.OnClicked += OnBoxClicked;
        return box;
    }

    /// <summary>The cell that shows it now.</summary>
    public ModificationDrawerBox? GetBox(Modification modification) =>
        boxesByModification.GetValueOrDefault(modification).OrNull() is { } box && box.Object.IsActive && modification.Equals(box.Modification) ? box : null;

    /// <summary>While a group is open whose modifications lie here.</summary>
    public void UpdateSlidePanel() =>
        SlidePanel.Show = menu.ModificationCarousel.ModGroup.OrNull() is { NavigationMode: NavigationMode.Drawer, Modifications.Count: > 0 };

    public void UpdateBoxes()
    {
        // Switched-off cells are skipped, as SetModification redraws them when they are next
        // filled.
        foreach (var box in boxes)
            if (box.Object.IsActiveInTree) box.UpdateUi();
    }

    protected virtual void OnModificationGroupChanged(ModificationGroup? group)
    {
        UpdateSlidePanel();
        // The panel shows only while the carousel holds a group, which is why group is taken as
        // non-null below. With no car there is nothing to check compatibility against, so the
        // cells stay as they were.
        if (!SlidePanel.Show || menu.CarTemplate.OrNull() is not { } car) return;
        AddBoxes(GarageManager.GetCompatibleModifications(car, group!.Modifications), group);
        if (BackgroundImage.Exists()) BackgroundImage.Sprite = group.ModificationDrawerBackground.OrNull() ?? BackgroundSprite;
        isScrollingDirty = true;
    }

    /// <summary>
    /// Refills the pool in list order. With 8 cells and 5 modifications, cells 0 to 4 are filled
    /// and 5 to 7 are switched off but keep their old modification; with 10, two cells are added
    /// first.
    /// </summary>
    void AddBoxes(IReadOnlyList<Modification> modifications, ModificationGroup group)
    {
        totalActiveBoxes = modifications.Count;
        // The overlay is a child of the cell chosen before. That cell is about to show something
        // else, so the overlay would mark the wrong modification.
        DestroySelectionOverlay();
        // The first modification's category speaks for the whole list. An empty list or a missing
        // category hides the cell for nothing.
        noneBox.Object.IsActive = modifications.Count > 0 && modifications[0].Category.OrNull() is { RequiresModification: false };
        while (boxes.Count < totalActiveBoxes) boxes.Add(AddBox(BoxTemplate));
        var iconBackground = group.ModificationIconBackground.OrNull() ?? ModificationIconBackground;
        for (int i = 0; i < boxes.Count; i++)
        {
            boxes[i].Object.IsActive = i < totalActiveBoxes;
            if (i >= totalActiveBoxes) continue;
            boxes[i].SetModification(modifications[i], group);
            if (boxes[i].BackgroundImage.Exists()) boxes[i].BackgroundImage!.Sprite = iconBackground;
            boxesByModification[modifications[i]] = boxes[i];
        }
        ScrollRect.VerticalPosition = 1;
    }

    protected virtual void SelectBox(ModificationDrawerBox box)
    {
        // A cell that can't be seen gets no overlay, and its selection also uses up the pending
        // scroll.
        if (!box.Object.IsActiveInTree)
        {
            isScrollingDirty = false;
            return;
        }
        if (!selectionOverlay.Exists()) selectionOverlay = SceneObject.Instantiate(SelectionOverlayTemplate, box.Transform);
        selectionOverlay.Transform.SetParent(box.Transform);
        selectionOverlay.Get<Rect>()!.Fill();
        box.OnSelected();
        // Only the first real cell chosen after a group change is scrolled to, so later choices
        // don't move the list under the player. The cell for nothing leaves the flag set.
        if (!isScrollingDirty || box == noneBox) return;
        isScrollingDirty = false;
        ScrollRect.Reveal(box.RectTransform);
    }

    public void DestroySelectionOverlay()
    {
        selectionOverlay.OrNull()?.Destroy();
        selectionOverlay = null;
    }

    /// <summary>Who walks around his car wants to see it.</summary>
    void OnCameraUserControlChanged(bool isControlled)
    {
        if (isControlled)
        {
            SlidePanel.Show = false;
            return;
        }
        // The panel isn't simply shown again: the group may have none to show here, so the
        // condition is worked out afresh.
        UpdateSlidePanel();
        menu.FocusContent();
    }

    void OnNotificationChanged(ModificationNotification notification) => GetBox(notification.Modification).OrNull()?.UpdateUi();

    /// <summary>By keys, moving here has tried it on already: pressed, it leads to its price.</summary>
    void OnBoxClicked(ModificationDrawerBox box)
    {
        // Equals also holds when both are null, so the cell for nothing leads on in the same way
        // when nothing is selected.
        if (FocusKeys.AreInUse && Equals(box.Modification, SelectedModification)) menu.FocusAction();
        else menu.SelectModification(box.Modification);
    }

    /// <summary>To the chosen cell.</summary>
    public void Focus()
    {
        var chosen = SelectedModification.Exists() ? GetBox(SelectedModification) : null;
        // Without a cell for the selection, focus falls to the cell for nothing if it is offered,
        // else to the first pooled one. With an empty pool nothing is focused.
        if (!chosen.Exists()) chosen = noneBox.Object.IsActive ? noneBox : boxes.FirstOrDefault();
        if (chosen.Exists()) menu.Focus(chosen.Button);
    }
}
