/*
 * Shows a panel for each item and keeps panels, items and selection in step. TryAddPanel makes
 * sure of the setup, takes a panel from the pool or the template and joins it to the list; setting
 * its item then comes back as OnPanelItemChanged, which files the panel under that item. Removal
 * runs the same way backwards through RemovePanel, whether it begins with DisposePanel or with the
 * panel's own OnDisposed. Selecting is left to a SelectionController, which several lists may
 * share. Initialize comes before SetUp, and the members that need them call them themselves.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>
/// A list on the screen: a panel for each item. A list of drivers is a row that draws one, and a class of a line:
/// <c>class DriverList : ObjectDisplay&lt;Driver, DriverRow, DriverList&gt;;</c>
/// </summary>
public abstract class ObjectDisplay<TItem, TPanel, TDisplay> : Component
    where TItem : notnull
    where TPanel : ObjectDisplayPanel<TItem, TPanel, TDisplay>
    where TDisplay : ObjectDisplay<TItem, TPanel, TDisplay>
{
    /// <summary>Where the panels are put; by itself the content of the scrolled list on its object, or else the object.</summary>
    public Transform? PanelRoot;
    public TPanel? PanelTemplate;

    /// <summary>A panel whose item is taken away goes.</summary>
    public bool DisposeEmptyPanels = true;

    public ObjectDisplaySelectionSettings SelectionSettings = new();
    public ObjectDisplayPoolingSettings PoolingSettings = new();

    readonly List<TPanel> panels = [];
    /// <summary>
    /// One item may have several panels. A list in here is not left empty, because Forget drops the
    /// key with its last panel; GetPanel relies on that when it takes index 0.
    /// </summary>
    readonly Dictionary<TItem, List<TPanel>> panelsByItem = [];
    SelectionController<TPanel> selectionController = null!;
    ComponentPool<TPanel>? panelPool;
    bool hasInitialized, hasFinishedSetup, isBeingDestroyed;

    public event Action<TPanel>? OnPanelAdded;

    /// <summary>Gets the panel, the item that it showed, and whether it was selected.</summary>
    public event Action<TPanel, TItem?, bool>? OnPanelRemoved;
    public event Action<TPanel>? OnPanelSelected;
    public event Action<TPanel>? OnPanelDeselected;
    public event Action<TPanel>? OnPanelClicked;

    public Rect RectTransform => Get<Rect>()!;

    /// <summary>In the order of the screen.</summary>
    public IReadOnlyList<TPanel> Panels => panels;
    /// <summary>
    /// Panels without an item are left out, and an item with two panels comes twice.
    /// </summary>
    public IEnumerable<TItem> Items => panels.Select(panel => panel.Item).OfType<TItem>();
    public TPanel? SelectedPanel => SelectionController.SelectedPanel;

    /// <summary>The one that is just leaving.</summary>
    public TPanel? RemovingPanel { get; private set; }

    /// <summary>Lists that share one have a single selected panel between them.</summary>
    public SelectionController<TPanel> SelectionController
    {
        get
        {
            // Somebody may ask for the controller before OnCreate has run.
            Initialize();
            return selectionController;
        }
        set => SetSelectionController(value);
    }

    protected override void OnCreate() => Initialize();
    protected override void OnStart() => SetUp();

    public void Initialize()
    {
        if (hasInitialized) return;
        // Set before the work, because SetSelectionController calls Initialize again and would
        // otherwise never come to an end.
        hasInitialized = true;
        if (!PanelRoot.Exists()) PanelRoot = (Get<ScrollView>().OrNull()?.Content.OrNull()?.Transform).OrNull() ?? Transform;
        SetSelectionController(new());
        // A template that lies in the scene is itself no row, so it is hidden; its copies are
        // switched on in TryAddPanelInternal. An asset is left as it is.
        if (PanelTemplate.Exists() && !PanelTemplate.IsAsset()) PanelTemplate.Object.IsActive = false;
        InitializeInternal();
    }

    public void SetUp()
    {
        if (hasFinishedSetup) return;
        hasFinishedSetup = true;
        Initialize();
        if (PoolingSettings.EnablePooling) SetUpPool();
        SetUpInternal();
    }

    protected virtual void InitializeInternal() { }
    protected virtual void SetUpInternal() { }

    /// <summary>Lists with the same template share their panels.</summary>
    void SetUpPool()
    {
        // A pool that is already there for this template is taken as it is; the profile in the
        // settings of this list then counts for nothing.
        if (PoolingManager.Instance.TryGetPool(PanelTemplate!, out panelPool)) return;
        panelPool = new(PoolingSettings.PoolingProfile.OrNull()?.Profile ?? new(5, autoExpand: true), PanelRoot, PanelTemplate);
    }

    public TPanel? AddItem(TItem? item) => TryAddPanel(item, null, out var panel) ? panel : null;

    /// <summary>False as soon as one has no room.</summary>
    public bool AddItems(IEnumerable<TItem> items)
    {
        // Items before the one that fails stay in the list, and those after it are not tried.
        foreach (var item in items)
            if (!TryAddPanel(item, null, out _)) return false;
        return true;
    }

    /// <summary>Instead of those it shows.</summary>
    public virtual void SetItems(IEnumerable<TItem> items)
    {
        ClearItems();
        AddItems(items);
        // The first panel was already tried when it was added. This finds a later one if
        // CanSelectPanel refused the first, and leaves a selection in another list that shares the
        // controller alone.
        if (!SelectedPanel.Exists() && SelectionSettings.AutoSelectFirstPanel) SelectFirstPanel();
    }

    public virtual void ClearItems()
    {
        SetUp();
        // Backwards, because each panel that goes shortens the list.
        for (int i = panels.Count - 1; i >= 0; i--) DisposePanel(panels[i]);
    }

    /// <summary>The first panel that shows it goes.</summary>
    public bool RemoveItem(TItem item)
    {
        if (!TryGetPanel(item, out var panel)) return false;
        DisposePanel(panel);
        return true;
    }

    public bool HasItem(TItem item) => panelsByItem.ContainsKey(item);
    public TPanel? GetPanel(TItem item) => panelsByItem.GetValueOrDefault(item)?[0];
    public TPanel[]? GetPanels(TItem item) => panelsByItem.GetValueOrDefault(item)?.ToArray();
    public bool TryGetPanel(TItem item, [NotNullWhen(true)] out TPanel? panel) => (panel = GetPanel(item)).Exists();

    public bool TryAddPanel(TItem? item, Transform? root, [NotNullWhen(true)] out TPanel? panel)
    {
        SetUp();
        return TryAddPanelInternal(item, root, out panel);
    }

    protected virtual bool TryAddPanelInternal(TItem? item, Transform? root, [NotNullWhen(true)] out TPanel? panel)
    {
        // Asked now, since AddPanel makes the count at least 1.
        bool isFirst = panels.Count == 0;
        panel = GetFreePanel(item, root.OrNull() ?? PanelRoot!);
        panel.Initialize();
        var place = panel.Transform;
        (place.LocalScale, place.LocalPosition, place.LocalRotation) = (Vector3.One, default, Quaternion.Identity);
        panel.Object.IsActive = true;
        AddPanel(panel, item);
        // DragAndDropDisplay asks again after this method, because its CanSelectPanel refuses a
        // panel that has no slot yet.
        if (isFirst && SelectionSettings.AutoSelectFirstPanel) SelectPanel(panel);
        return true;
    }

    /// <summary>The last one below the root, also when it was used before.</summary>
    protected virtual TPanel GetFreePanel(TItem? item, Transform root)
    {
        if (panelPool is null) return SceneObject.Instantiate(PanelTemplate!, root);
        var panel = panelPool.GetNextComponent();
        if (panel.Transform.Parent != root) panel.Transform.SetParent(root);
        panel.Transform.SiblingIndex = int.MaxValue;
        return panel;
    }

    void AddPanel(TPanel panel, TItem? item)
    {
        // Joined before it gets its item, or nobody would hear OnItemChanged and the panel could
        // not be found by the item.
        Join(panel);
        // An empty item is not set at all, so a panel added without one stays even if
        // DisposeEmptyPanels is on.
        if (!IsEmpty(item)) panel.Item = item;
        OnPanelAddedInternal(panel);
    }

    /// <summary>Takes over a panel of another list, with the item that it shows.</summary>
    protected void AdoptPanel(TPanel panel)
    {
        Join(panel);
        // The item does not change on the way from list to list, so no event files the panel; it
        // has to be done here.
        if (!IsEmpty(panel.Item)) Register(panel.Item!, panel);
        OnPanelAddedInternal(panel);
    }

    void Join(TPanel panel)
    {
        BindPanelEvents(panel);
        panel.Display = (TDisplay)this;
        panels.Add(panel);
    }

    protected virtual void BindPanelEvents(TPanel panel)
    {
        panel.OnItemChanged += OnPanelItemChanged;
        panel.OnDisposed += RemovePanel;
        panel.OnClicked += OnPanelClickedInternal;
    }

    protected virtual void UnbindPanelEvents(TPanel panel)
    {
        panel.OnItemChanged -= OnPanelItemChanged;
        panel.OnDisposed -= RemovePanel;
        panel.OnClicked -= OnPanelClickedInternal;
    }

    void OnPanelItemChanged(TItem? item, TItem? former, TPanel panel)
    {
        if (former is not null) Forget(former, panel);
        // RemovePanel is just taking the item off. The former one is forgotten by now, and
        // disposing of the panel here would begin its removal a second time.
        if (panel == RemovingPanel) return;
        if (!IsEmpty(item)) Register(item!, panel);
        else if (DisposeEmptyPanels) DisposePanel(panel);
    }

    void Register(TItem item, TPanel panel)
    {
        if (!panelsByItem.TryGetValue(item, out var same)) panelsByItem.Add(item, same = new(2));
        same.Add(panel);
        OnItemAddedInternal(item, panel);
    }

    /// <summary>The panel is no longer found by the item.</summary>
    protected void Forget(TItem item, TPanel panel)
    {
        // With two panels for one item, the first call leaves one in the list and the second takes
        // the key away too. OnItemRemovedInternal is called both times.
        if (panelsByItem.TryGetValue(item, out var same) && same.Remove(panel) && same.Count == 0) panelsByItem.Remove(item);
        OnItemRemovedInternal(item, panel);
    }

    /// <summary>Takes a panel out of the list, and back to its pool or out of the world.</summary>
    public void DisposePanel(TPanel panel)
    {
        if (panel.PoolHandle is { } handle)
        {
            if (panel.Exists()) handle.Dispose(); // This removes it.
            else handle.Pool.RemoveItem(handle);
            return;
        }
        // Before the object is destroyed, so that handlers still get a living panel.
        RemovePanel(panel);
        panel.Object.Destroy();
    }

    public void RemovePanel(TPanel panel)
    {
        // A panel that has gone to another list, or is already on its way out, is not removed
        // again.
        if (isBeingDestroyed || panel.Display != this || panel == RemovingPanel) return;
        RemovingPanel = panel;
        // Kept for OnPanelRemoved, since PreRemovePanel may clear both.
        var (item, wasSelected) = (panel.Item, panel == SelectedPanel);
        PreRemovePanel(panel);
        panels.Remove(panel);
        panel.Display = null;
        // Only after PreRemovePanel, which needs OnItemChanged to reach this list so that the item
        // is forgotten.
        UnbindPanelEvents(panel);
        RemovingPanel = null;
        OnPanelRemovedInternal(panel, item, wasSelected);
    }

    /// <summary>Takes its selection and its item off a panel.</summary>
    protected virtual void PreRemovePanel(TPanel panel)
    {
        // Deselected first, while the panel still has its item.
        if (panel == SelectedPanel) DeselectPanel();
        if (panel.Item is not null) panel.SetItem(default, skipUiUpdate: true);
    }

    /// <summary>Nothing happens unless the settings allow selecting.</summary>
    public void SelectPanel(TPanel panel)
    {
        if (SelectionSettings.AllowSelecting && CanSelectPanel(panel)) SelectionController.SelectPanel(panel, SelectionSettings.AllowReselecting);
    }

    public void DeselectPanel() => SelectionController.DeselectPanel();

    public bool SelectFirstPanel()
    {
        if (panels.Find(CanSelectPanel).OrNull() is not { } panel) return false;
        SelectPanel(panel);
        return true;
    }

    protected virtual bool CanSelectPanel(TPanel panel) => true;

    protected virtual void SetSelectionController(SelectionController<TPanel> controller)
    {
        // Otherwise a later Initialize would put a new controller in place of the one given here.
        Initialize();
        if (selectionController is not null)
        {
            // The former controller may live on in other lists, and must not report to this one
            // any more.
            selectionController.OnPanelSelected -= OnPanelSelectedInternal;
            selectionController.OnPanelDeselected -= OnPanelDeselectedInternal;
        }
        selectionController = controller;
        controller.OnPanelSelected += OnPanelSelectedInternal;
        controller.OnPanelDeselected += OnPanelDeselectedInternal;
    }

    protected virtual void OnPanelAddedInternal(TPanel panel) => OnPanelAdded.InvokeEach(panel);
    protected virtual void OnPanelRemovedInternal(TPanel panel, TItem? item, bool wasSelected) => OnPanelRemoved.InvokeEach(panel, item, wasSelected);
    protected virtual void OnItemAddedInternal(TItem item, TPanel panel) { }
    protected virtual void OnItemRemovedInternal(TItem item, TPanel panel) { }
    protected virtual void OnPanelSelectedInternal(TPanel panel) => OnPanelSelected.InvokeEach(panel);
    protected virtual void OnPanelDeselectedInternal(TPanel panel) => OnPanelDeselected.InvokeEach(panel);

    protected virtual void OnPanelClickedInternal(TPanel panel)
    {
        // Listeners hear of the click before the selection changes through it.
        OnPanelClicked.InvokeEach(panel);
        SelectPanel(panel);
    }

    /// <summary>
    /// A destroyed entity counts as no item, although the reference to it is not null.
    /// </summary>
    static bool IsEmpty(TItem? item) => item is null or Entity { IsDestroyed: true };

    protected override void OnRemoved()
    {
        // From here on RemovePanel does nothing, so panels that go down with the list raise no
        // events through it.
        isBeingDestroyed = true;
        // Only an isolated pool goes with its list; from another one, lists with the same template
        // may still take panels.
        if (!HalcyraCore.IsShuttingDown && panelPool is { Profile.SharingMethod: PoolSharingMethod.Isolated }) PoolingManager.Instance.RemovePool(panelPool);
    }
}
