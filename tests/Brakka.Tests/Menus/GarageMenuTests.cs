/*
 * Shops, fits parts and starts a match through the menus, with the gamepad or the mouse, and
 * checks money, ownership and the car on the way. The constructor leaves each test at the main
 * menu with no presses counted. WalkTo, Open and TryOn steer by where the focus is at the moment,
 * so they bear a moved button but not a renamed one. OpenGroup skips the walk and sets 10,000 soft
 * and 100 hard currency, from which the expected sums in its tests are reckoned. The pauses are
 * part of the tests, above all where presses follow each other quickly.
 */
using Brakka.Economy;
using Brakka.Garage;
using Brakka.Menus;
using Brakka.Rules;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Storage;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Ui;

namespace Tests.Menus;

/// <summary>Buys, fits and drives by the real buttons, as a player does.</summary>
public class GarageMenuTests : RuntimeTest
{
    const int A = 0, B = 1, LeftShoulder = 9, Up = 11, Down = 12, Left = 13, Right = 14;

    /// <summary>
    /// Counted by Press, and held against a limit at the end of the longest walk.
    /// </summary>
    int presses;

    public GarageMenuTests()
    {
        HalcyraCore.KickStart();
        PlayerProfileManager.Instance.LoadMainProfile();
        SceneManager.Instance.LoadMainMenuScene();
        Pass(3);
        Press(A, 1); // There is a name already.
        Top<MainMenu>();
        // The press that answers for the name isn't part of any test's count.
        presses = 0;
    }

    static GarageModule Garage => GarageModule.Instance!;
    static CarSlot Driven => Garage.SelectedCarSlot!;
    static T Top<T>() where T : Menu => Assert.IsType<T>(MenuManager.TopMenu);
    static int Money(CurrencyType type = CurrencyType.Soft) => PlayerProfile.Main!.GetCurrencyAmount(type);
    /// <summary>
    /// Needs a selected control and breaks off without one, so after opening a menu by code
    /// something has to set the focus first.
    /// </summary>
    static Selectable Focused => EventSystem.Current!.Selected!.Get<Selectable>()!;

    /// <summary>
    /// The pause comes after the release. Callers lengthen it where a menu opens and shorten it to
    /// imitate a hasty player.
    /// </summary>
    void Press(int button, double pause = 0.1)
    {
        presses++;
        Input.Pads[0].Buttons.Press(button);
        Pass(0.04);
        Input.Pads[0].Buttons.Release(button);
        Pass(pause);
    }

    /// <summary>By the arrows, always towards it.</summary>
    void WalkTo(string name)
    {
        // Twelve steps at most, so a focus that runs in circles ends in the failure below.
        for (int steps = 0; steps < 12; steps++)
        {
            var target = MenuManager.TopMenu!.Object.Find(name)!;
            if (Focused.Object == target) return;
            var way = Middle(target) - Middle(Focused.Object);
            // The larger distance decides. A target 300 to the right and 40 below asks for Right;
            // one 10 to the right and 80 below asks for Down, since Y grows upwards. Equal
            // distances go up or down.
            Press(MathF.Abs(way.X) > MathF.Abs(way.Y) ? way.X > 0 ? Right : Left : way.Y > 0 ? Up : Down, 0.04);
        }
        Assert.Fail($"No way to {name} from {Focused.Name}.");

        static System.Numerics.Vector2 Middle(SceneObject control) => control.Get<Rect>()!.ToScreen(control.Get<Rect>()!.Area.Middle);
    }

    void Open(string button)
    {
        WalkTo(button);
        Press(A, 0.6);
    }

    /// <summary>Moves through the drawer until it is tried on.</summary>
    void TryOn(string id)
    {
        var menu = Top<CustomizationMenu>();
        // Stops after 20 steps even if the part wasn't reached; the check below then names the
        // part that is selected instead.
        for (int steps = 0; steps < 20 && menu.SelectedModification.OrNull()?.Id != id; steps++)
        {
            var (from, to) = (Focused.Transform.SiblingIndex, menu.ModificationDrawer.GetBox(GarageManager.Instance.GetModificationTemplate(id)!)!.Transform.SiblingIndex);
            // Works by places in a grid of three to a row. From 1 to 5 the gap is 4, so Down leads
            // to 4, and Right then to 5. From 5 to 0 it goes Up to 2 and twice Left.
            Press(to - from >= 3 ? Down : to > from ? Right : from - to >= 3 ? Up : Left, 0.04);
        }
        Assert.Equal(id, menu.SelectedModification!.Id);
    }

