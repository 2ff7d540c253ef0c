/*
 * Puts items into the inventory or parts on their way, and checks what becomes of them: used once,
 * kept when they are of no use, shown while a delivery runs and marked on arrival. The constructor
 * gives each test a loaded profile with two cars, PLANK selected, and the main menu. Give, Press
 * and Answer do the recurring work, and the last two wait afterwards for the menus to catch up.
 * Each test looks at the stored state, such as stacks, money or car slots, and ends by making sure
 * that nothing was complained about.
 */
using Brakka.Economy;
using Brakka.Garage;
using Brakka.Menus;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Storage;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Ui;

namespace Tests.Menus;

/// <summary>What an offer has left in the inventory, and what is on its way.</summary>
public class GarageItemTests : RuntimeTest
{
    public GarageItemTests()
    {
        HalcyraCore.KickStart();
        PlayerProfileManager.Instance.LoadMainProfile();
        Own("PLANK");
        Own("GRAVY_BOAT");
        // Set outright, so that no test depends on which car was added last.
        Garage.SelectedCarSlot = Garage.GetCarSlot("PLANK");
        SceneManager.Instance.LoadMainMenuScene();
        Pass(3);
    }

    static GarageModule Garage => GarageModule.Instance!;
    static Inventory Inventory => BrakkaInventory.Instance!;
    static Modification Part(string id) => GarageManager.Instance.GetModificationTemplate(id)!;
    /// <summary>
    /// Fails the test if another menu lies on top, so a wrong turn shows up here and not at some
    /// later step.
    /// </summary>
    static T Top<T>() where T : Menu => Assert.IsType<T>(MenuManager.TopMenu);
    static void Own(string car) => Garage.AddCarSlot(CarManager.Instance.GetCar(car)!);

    static void Give<T>(string item, Action<T> fill) where T : Item
    {
        // The values go into a new instance, so the template under Items isn't filled in for later
        // tests.
        var given = (T)Assets.Find<T>("Items/" + item)!.CreateInstance();
        fill(given);
        Inventory.AddItem(given, 1);
    }

    static void Press(string button)
    {
        // Searches the top menu only. If another menu covers the one that is meant, the button
        // isn't found and the test breaks off.
        MenuManager.TopMenu!.Object.Find(button)!.Get<Button>()!.Press();
        Pass(0.6);
    }

    /// <summary>Closes the message that lies above.</summary>
    static void Answer()
    {
        var keys = Input.Keyboard;
        keys.Press(Key.Return);
        Pass(0.04);
        keys.Release(Key.Return);
        Pass(0.6);
    }

    [Fact]
    public void A_car_money_and_an_exhaust_are_used_once_each()
    {
        Give<CarItem>("CarInBox", item => item.Car = CarManager.Instance.GetCar("CRUMB"));
        Give<CurrencyItem>("Money", item => item.Amount = new(CurrencyType.Soft, 500));
        Give<ModificationItem>("CarPart", item => item.Modification = Part("EXHAUST_002"));
        // Noted beforehand, as the profile may hold money of its own; only the gain of 500 is
        // checked.
        int money = PlayerProfile.Main!.GetCurrencyAmount(CurrencyType.Soft);
        var menu = MenuManager.ActivateMenu<BrakkaInventoryMenu>()!;
        Pass(0.5);
        Assert.Equal(3, menu.ContainerDisplay.Panels[0].ItemDisplay.Panels.Count);

        // The same button serves all three items, in the order in which they were given: the car,
        // the money, then the exhaust.
        Press("UseButton");
        Answer();
        // Three cars are the two from the constructor and the one out of the box, which is also
        // selected now.
        Assert.Equal(("CRUMB", 3), (Garage.SelectedCarSlot!.Id, Garage.CarSlots.CarSlots.Count));
        MenuManager.DeactivateMenu(); // The garage, in which the new car stands.
        Pass(0.5);
        Press("UseButton");
        Answer();
        Assert.Equal(money + 500, PlayerProfile.Main!.GetCurrencyAmount(CurrencyType.Soft));

        Press("UseButton");
        var fitting = Top<ModificationInstallationMenu>();
        // Node 1 is GRAVY_BOAT, not the selected car, so the part has to follow the choice made
        // here.
        fitting.CarSelector.Carousel.SetSelectedNode(1);
        Pass(0.3);
        EventSystem.Current!.Select(fitting.CarSelector.Object);
        fitting.CarSelector.OnSubmit(null);
        // Confirming the car hands the focus on to the button that fits the part.
        Assert.Equal(fitting.ApplyButton.Object, EventSystem.Current.Selected);
        Press("ApplyButton");
        // A second installation on top of the button's own, as from a double press. It must
        // neither fail nor use up anything more.
        fitting.InstallModification();
        Assert.Equal("GRAVY_BOAT", Garage.SelectedCarSlot!.Id);
        Assert.True(Garage.SelectedCarSlot.IsModificationActive(Part("EXHAUST_002")));
        Assert.Empty(Inventory.Containers[0].Stacks);
        fitting.Close();
        Pass(1);
        // The inventory menu was open underneath all the while and has to show that nothing is
        // left.
        Assert.Empty(menu.ContainerDisplay.Panels[0].ItemDisplay.Panels);
        Assert.Empty(Complaints);
    }

