/*
 * Exercises the shop from purchase to delivery: what is charged, which events come in which order,
 * and how waiting receipts live through saving, crashing and restarting. The constructor prepares
 * and starts a game and sets the balance to 1000 Soft, which the tests take as their starting
 * point. Prepare subscribes to the shop's events and writes them down as short lines, and the
 * tests compare those lines with receipts and balances. Game time moves by Pass, while a loaded
 * receipt counts its wait by the clock.
 */
using Halcyra.Economy;
using Halcyra.Storage;

namespace Tests.Economy;

public class ShopTests : StorageTest
{
    /// <summary>
    /// Event lines in order of arrival: "+ID" for added, "-ID" for removed, "ID arrived" or "ID
    /// fetched" for completed. The list belongs to the test object, so it goes on growing over
    /// restarts unless a test clears it.
    /// </summary>
    readonly List<string> seen = [];

    public ShopTests()
    {
        // Comes before Start so that the handlers already listen when the start raises events.
        Prepare();
        Start();
        Profile.SetCurrencyAmount(CurrencyType.Soft, 1000);
    }

    /// <summary>
    /// Looked up on each use, so that a test keeps no instance from before a restart.
    /// </summary>
    static ShopManager Shop => ShopManager.Instance;

    protected override void Prepare()
    {
        Assets.Mount(Path.Combine(Path.GetDirectoryName(App.FindResources())!, "tests/Halcyra.Tests/Resources"));
        ShopManager.Instance.OnPaywallAdded += receipt => seen.Add($"+{receipt.Product.Id}");
        ShopManager.Instance.OnPaywallRemoved += receipt => seen.Add($"-{receipt.Product.Id}");
        // The flag tells how the wait ended: true when the time ran out or there was none, false
        // when the player paid to end it.
        ShopManager.Instance.OnPaywallCompleted += (receipt, expired) => seen.Add($"{receipt.Product.Id} {(expired ? "arrived" : "fetched")}");
    }

    /// <summary>
    /// HORN costs 100 Soft, so 900 remain; STICKER is free. No time passes in the test, so the
    /// three events must come within the Purchase call.
    /// </summary>
    [Theory]
    [InlineData("HORN", CurrencyType.Soft, 900)]
    [InlineData("STICKER", CurrencyType.Soft, 1000)]
    public void What_has_no_waiting_time_is_delivered_at_once(string id, CurrencyType type, int left)
    {
        Assert.True(Shop.Purchase(Shop.GetProduct(id)!, type));
        Assert.Equal([$"+{id}", $"-{id}", $"{id} arrived"], seen);
        Assert.Equal(left, Profile.GetCurrencyAmount(type));
        Assert.Empty(Shop.GetReceipts());
    }

    /// <summary>
    /// A refusal has to show in the result, the events and both balances. Accepting BRIBE would
    /// raise the balance above 1000, which the exact comparison catches.
    /// </summary>
    [Theory]
    [InlineData("HORN", CurrencyType.Hard)] // Not sold for gears.
    [InlineData("TROPHY", CurrencyType.Soft)] // Too dear.
    [InlineData("TROPHY", CurrencyType.Hard)]
    [InlineData("BRIBE", CurrencyType.Soft)] // Costs less than nothing.
    public void What_cant_be_bought_changes_nothing(string id, CurrencyType type)
    {
        Assert.False(Shop.Purchase(Shop.GetProduct(id)!, type));
        Assert.Empty(seen);
        Assert.Equal((1000, 0), (Profile.GetCurrencyAmount(CurrencyType.Soft), Profile.GetCurrencyAmount(CurrencyType.Hard)));
    }

    [Fact]
    public void Nothing_is_sold_before_a_profile_is_there()
    {
        // The constructor has already started a game with a profile. A new run that is prepared
        // but not started has products and no profile.
        BeginAnotherRun();
        Prepare();
        Assert.Null(PlayerProfile.Main);
        // STICKER is free, so lack of money can't be the reason for the refusal.
        Assert.False(Shop.Purchase(Shop.GetProduct("STICKER")!, CurrencyType.Soft));
        Assert.Empty(seen);
    }

