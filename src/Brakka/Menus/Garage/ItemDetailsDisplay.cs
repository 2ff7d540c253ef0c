/*
 * Shows one item slot: icon, name, description, quality colour, the stats of a driver and a button
 * for use. Assigning ItemSlot goes through SetItem, which stores the slot, clears the item's new
 * mark and redraws with UpdateUi. The button only hands the slot to OnUseClicked; what use means
 * is up to the subscribers.
 */
using Brakka.Economy;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>What an item is, and the button that uses it.</summary>
[FindsParts]
public sealed class ItemDetailsDisplay : Component
{
    public Image IconImage = null!;
    public Label NameText = null!;
    public Label? DescriptionText;
    public HcButton? UseButton;

    /// <summary>Seen for drivers, who come as items, too.</summary>
    public DriverStatsDisplay? DriverStatsDisplay;

    /// <summary>Have the colour of the item's quality.</summary>
    public List<Image> QualityImages = [];

    ItemSlot? itemSlot;

    public event Action<ItemSlot>? OnUseClicked;

    public ItemSlot? ItemSlot { get => itemSlot; set => SetItem(value); }

    /// <summary>What is looked at isn't new any more.</summary>
    public void SetItem(ItemSlot? slot)
    {
        itemSlot = slot;
        if (slot?.Stack?.Item is BrakkaItem { IsNew: true } item) item.IsNew = false;
        UpdateUi();
    }

    protected override void OnCreate()
    {
        // The handler is added once and reads the field at the time of the click, so it follows
        // later slots; with none, the click does nothing.
        UseButton.OrNull()?.OnClick.Add(_ => { if (itemSlot is not null) OnUseClicked.InvokeEach(itemSlot); });
        UpdateUi();
    }

    /// <summary>
    /// Nothing here listens to the slot, so whoever changes the stack inside it has to call this
    /// again. Without an item each field falls back on its own.
    /// </summary>
    public void UpdateUi()
    {
        var item = itemSlot?.Stack?.Item.Metadata;
        NameText.Text = item?.Name.Singular ?? "Empty";
        (IconImage.Sprite, IconImage.Color) = (item?.Icons.Default.Sprite, item?.Icons.Default.Color ?? Color.Clear);
        if (DescriptionText.Exists()) DescriptionText.Text = item?.Description ?? "";
        if (UseButton.Exists()) UseButton.Object.IsActive = itemSlot?.Stack?.Item.UsageSettings.IsUsable == true;
        if (DriverStatsDisplay.Exists())
        {
            var driver = itemSlot?.Stack?.Item is DriverItem owner ? owner.Driver : null;
            DriverStatsDisplay.Object.IsActive = driver is not null;
            if (driver is not null) DriverStatsDisplay.Driver = driver;
        }
        foreach (var image in QualityImages) image.Color = item?.Quality.OrNull()?.Color ?? Color.White;
    }
}