    [Fact]
    public void A_new_player_buys_a_car_paints_it_puts_a_cone_on_and_drives_it_with_a_gamepad()
    {
        // Enough for the car at 1,800, with 600 left for the paint and the hat.
        PlayerProfile.Main!.Economy.SetCurrencyAmount(CurrencyType.Soft, 2400);
        Open("CarShopButton");
        for (int i = 0; i < 3; i++) Press(A); // To the price, ask, buy.
        Pass(1);
        Assert.Equal(("PLANK", 600), (Driven.Id, Money()));
        Press(B, 0.6);
        Open("CustomizeButton");
        WalkTo("GroupBox"); // Body, or looks right of it.
        Press(Right);
        Press(A, 0.5);
        TryOn("PAINT_002");
        // The same three presses as for the car: to the price, ask, buy.
        for (int i = 0; i < 3; i++) Press(A);
        Pass(1);
        Assert.True(Driven.IsModificationActive(GarageManager.Instance.GetModificationTemplate("PAINT_002")!));
        Press(LeftShoulder, 0.5); // Hats come before paints.
        TryOn("HAT_001");
        for (int i = 0; i < 3; i++) Press(A);
        Pass(1);
        Assert.True(Driven.IsModificationActive(GarageManager.Instance.GetModificationTemplate("HAT_001")!));
        Press(B);
        Press(B, 0.5);
        Press(B, 0.6);
        WalkTo("PlayButton");
        // Loading takes a while of its own, so it only waits when there is no menu or just the
        // loading screen, and confirms whatever else comes up. It ends when the round has begun,
        // or after 30 counted seconds, and then the check below fails.
        for (double time = 0; time < 30 && BrakkaGameState.Instance.OrNull()?.RoundManager is not { HasGo: true }; time += 0.5)
            if (!MenuManager.TopMenu.Exists() || MenuManager.TopMenu is LoadingScreenMenu) Pass(0.5);
            else Press(A, 0.5);
        // Looks at the car in the match, not at the garage, so a hat that was bought but not
        // brought along is noticed.
        Assert.True(BrakkaGameState.Instance!.LocalCar!.Body!.ContainsModification(Driven.GetModification("HAT_001")!));
        // Keeps the whole way from menu to match short; a new question or a longer path shows up
        // here.
        Assert.True(presses < 40, $"It took {presses} presses.");
        Assert.Empty(Complaints);
    }

    /// <summary>With a car, much money, and a group of its parts open.</summary>
    CustomizationMenu OpenGroup(string group)
    {
        PlayerProfile.Main!.Economy.SetCurrencyAmount(CurrencyType.Soft, 10_000);
        PlayerProfile.Main!.Economy.SetCurrencyAmount(CurrencyType.Hard, 100);
        // Takes the car he has or adds it, so the helper works with and without a purchase before
        // it.
        Garage.SelectedCarSlot = Garage.GetCarSlot("PLANK") ?? Garage.AddCarSlot(CarManager.Instance.GetCar("PLANK")!);
        // Puts the car on the stage before the menu opens, as tests read its instance from the
        // menu.
        CarStage.Instance!.SpawnPlayerCar();
        var menu = MenuManager.ActivateMenu<CustomizationMenu>()!;
        menu.ShowModificationGroup(GarageManager.Instance.GetModificationGroup(group));
        Input.Pads[0].Buttons.Press(Up); // Nobody looks for a focus while he uses the mouse.
        Pass(0.04);
        Input.Pads[0].Buttons.Release(Up);
        Pass(0.5);
        return menu;
    }

