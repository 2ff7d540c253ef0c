using Brakka.Garage;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>
/// The way through the tree of modifications: a row with what is in a group, and the path to it. Groups whose modifications
/// lie in the drawer are opened from the row of the group above.
/// </summary>
[FindsParts]
public class ModificationCarousel : Component, ITurnPage
{
    /// <summary>Seconds after which a new row comes, and in which its boxes follow each other.</summary>
    const float RowDelay = 0.15f, RowDuration = 0.3f;

    public CarouselBox? BackBoxTemplate, RemoveBoxTemplate;
    public ModificationBox ModificationBoxTemplate = null!;
    public ModificationGroupBox ModificationGroupBoxTemplate = null!;

    /// <summary>For groups whose modifications are bought one after the other.</summary>
    public ModificationGroupBox? ExpandedModificationGroupBoxTemplate;

    public Breadcrumb BreadcrumbTemplate = null!;

    /// <summary>Laid over the chosen box.</summary>
    public SceneObject SelectionImageTemplate = null!;

    /// <summary>Holds the path.</summary>
    public SceneObject BreadcrumbsRoot = null!;

    /// <summary>Holds the rows, and is as wide as the one that is seen.</summary>
    public Rect Content = null!;

    public float BoxSpacing = 150;
    public SlidePanelCurvePreset? SlidePanelCurvePreset;

    readonly List<CarouselBox> boxes = new(10);
    readonly List<Rect> alignmentCache = new(10);
    readonly List<ModificationGroup> modGroupStack = [];
    readonly Dictionary<Modification, ModificationBox> boxesByModification = [];
    readonly Dictionary<ModificationGroup, ModificationGroupBox> boxesByModificationGroup = [];
    readonly Stack<Breadcrumb> breadcrumbs = [];
    CustomizationMenu menu = null!;
    ModificationGroup? leftGroup;

    /// <summary>The group whose row is seen, and its place in the path.</summary>
    ModificationGroup? shownGroup;
    int displayDepth = -1;

    /// <summary>The new group, and the one before: either may be none.</summary>
    public event Action<ModificationGroup?, ModificationGroup?>? OnModificationGroupChanged;

    /// <summary>The player went back from the first group.</summary>
    public event Action? OnCloseClicked;

    /// <summary>The last one of the path.</summary>
    public ModificationGroup? ModGroup
    {
        get => modGroupStack.Count > 0 ? modGroupStack[^1] : null;
        set
        {
            ResetModificationStack();
            if (value.Exists()) PushModificationGroup(value);
        }
    }

    public Modification? SelectedModification => menu.SelectedModification;

    /// <summary>The path, from its end.</summary>
    public IReadOnlyCollection<Breadcrumb> Breadcrumbs => breadcrumbs;
    public SceneObject? SelectionImage { get; private set; }
    public Rect? BoxesRoot { get; private set; }
    public CarouselBox? BackBox { get; private set; }
    public CarouselBox? RemoveBox { get; private set; }

    bool IsInDrawer => ModGroup.OrNull() is { NavigationMode: NavigationMode.Drawer };

    protected override void OnCreate()
    {
        menu = Object.GetInParents<CustomizationMenu>()!;
        menu.OnModificationAdded += OnModificationAdded;
        menu.OnModificationSelected += modification => { if (ModGroup.Exists() && !IsInDrawer) SelectBox(modification); };
        menu.OnModificationDeselected += _ => { if (ModGroup.Exists() && !IsInDrawer) SelectBox(RemoveBox); };
    }

    public ModificationBox? GetBox(Modification modification) => boxesByModification.GetValueOrDefault(modification).OrNull();
    public ModificationGroupBox? GetBox(ModificationGroup group) => boxesByModificationGroup.GetValueOrDefault(group).OrNull();

    // The path

