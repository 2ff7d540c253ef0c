/*
 * Draws one stack: its icon, name, count and quality colour. When the panel gets another stack,
 * OnItemChangedInternal moves two subscriptions from the former to the new one: the stack's change
 * of size and its item's OnDirty. Both lead to UpdateUi, which redraws everything from the current
 * stack.
 */
using System.Globalization;
using Halcyra.Economy;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>A stack of an item, which the player can move.</summary>
public class ItemStackPanel : DraggablePanel<ItemStack, ItemStackPanel, ItemSlotPanel, ItemDisplay>
{
    public Image IconImage = null!;
    public Label? NameText, StackSizeText;

    /// <summary>Have the colour of the item's quality.</summary>
    public Image[] QualityColorImages = [];

    protected override void UpdateUi()
    {
        base.UpdateUi();
        if (Item is not { } stack) return;
        var (item, icon) = (stack.Item, stack.Item.Metadata.Icons.Default);
        if (NameText.Exists()) NameText.Text = item.Metadata.Name.Singular;
        (IconImage.Sprite, IconImage.Color) = (icon.Sprite, icon.Color);
        if (StackSizeText.Exists())
        {
            StackSizeText.IsEnabled = item.StackSettings.IsStackable;
            StackSizeText.Text = stack.Size.ToString(CultureInfo.InvariantCulture);
        }
        // An item without a quality gives white.
        foreach (var image in QualityColorImages) image.Color = item.Metadata.Quality.OrNull()?.Color ?? Color.White;
    }

    protected override void OnItemChangedInternal(ItemStack? former, ItemStack? newItem)
    {
        base.OnItemChangedInternal(former, newItem);
        if (former is not null)
        {
            // Without this, a stack that has left the panel would go on redrawing it. Its item may
            // be gone by now, so that is checked first.
            former.OnSizeChanged -= OnSizeChanged;
            if (former.Item.Exists()) former.Item.OnDirty -= UpdateUi;
        }
        if (newItem is null) return;
        newItem.OnSizeChanged += OnSizeChanged;
        newItem.Item.OnDirty += UpdateUi;
    }

    void OnSizeChanged(ItemStack stack, int size, int previous) => UpdateUi();
}
