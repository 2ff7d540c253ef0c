using Brakka.Garage;
using Brakka.Progression;
using Brakka.Storage;
using Halcyra.Commerce;
using Halcyra.Devices;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Sound;

namespace Brakka.Menus;

/// <summary>Shows what the player has to see before the main menu, one after another, and then that. Each visit to the scene has a new one.</summary>
public class MainMenuManager : Manager<MainMenuManager>
{
    public SoundClip[] MusicClips = [];

    readonly QueuedMenuDisplay queuedMenuDisplay = new();

    public override bool IsPersistentManager => false;

    protected override void AwakeManager()
    {
        if (MusicClips.Length > 0) MusicManager.Instance.Play(Chance.Pick(MusicClips));
    }

    /// <summary>In a lobby, which lies in the same scene, there is nothing to show.</summary>
    protected override void StartManager()
    {
        if (NetplayManager.IsConnected) return;
        queuedMenuDisplay.AddMenuHandler(() => DisconnectedMenu.ShouldShow ? MenuManager.ActivateMenu<DisconnectedMenu>() : null);
        queuedMenuDisplay.AddMenuHandler(() => LoginMenu.ShouldShow ? MenuManager.ActivateMenu<LoginMenu>() : null);
        queuedMenuDisplay.AddMenuHandler(() => ChangeNameMenu.HasValidName ? null : MenuManager.ActivateMenu<ChangeNameMenu>());
        queuedMenuDisplay.AddMenuHandler(ShowFirstCars);
        queuedMenuDisplay.AddMenuHandler(() => OnlineMatchMenu.HasLeftIdleMatch ? null : AdMenu.ShowUnlessFirst());
        queuedMenuDisplay.AddMenuHandler(() => MenuManager.ActivateMenu<MainMenu>());
        PrivacyManager.Instance.ShowPrompts(PrivacyOption.OptionType.Personalization, () =>
        {
            if (this.Exists()) queuedMenuDisplay.ShowMenus();
        });
    }

    /// <summary>Who has no car yet is sold one by the guide, with enough money for the cheapest. Nobody begins the tour without.</summary>
    static Menu? ShowFirstCars()
    {
        if (BrakkaPlayerProfile.Instance is not { Garage.CarSlots.CarSlots.Count: 0 } profile || TutorialManager.IsTutorialInProgress) return null;
        if (TutorialManager.GetTutorial("FIRST_CAR_PURCHASE") is not { } tutorial || tutorial.HasBeenCompleted() && TutorialManager.GetTutorial("MAIN")!.HasBeenCompleted()) return null;
        int price = CarManager.Instance.GetCars().Select(car => car.Product.OrNull()?.GetPrice(CurrencyType.Soft) ?? 0).Where(amount => amount > 0).DefaultIfEmpty().Min();
        if (profile.GetCurrencyAmount(CurrencyType.Soft) < price) profile.SetCurrencyAmount(CurrencyType.Soft, price);
        if (MenuManager.ActivateMenu<GarageMenu>().OrNull() is not { } garage) return null;
        garage.GarageMode = GarageMode.FirstCarPurchase;
        TutorialManager.StartTutorial(tutorial, ignoreIfAlreadyCompleted: false); // In the same frame: nothing can be bought before he has spoken.
        return garage;
    }
}