    /// <summary>Goes to a group wherever it is, by the shortest way. One whose parts lie in the drawer comes with the row that it belongs to.</summary>
    public void Open(ModificationGroup group)
    {
        var path = new List<ModificationGroup>();
        for (var at = group; at.Exists(); at = at.ParentGroup) path.Insert(0, at);
        int shared = modGroupStack.Zip(path).TakeWhile(pair => pair.First == pair.Second).Count();
        while (modGroupStack.Count > shared) PopModificationGroup(updateUi: false);
        foreach (var next in path.Skip(shared)) Push(next, updateUi: false, downward: false);
        SetDisplayDepth(modGroupStack.FindLastIndex(shown => !IsDrawer(shown)));
        if (IsDrawer(group)) SelectBox(group);
        else OpenContent(group);
    }

    static bool IsDrawer(ModificationGroup group) => group.OrNull() is { NavigationMode: NavigationMode.Drawer, ModificationGroups.Count: 0 };

    public void PushModificationGroup(ModificationGroup group) => Push(group, updateUi: true, downward: true);

    void Push(ModificationGroup group, bool updateUi, bool downward)
    {
        var previous = ModGroup;
        modGroupStack.Add(group);
        AddBreadcrumb(group);
        OnModificationGroupChangedInternal(group, previous, updateUi, downward);
    }

    public void PopModificationGroup(bool updateUi)
    {
        if (modGroupStack.Count == 0) return;
        var previous = leftGroup = ModGroup;
        modGroupStack.RemoveAt(modGroupStack.Count - 1);
        breadcrumbs.Pop().Object.Destroy();
        if (breadcrumbs.TryPeek(out var last)) last.IsLast = true;
        OnModificationGroupChangedInternal(ModGroup, previous, updateUi, downward: false);
    }

    public void ResetModificationStack()
    {
        DestroyBoxes(immediately: true);
        while (modGroupStack.Count > 0) PopModificationGroup(updateUi: false);
        (displayDepth, shownGroup) = (-1, null);
    }

    void AddBreadcrumb(ModificationGroup group)
    {
        if (breadcrumbs.TryPeek(out var former)) former.IsLast = false;
        var breadcrumb = SceneObject.Instantiate(BreadcrumbTemplate, BreadcrumbsRoot.Transform);
        breadcrumb.SetModificationGroup(group);
        breadcrumb.IsLast = true;
        breadcrumb.OnClicked += OnBreadcrumbClicked;
        breadcrumbs.Push(breadcrumb);
    }

    void OnModificationGroupChangedInternal(ModificationGroup? group, ModificationGroup? previous, bool updateUi, bool downward)
    {
        if (group.Exists() && updateUi)
        {
            if (IsDrawer(group)) SelectBox(group);
            else SetDisplayDepth(modGroupStack.IndexOf(group));
        }
        OnModificationGroupChanged.InvokeEach(group, previous);
        if (downward && group.Exists()) OpenContent(group);
    }

    /// <summary>A row begins with its first drawer open, or with its first modification chosen.</summary>
    void OpenContent(ModificationGroup row)
    {
        if (row.NavigationMode != NavigationMode.Carousel) return;
        if (row.ModificationGroups.Find(below => !below.IsHidden && below.NavigationMode == NavigationMode.Drawer).OrNull() is { } first) PushModificationGroup(first);
        if (row.Modifications.Count > 0) menu.SelectModification(row.Modifications[0]);
    }

    /// <summary>Until the group whose row is seen is the last one.</summary>
    public void NavigateToDisplayDepth()
    {
        for (int above = modGroupStack.Count - displayDepth - 1; above > 0; above--) PopModificationGroup(updateUi: true);
    }

    /// <summary>Leaves the row, and with it the drawer that was opened from it. From the first row it leads out.</summary>
    public void NavigateBack()
    {
        if (displayDepth <= 0)
        {
            OnCloseClicked.InvokeEach();
            return;
        }
        NavigateToDisplayDepth();
        PopModificationGroup(updateUi: true);
    }

    void OnModificationGroupBoxClicked(ModificationGroupBox box)
    {
        if (box.ModificationGroup.OrNull() is not { } group) return;
        if (group != ModGroup)
        {
            NavigateToDisplayDepth();
            PushModificationGroup(group);
        }
        menu.FocusContent();
    }