    [Theory]
    [InlineData("HATS", "HAT_001", 200, 0)]
    [InlineData("EXHAUSTS", "EXHAUST_002", 300, 0)] // It takes ten minutes, and ending them would be the next to be sold.
    public void Six_quick_presses_buy_one_part_once(string group, string id, int price, int gears)
    {
        var menu = OpenGroup(group);
        menu.FocusContent();
        TryOn(id);
        // The presses are 0.16 seconds apart. Three of them are enough to buy; the rest arrive on
        // whatever the menu offers next and must cost nothing.
        for (int i = 0; i < 6; i++) Press(A, 0.12);
        Pass(1);
        Assert.Equal((10_000 - price, 100 - gears), (Money(), Money(CurrencyType.Hard)));
        var part = GarageManager.Instance.GetModificationTemplate(id)!;
        // Exactly one of the two must hold: the hat is fitted at once, the exhaust is still on its
        // way.
        Assert.NotEqual(Driven.IsModificationActive(part), BrakkaShopManager.Instance.HasActivePaywall(part, Driven));
        // The mark on the box has to agree, so a part that is on its way mustn't look installed.
        Assert.Equal(Driven.IsModificationActive(part), menu.ModificationDrawer.GetBox(part)!.InstalledOverlay!.IsActive);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Six_quick_presses_buy_one_car_once_and_a_held_one_confirms_nothing()
    {
        PlayerProfile.Main!.Economy.SetCurrencyAmount(CurrencyType.Soft, 10_000);
        Open("CarShopButton");
        Press(A);
        // The first press has gone to the price, so this one asks. Held for three seconds it is
        // still one press and mustn't answer its own question.
        Input.Pads[0].Buttons.Press(A);
        Pass(3);
        Input.Pads[0].Buttons.Release(A);
        Pass(0.1);
        Assert.Equal(10_000, Money());
        for (int i = 0; i < 6; i++) Press(A, 0.12);
        // The car costs 1,800 and is paid for once, although the presses would have been enough
        // for a second purchase.
        Assert.Equal((8_200, 1), (Money(), Garage.CarSlots.CarSlots.Count));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void What_is_fitted_stays_in_its_place_while_others_are_looked_at()
    {
        var menu = OpenGroup("HATS");
        var all = GarageManager.Instance;
        string[] groups = ["EXHAUSTS", "FRONT_BUMPERS", "REAR_BUMPERS", "BONNETS", "SPOILERS", "HATS"];
        // One part for each group, all fitted at once, so there is something to lose wherever the
        // menu goes.
        foreach (string group in groups) Driven.AddModification(GarageManager.GetCompatibleModifications(Driven.Car!, all.GetModificationGroup(group)!)[1], isActive: true, createNotification: false);
        var car = menu.CarInstance!;
        Driven.ApplyModifications(car);
        // Time for the parts to reach their places before they are remembered.
        Pass(3);
        // Anchors without a part are skipped; for the others the instance itself is kept, so that
        // a replacement by an equal one is noticed.
        var parts = car.Body!.Anchors.Where(anchor => anchor.PartInstance.Exists()).ToDictionary(anchor => anchor, anchor => anchor.PartInstance!);
        // Goes backwards through the categories fifty times, so they come around more than once.
        for (int i = 0; i < 50; i++)
        {
            var former = menu.Category;
            Press(LeftShoulder, 0.1);
            foreach (var (anchor, part) in parts)
            {
                // In the category just opened, and in the one just left, parts are exchanged for
                // trying on, so their anchors may change. All others must stay as they were.
                if (menu.Category!.GetPartAnchors(car).Contains(anchor) || former!.GetPartAnchors(car).Contains(anchor)) continue;
                Assert.Same(part, anchor.PartInstance);
                // The position is relative to the anchor, so a fitted part lies close to zero.
                Assert.True(part.Transform.LocalPosition.Length() < 0.01f, $"{part.Name} has left its place for {menu.ModGroup!.Id}.");
            }
        }
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_wait_that_ends_between_the_two_presses_costs_no_gear()
    {
        var menu = OpenGroup("EXHAUSTS");
        var part = GarageManager.Instance.GetModificationTemplate("EXHAUST_002")!;
        menu.SelectModification(part);
        // Bought for soft currency, which starts the wait; from now on the button offers to end it
        // for hard currency.
        menu.PurchaseModification(CurrencyType.Soft);
        Pass(0.5);
        menu.FocusAction();
        Press(A);
        Assert.Equal(CurrencyType.Hard, menu.MultiPriceBox.ConfirmationPriceBox!.CurrencyType);
        // The delivery arrives after he was asked and before he agrees. The menu gets a little
        // over a second to notice.
        ShopManager.Instance.GetReceipt(part)!.RemovePaywall();
        Pass(1.1);
        Press(A);
        // Only the exhaust's 300 have been paid. The second press mustn't take gears for a wait
        // that is already over.
        Assert.Equal((9_700, 100), (Money(), Money(CurrencyType.Hard)));
        Assert.True(Driven.HasModification(part));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Without_the_money_nothing_is_bought_and_one_hears_why()
    {
        var menu = OpenGroup("HATS");
        // Lowered after OpenGroup, which would otherwise set it back to 10,000. Ten is well below
        // the hat's 200.
        PlayerProfile.Main!.Economy.SetCurrencyAmount(CurrencyType.Soft, 10);
        menu.SelectModification(GarageManager.Instance.GetModificationTemplate("HAT_001"));
        Pass(0.5);
        menu.FocusAction();
        Press(A, 0.6);
        Assert.NotEqual(menu, MenuManager.TopMenu); // The shop for money, or a message.
        Assert.Equal((10, false), (Money(), Driven.HasModification(GarageManager.Instance.GetModificationTemplate("HAT_001")!)));
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(1080, 1920)]
    public void By_mouse_a_new_player_gets_a_car_with_a_cone_on_its_roof_too(int width, int height)
    {
        Screen.SetResolution(width, height, false);
        Pass(0.5);
        PlayerProfile.Main!.Economy.SetCurrencyAmount(CurrencyType.Soft, 2400);
        Click("CarShopButton");
        // The first click on a price asks, the second one buys.
        Click("SoftPrice");
        Click("SoftPrice");
        Click("BackButton");
        Click("CustomizeButton");
        var menu = Top<CustomizationMenu>();
        // The hats lie inside the body group, so that one has to be opened first.
        Click(menu.ModificationCarousel.GetBox(GarageManager.Instance.GetModificationGroup("BODY")!)!.Object);
        Click(menu.ModificationCarousel.GetBox(GarageManager.Instance.GetModificationGroup("HATS")!)!.Object);
        var cone = GarageManager.Instance.GetModificationTemplate("HAT_001")!;
        Click(menu.ModificationDrawer.GetBox(cone)!.Object);
        Click("SoftPrice");
        Click("SoftPrice");
        Assert.True(Driven.IsModificationActive(cone));
        // 2,400 less 1,800 for the car and 200 for the cone.
        Assert.Equal(400, Money());
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Keys_go_on_among_the_parts_that_the_mouse_has_opened()
    {
        Garage.SelectedCarSlot = Garage.AddCarSlot(CarManager.Instance.GetCar("PLANK")!);
        Click("CustomizeButton");
        // The mouse has opened the menu, so this is the first arrow, and it has to find a focus
        // among the groups and not behind them.
        Press(Right);
        Assert.True(Focused.Transform.IsBelow(Top<CustomizationMenu>().ModificationCarousel.Transform), Focused.Name);
    }

    static void Click(string name) => Click(MenuManager.TopMenu!.Object.Find(name)!);

    static void Click(SceneObject control)
    {
        Input.Mouse.MoveTo(control.Get<Rect>()!.ToScreen(control.Get<Rect>()!.Area.Middle));
        // The pointer rests on the control before the button goes down, so that the press finds it
        // there.
        Pass(0.04);
        Input.Mouse.Buttons.Press(0);
        Pass(0.04);
        Input.Mouse.Buttons.Release(0);
        // Long enough for a menu to open or a purchase to be shown, as the next click looks for
        // its target at once.
        Pass(1);
    }

    [Fact]
    public void The_right_stick_walks_around_the_car_and_leaves_the_choice_alone()
    {
        var menu = OpenGroup("PAINTS");
        menu.FocusContent();
        TryOn("PAINT_003");
        var before = menu.CameraController.Pose.Position;
        // The axis keeps this value until it is set back to 0, so the stick is held for the whole
        // pause.
        Input.Pads[0].MoveAxis(2, 1);
        Pass(0.6);
        // While the camera turns, the drawer makes way for the car.
        Assert.False(menu.ModificationDrawer.SlidePanel.Show);
        Assert.True(System.Numerics.Vector3.Distance(before, menu.CameraController.Pose.Position) > 1);
        Input.Pads[0].MoveAxis(2, 0);
        Pass(0.6);
        // Once the stick is let go the drawer returns, with the same part selected and the focus
        // on its box. A loss of either would make the next press act on something else.
        Assert.Equal((true, "PAINT_003"), (menu.ModificationDrawer.SlidePanel.Show, menu.SelectedModification!.Id));
        Assert.Same(menu.ModificationDrawer.GetBox(menu.SelectedModification)!.Button, Focused);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void An_upgrade_opens_with_its_price_and_costs_one_press_a_level()
    {
        var menu = OpenGroup("UPGRADES");
        // The group has its first upgrade chosen without a press, and its display is already open.
        Assert.Equal(("UPGRADE_001", true), (menu.SelectedModification!.Id, menu.ModificationUpgradeDisplay.SlidePanel.Show));
        Assert.Equal(150, menu.ModificationUpgradeDisplay.UpgradeCurrencyBox.CurrencyAmount);
        menu.FocusAction();
        for (int level = 1; level <= 5; level++)
        {
            // Read anew before each press, as the price may change with the level. The first press
            // costs the 150 checked above and leaves 9,850.
            int before = Money(), price = menu.ModificationUpgradeDisplay.UpgradeCurrencyBox.CurrencyAmount;
            Press(A);
            // A single press raises the level, with no question in between, unlike a purchase.
            Assert.Equal((level, before - price), (((UpgradeModification)Driven.GetModification("UPGRADE_001")!).Level, Money()));
        }
        Assert.Empty(Complaints);
    }
}
