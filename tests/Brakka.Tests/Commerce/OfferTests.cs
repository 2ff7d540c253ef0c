/*
 * Takes the shop's offers through a practice store: making, declining and buying them, following
 * chains of offers given as XML, and leaving the offer's menu. StoreTest's constructor deletes the
 * services folder and starts the core before each test. Make then forces an offer out of
 * OfferModule, the test accepts or declines it, and Settle or Pass lets time run before the bag,
 * the dollars or the current offer are read. StartAgain begins another run in the middle of a
 * test, to see what outlives the first.
 */
using Brakka.Commerce;
using Brakka.Economy;
using Brakka.Garage;
using Brakka.Menus;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Devices;

namespace Tests.Commerce;

public class OfferTests : StoreTest
{
    /// <summary>
    /// Prices fall from 5 over 3 to 1, so the price alone tells how far the chain has come.
    /// </summary>
    const string ThreeOffers = """<chain id="9"><offers><offer price="5" value="9" /><offer price="3" value="6" /><offer price="1" value="2" /></offers></chain>""";

    /// <summary>
    /// Asks for the instance at each use, because StartAgain begins a new run in the middle of a
    /// test.
    /// </summary>
    static OfferModule Offers => OfferModule.Instance!;

    /// <summary>
    /// Skipping the cooldown lets a test make several offers in a row. The assertion ends the test
    /// here if none could be made, so callers never get null.
    /// </summary>
    static Offer Make()
    {
        Assert.True(Offers.TryCreateOffer(skipCooldown: true, out var offer));
        return offer!;
    }

    /// <summary>
    /// Both arrays are compared element by element, so the bag must hold the same amounts as the
    /// offer, in the same order and number.
    /// </summary>
    static CurrencyAmount[] MoneyIn(Offer offer) => [.. offer.Products.OfType<CurrencyOfferProduct>().Select(product => product.CurrencyAmount)];
    static CurrencyAmount[] MoneyInBag => [.. Items<CurrencyItem>().Select(item => item.Amount)];

    [Fact]
    public void A_declined_offer_makes_the_next_one_cheaper_and_each_thing_of_a_bought_one_can_be_used_once()
    {
        var first = Make();
        Assert.Equal(10, first.IapProduct!.ReferencePrice);
        first.Decline();
        Assert.False(Offers.TryCreateOffer(out _)); // An hour lies between two.
        // Declining brings the reference price from 10 down to 5.
        var second = Make();
        Assert.Equal(5, second.IapProduct!.ReferencePrice);
        second.Accept();
        Settle();
        Assert.Equal(MoneyIn(second), MoneyInBag);
        MenuManager.ActivateMenu<BrakkaInventoryMenu>();
        Pass(0.5);
        // Both numbers must be read before the stack is used, since using it changes them.
        int before = Dollars, inBag = MoneyInBag.Single(amount => amount.CurrencyType == CurrencyType.Soft).Amount;
        var slot = BrakkaInventory.Instance!.Containers[0].OccupiedSlots.Single(slot => slot.Stack!.Item is CurrencyItem { Amount.CurrencyType: CurrencyType.Soft });
        slot.Use();
        // The second use of the same slot must add nothing: the dollars may rise by the stack's
        // amount once, not twice.
        slot.Use();
        Assert.Equal(before + inBag, Dollars);
        // Buying at 5 moves the next price up to 9.
        Assert.Equal(9, Make().RawPrice);
    }

    [Fact]
    public void Whoever_paid_gets_that_very_offer_even_if_the_game_died_before_it_heard_of_it()
    {
        // The delay is longer than the 0.5 seconds that pass below, so the run ends with the
        // purchase still open and the bag empty.
        Say("store_delay 5");
        var offer = Make();
        offer.Accept();
        Pass(0.5);
        Assert.Empty(MoneyInBag);
        StartAgain();
        Assert.Equal(MoneyIn(offer), MoneyInBag);
        // Another start must not hand out the same purchase a second time.
        StartAgain();
        Assert.Equal(MoneyIn(offer), MoneyInBag);
        // The sum gives 9 when the raw price is 16, which is the step above a first offer of 10.
        Assert.Equal(9, Make().RawPrice / 16 * 9); // It counts as bought.
    }

