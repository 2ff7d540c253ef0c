/*
 * Supplies the boxes and breadcrumbs from which the carousel builds its row and its path. A press
 * on a box reaches OnClickedInternal, which pulsates and raises OnBoxClicked; the two modification
 * boxes then raise their own typed OnClicked. Their Set methods store what is shown and call
 * UpdateUi. That reads ownership from the menu's car slot and isn't told of changes, so the
 * carousel calls it again on the box of an added modification.
 */
using System.Globalization;
using Brakka.Garage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A box in the row of the carousel.</summary>
[FindsParts]
public class CarouselBox : Component
{
    public Label NameText = null!;
    public Image IconImage = null!;
    public NotificationButton Button = null!;

    /// <summary>
    /// Serves boxes that carry no data of their own, such as the carousel's back and remove boxes.
    /// </summary>
    public event Action<CarouselBox>? OnBoxClicked;

    public Rect RectTransform => Get<Rect>()!;

    protected override void OnCreate() => Button.OnClick.Add(_ => OnClickedInternal());

    public virtual void UpdateUi() { }

    protected virtual void OnClickedInternal()
    {
        Pulsate();
        OnBoxClicked.InvokeEach(this);
    }

    public virtual void Pulsate() => Popping.Pulsate(Object, 0.2f, 0.8f);

    /// <summary>
    /// The carousel calls this after it has put the selection mark into the box, so an override can
    /// arrange itself around the mark.
    /// </summary>
    public virtual void OnSelected() { }
}

/// <summary>A modification that lies in the row itself. The one that keys or a gamepad come to is tried on.</summary>
public class ModificationBox : CarouselBox, ISelect
{
    const float FaintIcon = 0.25f;

    public SceneObject? PurchasedRoot;
    public SceneObject LockedRoot = null!;
    public Label StageRequirementText = null!;

    CustomizationMenu menu = null!;

    public event Action<ModificationBox>? OnClicked;

    public Modification? Modification { get; private set; }
    public bool IsLocked { get; private set; }
    public int StageRequirement { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Found through the parents, so the box has to be created beneath the menu, and before
        // SetModification, since UpdateUi reads the menu's car slot.
        menu = Object.GetInParents<CustomizationMenu>()!;
        LockedRoot.IsActive = false;
        if (PurchasedRoot.Exists()) PurchasedRoot.IsActive = false;
    }

    public virtual void SetModification(Modification? modification)
    {
        Modification = modification;
        UpdateUi();
    }

    public override void UpdateUi()
    {
        if (Modification.OrNull() is not { } shown) return;
        (NameText.Text, IconImage.Sprite, IconImage.Color) = (shown.Name, shown.Icon, shown.IconColor);
        if (!PurchasedRoot.Exists()) return;
        // Without a car slot the comparison gives false, and nothing counts as owned.
        PurchasedRoot.IsActive = menu.CarSlot?.HasModification(shown) == true;
        if (PurchasedRoot.IsActive) IconImage.Color = IconImage.Color.WithAlpha(FaintIcon);
    }

    /// <summary>
    /// The carousel passes the modification's index in its group. The third one has index 2 and
    /// reads "Requires stage 2", which is the one before it, counted from 1.
    /// </summary>
    public void SetLocked(bool isLocked, int stageRequirement)
    {
        IsLocked = LockedRoot.IsActive = isLocked;
        IconImage.Color = IconImage.Color.WithAlpha(isLocked ? FaintIcon : 1);
        // An unlocked box keeps its former StageRequirement, so the number only means something
        // while IsLocked is true.
        if (!isLocked) return;
        StageRequirement = stageRequirement;
        StageRequirementText.Text = string.Format(CultureInfo.InvariantCulture, "Requires stage {0}", stageRequirement);
    }

    protected override void OnClickedInternal()
    {
        base.OnClickedInternal();
        OnClicked.InvokeEach(this);
    }

    public void OnSelect(UiEvent? data)
    {
        // With keys, coming to a box tries it on, and pressing it then leads the carousel on to
        // the action; a pointer chooses by its click instead. The comparison keeps the focus from
        // choosing the same modification again when it returns.
        if (FocusKeys.AreInUse && Modification.OrNull() is { } tried && !tried.Equals(menu.SelectedModification)) menu.SelectModification(tried);
    }
}

/// <summary>Leads into a group.</summary>
public class ModificationGroupBox : CarouselBox
{
    /// <summary>One for each modification: whether the player has it.</summary>
    public Image? ProgressImageTemplate;
    public Sprite? TickedSprite, UntickedSprite;

    readonly List<Image> progressImages = new(5);

    public event Action<ModificationGroupBox>? OnClicked;

    public ModificationGroup? ModificationGroup { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        // The template lies in the box itself and is only there to be copied, so it is hidden;
        // UpdateUi switches on each copy.
        if (ProgressImageTemplate.Exists()) ProgressImageTemplate.Object.IsActive = false;
    }

    public void SetModificationGroup(ModificationGroup? group)
    {
        ModificationGroup = group;
        Button.SetModificationGroup(group);
        UpdateUi();
    }

    public override void UpdateUi()
    {
        if (ModificationGroup.OrNull() is not { } group) return;
        (NameText.Text, IconImage.Sprite) = (group.Name, group.Icon);
        if (!ProgressImageTemplate.Exists()) return;
        // The marks are built anew on each call, so the former ones have to go first or they would
        // add up.
        foreach (var image in progressImages) image.Object.Destroy();
        progressImages.Clear();
        // Without a menu or a car slot all marks are shown unticked.
        var slot = CustomizationMenu.Instance.OrNull()?.CarSlot;
        foreach (var modification in group.Modifications)
        {
            var image = SceneObject.Instantiate(ProgressImageTemplate, ProgressImageTemplate.Transform.Parent!);
            image.Sprite = slot?.HasModification(modification) == true ? TickedSprite : UntickedSprite;
            image.Object.IsActive = true;
            progressImages.Add(image);
        }
    }

    /// <summary>Its number lies above the mark.</summary>
    public override void OnSelected()
    {
        if (Button.NotificationBubble.Exists()) Button.NotificationBubble.Transform.SiblingIndex = int.MaxValue;
    }

    protected override void OnClickedInternal()
    {
        base.OnClickedInternal();
        OnClicked.InvokeEach(this);
    }
}

/// <summary>A group of the path. The last one is where the player is.</summary>
[FindsParts]
public class Breadcrumb : Component
{
    public Button Button = null!;

    /// <summary>Its two looks.</summary>
    public Label Text = null!;
    public SceneObject OpenFace = null!;
    public Label OpenText = null!;

    public event Action<Breadcrumb>? OnClicked;

    /// <summary>
    /// A click makes the carousel look this group up in its path and leave those after it: in a
    /// path of four, the breadcrumb at index 1 takes 4 - 1 - 1 = 2 groups off.
    /// </summary>
    public ModificationGroup? ModGroup { get; private set; }
    /// <summary>
    /// The open face is itself the state, so the two can't disagree. The carousel clears it on the
    /// former end of the path when it adds a breadcrumb, and sets it again when the last one is
    /// taken off.
    /// </summary>
    public bool IsLast { get => OpenFace.IsActive; set => OpenFace.IsActive = value; }

    protected override void OnCreate() => Button.OnClick.Add(_ => OnClicked.InvokeEach(this));

    public void SetModificationGroup(ModificationGroup group)
    {
        ModGroup = group;
        // Both looks get the name at once, so changing IsLast needs no new text.
        Text.Text = OpenText.Text = group.Name;
    }
}
