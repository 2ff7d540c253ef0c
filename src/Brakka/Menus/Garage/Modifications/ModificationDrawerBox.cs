/*
 * Draws one modification's icon, name and status, and turns clicks and key focus into choices. Its
 * owner fills it through SetModification and listens to OnClicked, while focus by keys goes
 * straight to the menu. Status is read from the shop and the menu's car slot on each UpdateUi, not
 * kept here, so a change shows only after another call.
 */
using Brakka.Economy;
using Brakka.Garage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A modification in the drawer, with what the player has done about it. The one that keys or a gamepad come to is tried on.</summary>
[FindsParts]
public class ModificationDrawerBox : Component, ISelect
{
    public Image IconImage = null!;
    public Image? BackgroundImage;
    public Label NameText = null!;
    public Button Button = null!;

    /// <summary>One of the first three is seen at most.</summary>
    public SceneObject? PurchasedOverlay, InstalledOverlay, PaywallOverlay, NotificationOverlay;

    CustomizationMenu menu = null!;
    ModificationGroup? modificationGroup;

    public event Action<ModificationDrawerBox>? OnClicked;

    public Rect RectTransform => Get<Rect>()!;

    /// <summary>None for the cell that stands for nothing.</summary>
    public Modification? Modification { get; private set; }

    protected override void OnCreate()
    {
        menu = Object.GetInParents<CustomizationMenu>()!;
        Button.OnClick.Add(_ => OnClicked.InvokeEach(this));
    }

    public void SetModification(Modification? modification, ModificationGroup? group)
    {
        (Modification, modificationGroup) = (modification, group);
        UpdateUi();
    }

    public virtual void UpdateUi()
    {
        // Done before the early return, so a cell without a modification or car slot still has its
        // notification mark switched off.
        Show(NotificationOverlay, HasNotification());
        if (Modification.OrNull() is not { } shown || menu.CarSlot is not { } slot) return;
        (IconImage.Sprite, IconImage.Color) = (shown.Icon, shown.GetIconColor(slot.Car!));
        NameText.Object.IsActive = modificationGroup.OrNull() is { ShowModificationName: true };
        NameText.Text = shown.Name;
        // Waiting outranks fitted, and fitted outranks owned. A fitted modification still behind
        // its paywall shows only the paywall overlay; one that is owned, not fitted and not
        // waiting shows only the purchased overlay.
        bool isWaiting = BrakkaShopManager.Instance.HasActivePaywall(shown, slot), isFitted = slot.IsModificationActive(shown);
        Show(PaywallOverlay, isWaiting);
        Show(InstalledOverlay, isFitted && !isWaiting);
        Show(PurchasedOverlay, slot.HasModification(shown) && !isFitted && !isWaiting);
    }

    static void Show(SceneObject? overlay, bool isShown)
    {
        if (overlay.Exists()) overlay.IsActive = isShown;
    }

    public bool HasNotification() => menu.CarSlot is { } slot && Modification.OrNull()?.HasNotification(slot) == true;

    public virtual void Pulsate() => Popping.Pulsate(Object, 0.2f, 0.8f);

    /// <summary>What was looked at isn't new any more.</summary>
    public virtual void OnSelected()
    {
        Pulsate();
        // The notification is looked up on the template with the same Id, while HasNotification
        // asks the shown modification itself.
        if (menu.CarSlot is { } slot && Modification.Exists() && GarageManager.Instance.GetModificationTemplate(Modification.Id).OrNull()?.TryGetNotification(slot, out var notification) == true)
            GarageManager.Instance.RemoveNotification(notification!);
    }

    public void OnSelect(UiEvent? data)
    {
        // Pointer focus tries nothing on; that is left to the click. The comparison keeps focus
        // returning to the chosen cell from selecting it again.
        if (FocusKeys.AreInUse && !Equals(Modification, menu.SelectedModification)) menu.SelectModification(Modification);
    }
}
