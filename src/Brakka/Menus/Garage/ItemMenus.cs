/*
 * Wires item events to menus once, in the static constructor, so that items can ask for a message,
 * an installation or a later notice without knowing the menus.
 */
using Brakka.Commerce;
using Brakka.Economy;
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Shows what items have to say when they are used, and where they lead.</summary>
[InitialisedAtStart]
static class ItemMenus
{
    static ItemMenus()
    {
        BrakkaItem.OnNotice += Show;
        ModificationItem.OnInstallationWanted += slot => MenuManager.ActivateMenu<ModificationInstallationMenu>()!.ItemSlot = slot;
        RemoveAdsOfferProduct.OnGiven += () => BrakkaInventoryMenu.HasPendingAdsRemovedMessage = true;
    }

    static void Show(ItemNotice notice)
    {
        bool isQuestion = notice.Sequel == ItemSequel.AskForTeam;
        // Without a box there is nothing to hang the sequel on, so it is dropped.
        if (MessageBox.Show(notice.Message, isQuestion ? MessageBox.MessageBoxOptions.YesNo : MessageBox.MessageBoxOptions.Ok).OrNull() is not { } box) return;
        // The garage follows the closing, whatever OnClosed passes; the team menu needs a Yes.
        if (notice.Sequel == ItemSequel.Garage) box.OnClosed += _ => MenuManager.ActivateMenu<GarageMenu>()!.GarageMode = GarageMode.Default;
        if (isQuestion) box.OnYesClicked += () => MenuManager.ActivateMenu<TeamMenu>();
    }
}