    [Fact]
    public void A_purchase_waits_and_arrives_once_also_after_restarts()
    {
        var product = Shop.GetProduct("SPOILER")!;
        Assert.True(Shop.Purchase(product, CurrencyType.Soft, out var receipt));
        Assert.InRange(receipt.GetTimeTillAvailable(), 29, 30);
        Pass(10);
        Restart();
        Assert.True(Shop.HasActivePaywall(Shop.GetProduct("SPOILER")!));
        Assert.InRange(Shop.GetReceipts()[0].GetTimeTillAvailable(), 25, 30); // Tests let the game's time pass, not the clock's.
        Pass(31);
        // The second "+SPOILER" comes from the restart, which announces the loaded receipt again.
        // Removal and arrival come from Pass(31), which outlasts the 30 s.
        Assert.Equal(["+SPOILER", "+SPOILER", "-SPOILER", "SPOILER arrived"], seen);
        // A delivered receipt must not come back, so the count stays at four. SPOILER was charged
        // once: 1000 - 600 = 400.
        Restart();
        Assert.Equal(4, seen.Count);
        Assert.Equal(400, Profile.GetCurrencyAmount(CurrencyType.Soft));
    }

    [Fact]
    public void A_wait_can_be_ended_for_its_price_in_the_listed_currency()
    {
        Shop.Purchase(Shop.GetProduct("SPOILER")!, CurrencyType.Soft, out var receipt);
        // Refused because the end of the wait is priced in Hard; the next call is refused because
        // there are 0 Hard. With 3 it succeeds, costs 2 and leaves 1.
        Assert.False(Shop.CompletePaywall(CurrencyType.Soft, receipt));
        Assert.False(Shop.CompletePaywall(CurrencyType.Hard, receipt));
        Profile.SetCurrencyAmount(CurrencyType.Hard, 3);
        Assert.True(Shop.CompletePaywall(CurrencyType.Hard, receipt));
        Assert.False(Shop.CompletePaywall(CurrencyType.Hard, receipt));
        Assert.False(Shop.Purchase(receipt, CurrencyType.Soft)); // Paid and delivered: there is nothing more to get for it.
        Assert.Equal(["+SPOILER", "-SPOILER", "SPOILER fetched"], seen);
        Assert.Equal(1, Profile.GetCurrencyAmount(CurrencyType.Hard));
    }

    /// <summary>The times say when things were bought, seen from the start that reads them; the wait is 30 s.</summary>
    [Theory]
    [InlineData("-3600 -31 -10 -40", 1, 20)]
    [InlineData("86400", 1, 30)]
    public void Saved_purchases_go_on_by_the_clock(string purchases, int waiting, float left)
    {
        // Of -3600, -31, -10 and -40 three lie more than 30 s back and arrive at the start; the
        // one of 10 s ago has 20 s left. A purchase dated a day ahead (86400) waits no longer than
        // the full 30 s.
        foreach (string time in purchases.Split(' '))
        {
            var receipt = new Bought(Shop.GetProduct("SPOILER")!);
            Shop.PurchaseNoCharge(receipt);
            // Moved after the shop has taken the receipt in, so that it is saved as waiting and
            // falls due at the next start.
            receipt.MoveTo(int.Parse(time));
        }
        // Saved by hand because the crash leaves no later chance. Clearing the list then leaves
        // just the events of the new start to count.
        Profile.Save();
        seen.Clear();
        Restart(crash: true);
        int count = purchases.Split(' ').Length;
        Assert.Equal(count, seen.Count(line => line == "+SPOILER"));
        Assert.Equal(count - waiting, seen.Count(line => line == "SPOILER arrived"));
        Assert.InRange(Shop.GetReceipts()[^1].GetTimeTillAvailable(), left - 5, left);
    }

    [Fact]
    public void Goods_that_could_not_be_handed_over_come_at_the_next_start()
    {
        Shop.Purchase(Shop.GetProduct("SPOILER")!, CurrencyType.Soft, out _);
        // Dated 100 s back before it is handed in, so it is due at once and its delivery throws
        // within PurchaseNoCharge. The shop reports that as a complaint and keeps the receipt.
        var failing = new Bought(Shop.GetProduct("SPOILER")!) { Fails = true };
        failing.MoveTo(-100);
        Shop.PurchaseNoCharge(failing);
        Assert.Contains("out of paint", Assert.Single(Complaints));
        Assert.DoesNotContain("SPOILER arrived", seen);
        Restart();
        Assert.Single(seen, "SPOILER arrived");
        // The ordinary purchase, still within its 30 s, is the one that remains.
        Assert.Single(Shop.GetReceipts());
    }

