/*
 * Lists item containers as panels, each with an optional name and an ItemDisplay for its slots; a
 * panel hands its container on whenever its item changes, and a null there leaves it without
 * slots.
 */
using Halcyra.Economy;
using Runtime.Ui;

namespace Halcyra.Menus;

public class ItemContainerDisplay : ObjectDisplay<ItemContainer, ItemContainerPanel, ItemContainerDisplay>;

/// <summary>A container with all its slots.</summary>
public class ItemContainerPanel : ObjectDisplayPanel<ItemContainer, ItemContainerPanel, ItemContainerDisplay>
{
    public Label? NameText;
    public ItemDisplay ItemDisplay = null!;

    protected override void UpdateUi()
    {
        if (NameText.Exists()) NameText.Text = Item?.Name ?? "";
    }

    protected override void OnItemChangedInternal(ItemContainer? former, ItemContainer? newItem)
    {
        base.OnItemChangedInternal(former, newItem);
        ItemDisplay.SetContainer(newItem);
    }
}