    [Fact]
    public void What_was_paid_and_cant_be_found_any_more_comes_as_dollars()
    {
        Directory.CreateDirectory(App.ServicesFolder);
        // Puts an open purchase into the store's file that belongs to no offer this player was
        // made. It must lie there before StartAgain.
        File.WriteAllText($"{App.ServicesFolder}/practice-store.txt", "lost OFFER_5 open\n");
        int before = Dollars;
        StartAgain();
        Assert.InRange(Dollars - before, 2500, 5000);
    }

    [Fact]
    public void A_chain_goes_on_after_another_start_and_ends_with_a_purchase()
    {
        // Five other chains begin and end first, so chain 9 meets a player who has already had
        // several.
        for (int id = 1; id <= 5; id++)
        {
            Say($"""mtz_offer_chain <chain id='{id}'><offers><offer price='1' /></offers></chain>""");
            Say("mtz_offer_chain_end");
        }
        // XML takes either kind of quote, while the console uses the double one to hold words
        // together.
        Say($"mtz_offer_chain {ThreeOffers.Replace('"', '\'')}");
        Assert.Equal(5, Make().RawPrice);
        Offers.CurrentOffer!.Decline();
        // Without this the run could end before the step to the second offer is on the disk.
        Settle();
        StartAgain();
        var second = Make();
        Assert.Equal((3, 9), (second.RawPrice, second.Chain!.Id));
        second.Accept();
        Settle();
        StartAgain();
        // The offer for 1 was still to come, but buying the second one ends the whole chain.
        Assert.Null(Offers.OfferChainModule.OfferChain);
        Say($"mtz_offer_chain {ThreeOffers.Replace('"', '\'')}");
        Assert.Null(Offers.OfferChainModule.OfferChain); // He has seen it.
    }

    /// <summary>
    /// Each text fails for another reason: a document type with an entity, an endless value, a huge
    /// amount, an unknown product type and a tag that breaks off.
    /// </summary>
    [Theory]
    [InlineData("""<!DOCTYPE a [<!ENTITY b "c">]><chain id="1"><offers><offer price="1" /></offers></chain>""")]
    [InlineData("""<chain id="1"><offers><offer price="1" value="Infinity" /></offers></chain>""")]
    [InlineData("""<chain id="1"><offers><offer price="1"><products><a type="DOLLARS" amount="2000000000" /></products></offer></offers></chain>""")]
    [InlineData("""<chain id="1"><offers><offer price="1"><products><a type="UNICORN" /></products></offer></offers></chain>""")]
    [InlineData("<chain")]
    public void A_chain_that_cant_be_meant_is_dropped(string xml)
    {
        // Only what this one parse logs may count, since exactly one complaint is expected.
        Complaints.Clear();
        Assert.False(Offers.TryParseOfferChain(xml, out _));
        Assert.Single(Complaints);
    }

    [Fact]
    public void Nobody_is_sold_a_car_that_he_has()
    {
        Profile.SetLevel(10, resetXp: true);
        var crumb = CarManager.Instance.GetCar("CRUMB")!;
        Assert.True(Offers.TryParseOfferChain($"""<chain id="1"><offers><offer price="10" value="16"><products><car type="CAR" id="{crumb.NumId}" /></products></offer></offers></chain>""", out var chain));
        Offers.AddOfferChain(chain!);
        Assert.Equal([crumb], CarsIn(Make()));
        GarageModule.Instance!.AddCarSlot(crumb);
        var again = Make();
        Assert.NotEqual([crumb], CarsIn(again));
        // Leaving the car out is not enough: the offer must hold another one in its place.
        Assert.NotEmpty(CarsIn(again));

        static Brakka.World.BrakkaCar?[] CarsIn(Offer offer) => [.. offer.Products.OfType<CarOfferProduct>().Select(product => product.Car)];
    }

    [Fact]
    public void Offers_hold_what_they_say_and_what_this_player_lacks()
    {
        // Five players with different levels and purses meet 13 prices each, which makes 65
        // offers.
        foreach (var (level, dollars, gears) in ((int, int, int)[])[(1, 300, 20), (1, 7000, 30), (12, 2000, 190), (12, 9000, 0), (50, 100_000, 1000)])
        {
            Profile.SetLevel(level, resetXp: true);
            Profile.SetCurrencyAmount(CurrencyType.Soft, dollars);
            Profile.SetCurrencyAmount(CurrencyType.Hard, gears);
            foreach (float price in (float[])[1, 2, 3, 4, 5, 7, 9, 10, 13, 16, 20, 33, 50])
            {
                var offer = new Offer(price, price * OfferModule.GetPriceValueRatio(price));
                Assert.True(Offers.ValidateOffer(offer));
                float content = EconomyManager.Instance.GetCurrency(CurrencyType.Soft)!.ToRealCurrency(offer.Products.Sum(product => product.GetValue()));
                // The value that is shown must be at least the price and at most what the products
                // are worth together in real money, with a cent for rounding.
                Assert.InRange(offer.Value, offer.IapProduct!.ReferencePrice, content + 0.01f);
                Assert.All(offer.Products, product => Assert.True(product.IsValid));
                Assert.Single(offer.Products.OfType<RemoveAdsOfferProduct>());
            }
        }
    }

    [Theory]
    [InlineData("decline")]
    [InlineData("escape")]
    [InlineData("buy")]
    [InlineData("another scene")]
    public void The_menu_of_an_offer_closes_once_whichever_way_the_player_leaves(string way)
    {
        Pass(1);
        Offers.ShowOffer(Make());
        var menu = OfferMenu.Instance!;
        int closed = 0;
        // Counts the closings, because a way out that closes the menu twice would otherwise go
        // unnoticed.
        menu.OnClosed += _ => closed++;
        Pass(0.5);
        if (way == "decline") menu.DeclineOfferButton.OnClick.Raise();
        else if (way == "escape") Press(Key.Escape);
        else if (way == "another scene") Scenes.Load("Transition");
        else
        {
            menu.AcceptOfferButton.OnClick.Raise();
            Pass(1);
            Press(Key.Escape); // The inventory comes first.
            // This first Escape must not end the offer: three seconds later the inventory is on
            // top and nothing has closed. Only the second one leads out.
            Pass(3);
            Assert.Equal(0, closed);
            Assert.IsType<BrakkaInventoryMenu>(MenuManager.TopMenu);
            Press(Key.Escape);
        }
        Pass(2);
        Assert.Equal(1, closed);
        // A change of scene is no answer to the offer, so it stays current; the other three ways
        // clear it.
        Assert.Equal(way == "another scene", Offers.CurrentOffer is not null);
    }

    [Fact]
    public void A_car_from_an_offer_can_be_driven_off_at_once_and_the_way_back_still_ends_the_offer()
    {
        Pass(1);
        Assert.True(Offers.TryParseOfferChain("<chain id='1'><offers><offer price='20' value='30'><products><car type='CAR' id='1' /></products></offer></offers></chain>", out var chain));
        Offers.AddOfferChain(chain!);
        Offers.ShowOffer(Make());
        int closed = 0;
        OfferMenu.Instance!.OnClosed += _ => closed++;
        OfferMenu.Instance.AcceptOfferButton.OnClick.Raise();
        Pass(5);
        // Using the item straight from the bag selects the car and takes the item away.
        BrakkaInventory.Instance!.Containers[0].OccupiedSlots.Single(slot => slot.Stack!.Item is CarItem).Use();
        Assert.Equal("PLANK", GarageModule.Instance!.SelectedCar!.Id);
        Assert.Empty(Items<CarItem>());
        Pass(1);
        Press(Key.Return);
        Pass(1);
        Assert.IsType<GarageMenu>(MenuManager.TopMenu);
        Press(Key.Escape);
        Pass(1);
        Assert.IsType<BrakkaInventoryMenu>(MenuManager.TopMenu);
        // The way back leads from the garage to the inventory and only then out of the offer, so
        // the count is still 0 here and 1 after the next Escape.
        Assert.Equal(0, closed);
        Press(Key.Escape);
        Pass(1);
        Assert.Equal(1, closed);
    }

    static void Press(Key key)
    {
        Input.Keyboard.Press(key);
        // Time must pass between press and release, or no frame would see the key down.
        Pass(0.02);
        Input.Keyboard.Release(key);
        Pass(0.04);
    }

    /// <summary>
    /// The regular price is the price times value over reference: 4.99 * 20 / 9.99 is about 9.99,
    /// and 500 * 25 / 10 is 1,250. The price comes as a double because an attribute can't hold a
    /// decimal.
    /// </summary>
    [Theory]
    [InlineData(20, 9.99, 4.99, "9.99")]
    [InlineData(25, 10, 500, "1,250")]
    public void The_regular_price_ends_like_the_price(float value, float reference, double price, string expected) =>
        Assert.Equal(expected, OfferMenu.GetRegularPrice(value, reference, (decimal)price).Text);
}
