/*
 * Shows all watches as a tree of rows that keep themselves up to date. A group row holds one
 * display for its watches and another for its child groups, whose rows work the same way. The
 * window puts in the root group, and each row then fills itself when it gets its item. Rows listen
 * to the events of their item, so they have to let go of the former one whenever it changes.
 */
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>The window of all watches.</summary>
public sealed class WatchWindowContent : WindowContent, IWatchListener
{
    public WatchGroupDisplay WatchGroupDisplay = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        // The root's own header is hidden, so its watches and groups appear at the top without a
        // title or a toggle.
        WatchGroupDisplay.AddItem(WatchModule.Instance.RootGroup)!.Header.Object.IsActive = false;
        WatchModule.Instance.AddListener(this);
    }

    /// <summary>
    /// Ends the registration made in OnCreate, or the module would keep a removed window as its
    /// listener.
    /// </summary>
    protected override void OnRemoved() => WatchModule.Instance.RemoveListener(this);
}

public sealed class WatchGroupDisplay : ObjectDisplay<WatchGroup, WatchGroupRow, WatchGroupDisplay>;

public sealed class WatchDisplay : ObjectDisplay<Watch, WatchRow, WatchDisplay>;

/// <summary>A group with its watches and the groups in it.</summary>
public sealed class WatchGroupRow : ObjectDisplayPanel<WatchGroup, WatchGroupRow, WatchGroupDisplay>
{
    public Rect Header = null!, ContentRoot = null!;
    public Label NameText = null!;
    public WatchDisplay WatchDisplay = null!;
    public WatchGroupDisplay WatchGroupDisplay = null!;
    public HcButton ToggleButton = null!;

    public bool IsExpanded
    {
        // There is no field for this: the active state of ContentRoot is the state. Change it
        // through the setter, or the sign on the button no longer agrees.
        get => ContentRoot.Object.IsActive;
        set
        {
            ContentRoot.Object.IsActive = value;
            ToggleButton.Text!.Text = value ? "-" : "+";
        }
    }

    protected override void InitializeInternal()
    {
        base.InitializeInternal();
        ToggleButton.OnClick.Add(_ => IsExpanded = !IsExpanded);
        // Goes through the setter to give the button its "-" as well.
        IsExpanded = true;
    }

    /// <summary>Groups within groups look alike.</summary>
    protected override void OnDisplayChanged()
    {
        // Each row hands the template down one level, so that groups at any depth use the one of
        // the topmost display.
        if (Display.Exists()) WatchGroupDisplay.PanelTemplate = Display.PanelTemplate;
    }

    protected override void UpdateUi() => NameText.Text = Item?.Name ?? "";

    protected override void OnItemChangedInternal(WatchGroup? former, WatchGroup? newItem)
    {
        // The former group goes first: if it stayed attached, its later additions would turn up in
        // a row that shows another group.
        if (former is not null)
        {
            former.OnWatchAdded -= AddWatch;
            former.OnWatchRemoved -= RemoveWatch;
            former.OnChildAdded -= AddGroup;
            former.OnChildRemoved -= RemoveGroup;
        }
        if (newItem is not null)
        {
            newItem.OnWatchAdded += AddWatch;
            newItem.OnWatchRemoved += RemoveWatch;
            newItem.OnChildAdded += AddGroup;
            newItem.OnChildRemoved += RemoveGroup;
            WatchDisplay.SetItems(newItem.Watches);
            WatchGroupDisplay.SetItems(newItem.Children);
        }
        base.OnItemChangedInternal(former, newItem);
    }

    /// <summary>
    /// These are named methods because the unsubscribing above needs the same delegates that were
    /// subscribed; a new lambda wouldn't match.
    /// </summary>
    void AddWatch(Watch watch) => WatchDisplay.AddItem(watch);
    void RemoveWatch(Watch watch) => WatchDisplay.RemoveItem(watch);
    void AddGroup(WatchGroup group) => WatchGroupDisplay.AddItem(group);
    void RemoveGroup(WatchGroup group) => WatchGroupDisplay.RemoveItem(group);
}

/// <summary>A name and a value. When the value changes, its ground flashes.</summary>
public sealed class WatchRow : ObjectDisplayPanel<Watch, WatchRow, WatchDisplay>
{
    public Image BackgroundImage = null!;
    public Label NameText = null!, ValueText = null!;
    public string NameTextFormat = "{0}:";
    public Color HighlightColor = new(1, 1, 0);

    readonly FloatLerper highlightLerper = new(new(0.5f, TimeSpace.RealTime));
    Color startColor;

    protected override void InitializeInternal()
    {
        base.InitializeInternal();
        // The colour that a flash fades back to. It is kept here because Tick overwrites the
        // image's own.
        startColor = BackgroundImage.Color;
    }

    protected override void UpdateUi()
    {
        NameText.Text = string.Format(NameTextFormat, Item?.Name);
        if (Item is not null) ShowValue(Item);
    }

    protected override void OnItemChangedInternal(Watch? former, Watch? newItem)
    {
        if (former is not null) former.OnValueUpdated -= ShowValue;
        if (newItem is not null) newItem.OnValueUpdated += ShowValue;
        base.OnItemChangedInternal(former, newItem);
    }

    /// <summary>
    /// Called by the value event and by UpdateUi, so a row whose style shows highlights also
    /// flashes when it is drawn anew.
    /// </summary>
    void ShowValue(Watch watch)
    {
        ValueText.Text = watch.ValueString;
        if (watch.GetUiStyle().ShowHighlights) highlightLerper.Value = 1;
    }

    protected override void Tick()
    {
        // ShowValue sets the level to 1, and this leads it to 0. A level of 0.25 is a quarter of
        // the way from startColor to HighlightColor; when Update returns false, the image is left
        // alone.
        if (highlightLerper.Update(0, out float level)) BackgroundImage.Color = Color.Lerp(startColor, HighlightColor, level);
    }
}