    /// <summary>The box would be of no use afterwards.</summary>
    [Fact]
    public void Nobody_buys_a_car_that_still_lies_in_its_box()
    {
        var crumb = CarManager.Instance.GetCar("CRUMB")!;
        Give<CarItem>("CarInBox", item => item.Car = crumb);
        // A known sum, so that the last comparison shows whether anything was paid.
        PlayerProfile.Main!.Economy.SetCurrencyAmount(CurrencyType.Soft, 50_000);
        var shop = MenuManager.ActivateMenu<GarageMenu>()!;
        shop.GarageMode = GarageMode.Shop;
        Pass(0.6);
        shop.CarSelector.SetCar(crumb);
        shop.PurchaseCar(CurrencyType.Soft);
        Pass(0.6);
        // The purchase has only raised a question so far. Nothing has changed that would need
        // saving until it is answered with yes.
        Assert.False(PlayerProfileManager.IsSavePending);
        Top<MessageBox>().OnYesClicked!.Invoke();
        Assert.True(PlayerProfileManager.IsSavePending);
        // Yes opens the box instead of buying: the car is there, the money is untouched and the
        // item is gone.
        Assert.Equal(("CRUMB", 50_000), (Garage.SelectedCarSlot!.Id, PlayerProfile.Main.GetCurrencyAmount(CurrencyType.Soft)));
        Assert.Empty(Inventory.Containers[0].Stacks);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_stack_moves_to_another_bag_and_vanishes_from_the_hand_when_it_is_used_up()
    {
        Give<CurrencyItem>("Money", item => item.Amount = new(CurrencyType.Soft, 500));
        // Three slots, so index 2 used below is the last one, and the stack has to land there and
        // not in the first free slot.
        var other = new ItemContainer(3);
        Inventory.AddContainer(other);
        var menu = MenuManager.ActivateMenu<BrakkaInventoryMenu>()!;
        Pass(0.5);
        var (from, to) = (menu.ContainerDisplay.Panels[0].ItemDisplay, menu.ContainerDisplay.Panels[1].ItemDisplay);
        from.Slots[0].OnSubmit(null); // Picks it up, and sets it down there.
        to.Slots[2].OnSubmit(null);
        Pass(0.5);
        // The bags and their display are checked apart, since the stack could move in one and stay
        // in the other.
        Assert.Equal((0, 1), (Inventory.Containers[0].Stacks.Count, other.Stacks.Count));
        Assert.Equal((0, 1), (from.Panels.Count, to.Panels.Count));
        // It must be the very same stack, not a second one with equal contents.
        Assert.Same(other.Slots[2].Stack, Assert.Single(to.Panels).Item);

        // Picked up once more, so that the stack is in the hand at the moment it is used up.
        to.Slots[2].OnSubmit(null);
        Pass(0.1);
        other.Slots[2].Use();
        Answer();
        Assert.Empty(to.Panels);
        // A drag that went on would hold a stack that no longer exists.
        Assert.False(to.IsDragging);
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData("owned", "has it already")]
    [InlineData("waiting", "on its way")]
    [InlineData("unfit", "doesn't fit")]
    public void A_part_is_not_used_up_on_a_car_that_cannot_take_it(string why, string said)
    {
        var car = Garage.SelectedCarSlot!;
        // The unfit case looks for any part that the car can't take; the other two need one that
        // fits, or the wrong reason would be shown.
        var part = why == "unfit" ? GarageManager.Instance.Modifications.First(part => !part.Compatibility.Fits(car.Car!)) : Part("EXHAUST_002");
        // Inactive, as a part that is owned but not fitted must count as owned too.
        if (why == "owned") car.AddModification(part, isActive: false, createNotification: false);
        if (why == "waiting")
        {
            var receipt = (ModificationReceipt)part.CreateReceipt(isNewlyPurchased: true);
            // The receipt has to know its car before it is handed over, since a part on its way
            // counts for that car alone.
            receipt.SetCarSlot(car);
            BrakkaShopManager.Instance.PurchaseNoCharge(receipt);
        }
        Give<ModificationItem>("CarPart", item => item.Modification = part);
        Inventory.Containers[0].Slots[0].Use();
        Pass(0.6);
        var menu = Top<ModificationInstallationMenu>();
        Assert.Contains(said, menu.IneligibleText.Text);
        // Called directly, past whatever the menu does with its button, so the refusal has to be
        // in the method itself.
        menu.InstallModification();
        // The part is still in the bag, ready for another car.
        Assert.Single(Inventory.Containers[0].Stacks);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Two_parts_for_two_cars_are_on_their_way_and_one_arrives_while_one_looks()
    {
        // The same part is ordered once for each car, so the two deliveries differ by their car
        // only.
        foreach (var car in Garage.CarSlots.CarSlots)
        {
            var receipt = (ModificationReceipt)Part("EXHAUST_002").CreateReceipt(isNewlyPurchased: true);
            receipt.SetCarSlot(car);
            BrakkaShopManager.Instance.PurchaseNoCharge(receipt);
        }
        var menu = MenuManager.ActivateMenu<DeliveryMenu>()!;
        Pass(2.5);
        // The delivery takes ten minutes; after the 2.5 seconds above both boxes read 00:09:58.
        Assert.Equal(["Plank 00:09:58", "Gravy Boat 00:09:58"], menu.Boxes.Panels.Select(box => $"{box.CarNameText.Text} {box.TimeLeftText.Text}"));
        // Ends the first delivery, the one for PLANK, while the menu is open.
        BrakkaShopManager.Instance.GetReceipts()[0].RemovePaywall();
        // A little over a second, which is enough for the open menu to notice.
        Pass(1.1);
        Assert.Equal("Gravy Boat", Assert.Single(menu.Boxes.Panels).CarNameText.Text);
        // The mark belongs to the part and the car together, so it is asked for with the slot.
        Assert.True(Part("EXHAUST_002").HasNotification(Garage.GetCarSlot("PLANK")!));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void What_arrives_while_the_game_is_off_is_marked_as_new()
    {
        var receipt = (ModificationReceipt)Part("EXHAUST_002").CreateReceipt(isNewlyPurchased: true);
        receipt.SetCarSlot(Garage.SelectedCarSlot!);
        BrakkaShopManager.Instance.PurchaseNoCharge(receipt);
        PlayerProfileManager.Instance.SaveProfile(PlayerProfile.Main!);
        // Saving may still be under way. The next run reads the file, so the order has to be on
        // the disk before it begins.
        Files.FinishWriting();
        BeginAnotherRun();
        // An hour ahead is well past the ten minutes of the delivery. It is set before the start,
        // so that the new run sees the later time from the beginning.
        DateTimeTools.Calendar = static () => DateTime.Now.AddHours(1);
        HalcyraCore.KickStart();
        PlayerProfileManager.Instance.LoadMainProfile();
        Pass(1);
        Assert.True(Part("EXHAUST_002").HasNotification(Garage.SelectedCarSlot!));
        Assert.Empty(Complaints);
    }
}