    void OnBreadcrumbClicked(Breadcrumb breadcrumb)
    {
        int place = modGroupStack.LastIndexOf(breadcrumb.ModGroup!);
        for (int above = modGroupStack.Count - place - 1; above > 0; above--) PopModificationGroup(updateUi: above == 1);
    }

    /// <summary>To the next drawer, through all rows and round from the last to the first.</summary>
    bool ITurnPage.OnTurnPage(int by)
    {
        if (modGroupStack.Count == 0) return false;
        var drawers = DrawersBelow(modGroupStack[0]).ToList();
        if (drawers.Count == 0) return false;
        int open = drawers.IndexOf(ModGroup!);
        Open(drawers[open < 0 ? 0 : (open + by + drawers.Count) % drawers.Count]);
        menu.FocusContent();
        return true;
    }

    static IEnumerable<ModificationGroup> DrawersBelow(ModificationGroup group) =>
        group.ModificationGroups.Where(below => !below.IsHidden).SelectMany(below => IsDrawer(below) ? [below] : DrawersBelow(below));

    // The row

    /// <summary>Shows what is in that group of the path.</summary>
    public void SetDisplayDepth(int depth)
    {
        if (depth < 0 || depth >= modGroupStack.Count || depth == displayDepth && modGroupStack[depth] == shownGroup) return;
        displayDepth = depth;
        var group = shownGroup = modGroupStack[depth];
        DestroyBoxes(immediately: false);
        BoxesRoot = SceneObject.Create("Boxes", Content.Transform).Add<Rect>();
        BoxesRoot.FullStretch();
        BoxesRoot.Pivot = new(0.5f, 0);
        foreach (var below in group.ModificationGroups)
            if (!below.IsHidden) CreateModificationGroupBox(below);
        if (menu.CarTemplate.Exists())
            foreach (var modification in GarageManager.GetCompatibleModifications(menu.CarTemplate, group.Modifications)) CreateModificationBox(modification);
        UpdateBoxLocks();
        CreateDefaultBoxes();
        AlignBoxes();
        SlideIn(BoxesRoot);
    }

    void SlideIn(Rect root)
    {
        var panel = root.Object.Add<SegmentedSlidePanel>();
        (panel.StartState, panel.Duration, panel.CurvePreset) = (SlidePanel.SlideStartState.Hidden, RowDuration, SlidePanelCurvePreset);
        panel.EnsureInitialized();
        panel.StartRoutine(DelayShowBoxes(root, panel));
    }

    IEnumerator<Wait> DelayShowBoxes(Rect root, SlidePanel panel)
    {
        yield return Wait.UnscaledSeconds(RowDelay);
        if (root == BoxesRoot) panel.Show = true;
    }

    T CreateBox<T>(T template) where T : CarouselBox => SceneObject.Instantiate(template, BoxesRoot!.Transform);

    void CreateModificationGroupBox(ModificationGroup group)
    {
        bool isExpanded = group.Category.OrNull() is { BuyOrder: BuyOrder.Incremental } && ExpandedModificationGroupBoxTemplate.Exists();
        var box = CreateBox(isExpanded ? ExpandedModificationGroupBoxTemplate! : ModificationGroupBoxTemplate);
        box.SetModificationGroup(group);
        box.OnClicked += OnModificationGroupBoxClicked;
        boxes.Add(box);
        boxesByModificationGroup[group] = box;
    }

    void CreateModificationBox(Modification modification)
    {
        var box = CreateBox(ModificationBoxTemplate);
        box.SetModification(modification);
        box.OnClicked += OnModificationBoxClicked;
        boxes.Add(box);
        boxesByModification[modification] = box;
    }

    void OnModificationBoxClicked(ModificationBox box)
    {
        if (FocusKeys.AreInUse && Equals(box.Modification, SelectedModification)) menu.FocusAction();
        else menu.SelectModification(box.Modification);
    }