    /// <summary>Saved in the very moment in which they came, and then there was no time to save anything else.</summary>
    [Fact]
    public void Goods_that_have_come_are_not_saved_as_a_purchase_any_more()
    {
        ShopManager.Instance.OnPaywallCompleted += (_, _) => Profile.Save();
        Shop.Purchase(Shop.GetProduct("SPOILER")!, CurrencyType.Soft, out _);
        Pass(31);
        Assert.Single(seen, "SPOILER arrived");
        Restart(crash: true);
        // Long enough for a receipt that had stayed in the file to wait out its 30 s and arrive a
        // second time.
        Pass(31);
        Assert.Single(seen, "SPOILER arrived");
        Assert.Empty(Profile.Economy.ReceiptDatabase.Receipts);
    }

    [Fact]
    public void A_damaged_file_doubles_no_purchase()
    {
        Shop.Purchase(Shop.GetProduct("SPOILER")!, CurrencyType.Soft, out _);
        // Saved twice so that the backup holds the purchase as well.
        Profile.Save();
        Profile.Save();
        byte[] content = File.ReadAllBytes(ProfilePath);
        int meta = content.AsSpan().LastIndexOf("LAST_STARTUP"u8);
        content[meta - 1] = 0xFF; // Only the last record is damaged, so everything before it loads first.
        File.WriteAllBytes(ProfilePath, content);
        Restart(crash: true);
        // What was read before the damage must be dropped before the backup is loaded, or receipts
        // and containers would be there twice.
        Assert.Single(Shop.GetReceipts());
        Assert.Single(Inventory.Instance!.Containers);
        Assert.Equal(400, Profile.GetCurrencyAmount(CurrencyType.Soft));
        Assert.Contains(Complaints, line => line.Contains("Attempting to deserialize the backup file"));
    }

    [Fact]
    public void A_delivery_that_this_version_doesnt_know_waits_for_one_that_does()
    {
        Shop.AddProduct(new Novelty());
        Shop.Purchase(Shop.GetProduct("NOVELTY")!, CurrencyType.Soft);
        // The new run doesn't know NOVELTY, so its receipt isn't listed, yet it has to be carried
        // along into the next save.
        Restart();
        Assert.Empty(Shop.GetReceipts());
        Restart();
        Shop.AddProduct(new Novelty());
        // The restart loaded the profile before the product was added, so it is loaded once more.
        PlayerProfileManager.Instance.LoadProfile(0, createIfMissing: false);
        Assert.Equal("NOVELTY", Assert.Single(Shop.GetReceipts()).Product.Id);
    }

    sealed class Novelty : Product
    {
        public override string Id => "NOVELTY";
        /// <summary>
        /// An hour, so that the receipt is still waiting after two restarts.
        /// </summary>
        public override PaywallSettings PaywallSettings { get; } = new() { Duration = new(1, 0, 0) };
    }

    [Fact]
    public void Amounts_convert_by_what_they_are_worth()
    {
        var economy = EconomyManager.Instance;
        // One Hard is worth 50 Soft, as 5 for 250 shows; 125 Soft would make 2.5 and give 2.
        Assert.Equal(new(CurrencyType.Hard, 2), economy.ConvertCurrency(new CurrencyAmount(CurrencyType.Soft, 125), CurrencyType.Hard));
        Assert.Equal(new(CurrencyType.Soft, 250), economy.ConvertCurrency(new CurrencyAmount(CurrencyType.Hard, 5), CurrencyType.Soft));
        Assert.Equal("5 Hard", new CurrencyAmount(CurrencyType.Hard, 5).ToString());
        Assert.Equal("5 gears", new CurrencyAmount(economy.GetCurrency(CurrencyType.Hard)!, 5).ToString());
        // 1000 more than int.MaxValue doesn't fit, so the sum stops at the maximum instead of
        // turning negative.
        Profile.AdjustCurrencyAmount(CurrencyType.Soft, int.MaxValue);
        Assert.Equal(int.MaxValue, Profile.GetCurrencyAmount(CurrencyType.Soft));
    }

    /// <summary>
    /// A receipt whose purchase time can be moved, negative seconds being the past, and whose
    /// delivery can be made to throw before the base class does its part.
    /// </summary>
    sealed class Bought(IProduct product) : Receipt(product, isNewlyPurchased: true)
    {
        public bool Fails { get; init; }

        public void MoveTo(int secondsFromNow) => PurchaseTime = DateTime.Now.AddSeconds(secondsFromNow);

        protected override void OnPaywallCompletedInternal(bool expired)
        {
            if (Fails) throw new InvalidOperationException("out of paint");
            base.OnPaywallCompletedInternal(expired);
        }
    }
}
