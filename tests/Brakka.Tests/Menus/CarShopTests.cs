/*
 * Compares what the garage shows with the values behind it: rating bars, prices, messages and the
 * layout of the shop. The constructor sets up a profile that owns just the selected car PLANK and
 * loads the main menu. Tests then either open the shop through OpenShop or build a stats display
 * of their own with CreateStats. Most steps let time pass before reading, since menus need it to
 * settle.
 */
using Brakka.Garage;
using Brakka.Menus;
using Brakka.World;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Storage;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Drawing;
using Runtime.Ui;

namespace Tests.Menus;

/// <summary>What the garage says of cars and prices, where nothing is sold for real money.</summary>
public class CarShopTests : CoreTest
{
    /// <summary>
    /// The build info has to be mounted before the core starts, so that billing is already off when
    /// it is read. The car is owned and selected before the main menu scene loads, so the garage
    /// finds it there.
    /// </summary>
    public CarShopTests()
    {
        Mount(("Assets/BuildInfo.txt", "<Build><Version>1.2.0</Version><UseBilling>0</UseBilling></Build>"));
        HalcyraCore.KickStart();
        PlayerProfileManager.Instance.LoadMainProfile();
        Garage.SelectedCarSlot = Garage.AddCarSlot(Car("PLANK"));
        SceneManager.Instance.LoadMainMenuScene();
        Pass(3);
    }

    static GarageModule Garage => GarageModule.Instance!;
    static BrakkaCar Car(string id) => CarManager.Instance.GetCar(id)!;

    static GarageMenu OpenShop()
    {
        var shop = MenuManager.ActivateMenu<GarageMenu>()!;
        shop.GarageMode = GarageMode.Shop;
        Pass(1);
        return shop;
    }

    /// <summary>
    /// The display is placed below the top menu, so a menu has to be open. Lerping is switched off
    /// so that the bars stand at their final values right after a comparison, with no time passing.
    /// </summary>
    static CarStatsDisplay CreateStats()
    {
        var stats = SceneObject.Instantiate(Assets.Find<SceneObject>("UI/Garage/CarStats")!, MenuManager.TopMenu!.Transform).Get<CarStatsDisplay>()!;
        stats.UpdateBars();
        foreach (var bar in stats.Panels) bar.UseLerping = false;
        return stats;
    }

    [Fact]
    public void Number_colour_and_bar_agree_about_every_two_cars()
    {
        var stats = CreateStats();
        var cars = CarManager.Instance.GetCars();
        // Each pair is taken in both directions, so a gain one way is also checked as a loss the
        // other way.
        foreach (var (own, other) in cars.SelectMany(own => cars.Where(other => other != own).Select(other => (own, other))))
        {
            stats.Compare(new(own), new(other));
            foreach (var bar in stats.Panels)
            {
                string number = bar.RatingDeviationText.Text, about = $"{own.Name}, {other.Name}: {bar.Item!.DisplayName} {number}";
                float level = new CarDetails(own).GetStatLevels().GetStat(bar.Item.Type);
                // No text means no difference, a plus means better, and any other first character
                // is taken as a loss. With ratings of 40 for the own car and 46 for the other, the
                // text has to start with a plus.
                int sign = number == "" ? 0 : number[0] == '+' ? 1 : -1;
                int difference = new CarDetails(other).GetDisplayRating(bar.Item) - new CarDetails(own).GetDisplayRating(bar.Item);
                Assert.True(sign == Math.Sign(difference), about);
                // An unchanged rating is expected in the positive colour.
                Assert.True(bar.RatingDeviationText.Color == (sign < 0 ? bar.NegativeDeviationColor : bar.PositiveDeviationColor), about);
                // For a loss the front bar ends at the other car's level. Otherwise the background
                // bar does, reaching beyond the front one.
                float end = sign < 0 ? bar.RatingBar.FillAmount : bar.RatingBarBackground.FillAmount;
                // The tolerance treats rounding in the floats as no difference. A level of 0.5 and
                // an end at 0.7 give 1, which has to agree with the sign of the number.
                Assert.True(sign == (MathF.Abs(end - level) < 0.0001f ? 0 : MathF.Sign(end - level)), about);
            }
        }
    }

    [Fact]
    public void Faster_cars_and_each_level_of_an_engine_promise_more_acceleration()
    {
        var stats = CreateStats();
        var acceleration = stats.GetStatBar(CarStatType.Acceleration)!;
        // Gives the first character of the deviation from PLANK. Cutting it from an empty text
        // throws, so a car with equal acceleration fails the test as well.
        string Promise(string id)
        {
            stats.Compare(new(Car("PLANK")), new(Car(id)));
            return acceleration.RatingDeviationText.Text[..1];
        }
        // The first four cars must be faster than PLANK and the last three slower. The minus in
        // this string is the typographic sign that the display uses, not a hyphen.
        Assert.Equal("++++−−−", string.Concat(((string[])["STRUT", "CRUMB", "SKITTER", "GRAVY_BOAT", "BREADBIN", "HOBNAIL", "AUNTIE"]).Select(Promise)));

        var engine = (UpgradeModification)GarageManager.Instance.GetModificationTemplate("UPGRADE_001")!;
        stats.Car = Car("PLANK");
        for (int level = 1; level <= engine.MaxLevel; level++)
        {
            // Only the step from the level before is shown: level 3 minus level 2, for example,
            // and level 1 against nothing. An upgrade that adds no acceleration at some level
            // would fail here.
            stats.SetStatDeviations(engine.GetStatLevels(level) - (level > 1 ? engine.GetStatLevels(level - 1) : StatLevels.Empty));
            Assert.StartsWith("+", acceleration.RatingDeviationText.Text);
        }
    }