    /// <summary>The first stage can always be bought; each other one needs the one before.</summary>
    void UpdateBoxLocks()
    {
        if (shownGroup.OrNull() is not { } group || menu.CarSlot is not { } slot) return;
        for (int i = 0; i < group.Modifications.Count; i++) GetBox(group.Modifications[i]).OrNull()?.SetLocked(slot.IsModificationLocked(group.Modifications[i]), i);
    }

    void CreateDefaultBoxes()
    {
        if (shownGroup.OrNull()?.Category.OrNull() is { RequiresModification: false, ActivationMode: ActivationMode.Single } && RemoveBoxTemplate.Exists())
        {
            RemoveBox = CreateBox(RemoveBoxTemplate);
            RemoveBox.OnBoxClicked += _ => menu.SelectModification(null);
            RemoveBox.Transform.SiblingIndex = 0;
        }
        if (!BackBoxTemplate.Exists()) return;
        BackBox = CreateBox(BackBoxTemplate);
        BackBox.OnBoxClicked += _ => NavigateBack();
        BackBox.Transform.SiblingIndex = 0;
    }

    void AlignBoxes()
    {
        alignmentCache.Clear();
        if (BackBox.Exists()) alignmentCache.Add(BackBox.RectTransform);
        if (RemoveBox.Exists()) alignmentCache.Add(RemoveBox.RectTransform);
        foreach (var box in boxes) alignmentCache.Add(box.RectTransform);
        if (alignmentCache.Count == 0) return;
        float length = BoxSpacing * (alignmentCache.Count - 1);
        for (int i = 0; i < alignmentCache.Count; i++)
            alignmentCache[i].AnchoredPosition = alignmentCache[i].AnchoredPosition with { X = BoxSpacing * i - length / 2 };
        Content.Width = length + (alignmentCache[0].Width + alignmentCache[^1].Width) / 2;
    }

    /// <summary>A row that slides out isn't used any more, neither by pointer nor by key.</summary>
    void DestroyBoxes(bool immediately)
    {
        if (BoxesRoot.OrNull() is not { } former) return;
        foreach (var box in former.Transform.Children.Select(child => child.Object.Get<CarouselBox>())) if (box.Exists()) box.Button.FocusRank = FocusRank.Never;
        (BoxesRoot, BackBox, RemoveBox) = (null, null, null);
        boxes.Clear();
        if (!immediately && former.Object.Get<SlidePanel>().OrNull() is { Show: true } panel)
        {
            panel.OnHideFinished += former.Object.Destroy;
            panel.Show = false;
        }
        else former.Object.Destroy();
    }

    // The chosen box

    public void SelectBox(Modification modification)
    {
        if (GetBox(modification).OrNull() is { } box) SelectBox(box);
    }

    public void SelectBox(ModificationGroup group)
    {
        if (GetBox(group).OrNull() is { } box) SelectBox(box);
    }

    public void SelectBox(CarouselBox? box)
    {
        SelectionImage.OrNull()?.Destroy();
        SelectionImage = null;
        if (!box.Exists()) return;
        SelectionImage = SceneObject.Instantiate(SelectionImageTemplate, box.Transform);
        box.OnSelected();
    }

    void OnModificationAdded(Modification modification)
    {
        if (GetBox(modification).OrNull() is not { } box) return;
        box.UpdateUi();
        UpdateBoxLocks();
    }

    /// <summary>To the box of the open drawer, of what is chosen in the row, or of the group that the player comes from.</summary>
    public void Focus()
    {
        CarouselBox?[] wanted = [BoxOf(ModGroup), SelectedModification.Exists() ? GetBox(SelectedModification) : null, BoxOf(leftGroup), boxes.FirstOrDefault()];
        var chosen = Array.Find(wanted, box => box.Exists() && boxes.Contains(box));
        if (chosen.Exists()) menu.Focus(chosen.Button);
    }

    CarouselBox? BoxOf(ModificationGroup? group) => group.Exists() ? GetBox(group) : null;
}
