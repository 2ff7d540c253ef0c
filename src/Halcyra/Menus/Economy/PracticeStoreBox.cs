using Halcyra.Commerce;

namespace Halcyra.Menus;

/// <summary>The practice store's own window: over everything, and it outlives the scene.</summary>
[InitialisedAtStart]
static class PracticeStoreBox
{
    static PracticeStoreBox()
    {
        if (!App.IsHeadless) PracticeStore.AskPlayer = Ask;
    }

    static void Ask(StoreProduct product, Action<StoreAnswer> answer)
    {
        var box = MessageBox.Show(MenuManager.Instance.GetMainWindow(persistent: true));
        if (!box.Exists())
        {
            answer(StoreAnswer.Cancel);
            return;
        }
        var given = StoreAnswer.Cancel; // Whichever way he leaves.
        box.SetTitle("Practice store");
        box.Text = $"{product.Title} for {product.PriceText}.\nNothing is charged.";
        box.SetOptions(MessageBox.MessageBoxOptions.None);
        box.CloseAfterSelection = false; // Or it would be closed before it knows why.
        box.AddButton("Pay", () => { given = StoreAnswer.Pay; box.Close(); });
        box.AddButton("Cancel", box.Close);
        box.OnClosed += _ => answer(given);
    }
}