    [Theory]
    [InlineData("CRUMB", "From level 3 on, dollars will do.")]
    [InlineData("STRUT", "")] // It has a price in dollars already.
    public void Who_lacks_gears_reads_where_they_come_from(string car, string alternative)
    {
        // With no gears left, pressing the price cannot buy the car and has to bring up the
        // message instead.
        PlayerProfile.Main!.Economy.SetCurrencyAmount(CurrencyType.Hard, 0);
        var shop = OpenShop();
        shop.CarSelector.SetCar(Car(car));
        Pass(0.5);
        shop.MultiPriceBox.GetCurrencyBox(CurrencyType.Hard)!.Button!.Press();
        Pass(0.5);
        string message = Assert.IsType<MessageBox>(MenuManager.TopMenu).Text;
        Assert.Contains("dailies, day rewards and leagues", message);
        Assert.EndsWith(alternative, message);
        // Dollars may be mentioned just where they are an alternative: for CRUMB they must be, for
        // STRUT they must not.
        Assert.Equal(alternative != "", message.Contains("dollars"));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void An_early_price_has_its_own_look()
    {
        var shop = OpenShop();
        Color Look(string car)
        {
            shop.CarSelector.SetCar(Car(car));
            return ((GaragePriceBox)shop.MultiPriceBox.GetCurrencyBox(CurrencyType.Hard)!).ButtonImage.Color;
        }
        var (usual, early) = (Look("STRUT"), Look("CRUMB"));
        Assert.NotEqual(usual, early);
        // The same price box serves both cars, so the early colour has to be taken back when the
        // selection returns to STRUT.
        Assert.Equal(usual, Look("STRUT"));
    }

    [Fact]
    public void Who_has_all_cars_finds_only_the_way_back()
    {
        var shop = OpenShop();
        shop.CarSelector.SetCar(Car("AUNTIE"));
        Pass(1);
        // The slots are added while the shop is open, with another car selected. PLANK is skipped
        // because it already has its slot.
        foreach (var car in CarManager.Instance.GetCars())
            if (Garage.GetCarSlot(car) is null) Garage.AddCarSlot(car);
        // The mode already has this value. Setting it again must still make the shop look at the
        // cars anew.
        shop.GarageMode = GarageMode.Shop;
        Pass(1);
        Assert.True(shop.OutOfCarsMessage.IsActive);
        Assert.False(shop.RequiredLevelBox.Show);
        var buttons = new List<Button>();
        shop.Object.GetAll(buttons);
        // A button counts if it is running and has an area. Those below the price box are left out
        // here, because the slide panel that holds them is checked on its own in the next step.
        Assert.Equal(["BackButton"], buttons.Where(button => button.IsRunning && button.Get<Rect>()!.Area.Size != default && !button.Transform.IsBelow(shop.MultiPriceBox.Transform)).Select(button => button.Name));
        Assert.False(shop.MultiPriceBox.SlidePanel!.Show);
        shop.GarageMode = GarageMode.Default;
        Pass(0.5);
        Assert.True(shop.CarSelector.Object.IsActive);
        Assert.Equal("PLANK", shop.CarSlot!.Id);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void On_a_wide_screen_no_wheel_stands_behind_dots_or_prices()
    {
        // The resolution is set before the shop opens, so that its layout and the camera are
        // already made for the wide screen.
        Screen.SetResolution(1280, 720, false);
        var shop = OpenShop();
        foreach (var car in CarManager.Instance.GetCars())
        {
            // The owned car is not for sale, so the shop has no place for it.
            if (car.Id == "PLANK") continue;
            shop.CarSelector.SetCar(car);
            Pass(2);
            var (dots, prices) = (shop.CarSelector.Get<Rect>()!, shop.MultiPriceBox.Get<Rect>()!);
            // Screen height grows upwards, so the greater of the two upper edges is the line that
            // the wheels must stay above.
            float top = Math.Max(dots.ToScreen(dots.Area.Max).Y, prices.ToScreen(prices.Area.Max).Y);
            foreach (var wheel in shop.CarInstance!.Wheels)
            {
                // The point on the ground below the wheel is used, not its centre. It is the
                // lowest part to be seen, so if it clears the line, the wheel does too.
                var ground = wheel.Collider.Transform.Position with { Y = shop.CarInstance.Transform.Position.Y };
                Assert.True(Camera.Main!.WorldToScreen(ground).Y > top, $"{car.Name} hides a wheel.");
            }
        }
    }
}
