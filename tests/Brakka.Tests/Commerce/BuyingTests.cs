/*
 * Buys from a practice store and checks that payments and goods agree, also after a restart, a
 * late answer or the loss of a profile. The store's book is a text file with one line for each
 * payment: id, product and state, where open becomes finished once the goods are saved. The tests
 * start a purchase through Billing, let time pass, and compare the book with the balance;
 * StartAgain stands for the next launch.
 */
using Brakka.Commerce;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Storage;

namespace Tests.Commerce;

public class BuyingTests : StoreTest
{
    static string BookPath => $"{App.ServicesFolder}/practice-store.txt";
    static string Book => File.Exists(BookPath) ? File.ReadAllText(BookPath) : "";

    /// <summary>
    /// A purchase under way takes the menus away, and each way it can end has to bring them back.
    /// </summary>
    static bool CanUseMenus => Restraint.Menus.Value > 0;

    /// <summary>The store remembers a payment of which the game may have heard or not.</summary>
    static void Pay(string id, string productId)
    {
        Directory.CreateDirectory(App.ServicesFolder);
        File.AppendAllText(BookPath, $"{id} {productId} open\n");
    }

    [Fact]
    public void The_store_forgets_a_payment_only_when_the_goods_lie_on_the_disk()
    {
        int before = Dollars;
        // This save holds the old balance, so its end must not count as proof that the goods
        // bought meanwhile are on the disk.
        PlayerProfileManager.IsSavePending = true;
        Pass(0.02); // A save without the goods is on its way.
        Billing.InitiatePurchase("DOLLARS_10");
        while (Dollars == before) Pass(0.02);
        // The dollars are in the profile in memory but not yet saved: a crash now would lose them,
        // so the payment has to stay open.
        Assert.EndsWith("DOLLARS_10 open\n", Book);
        Settle();
        Assert.EndsWith("DOLLARS_10 finished\n", Book);
        Assert.True(BrakkaAdManager.AreAdsRemoved);
        StartAgain();
        Assert.Equal((before + 5750, true), (Dollars, BrakkaAdManager.AreAdsRemoved));
    }

    [Fact]
    public void What_was_paid_comes_exactly_once_whenever_the_game_died()
    {
        int before = Dollars;
        // Only the book knows of this payment, so the next start has to give the goods.
        Pay("first", "DOLLARS_2");
        StartAgain();
        Assert.Equal(before + 1000, Dollars);
        File.WriteAllText(BookPath, Book.Replace("finished", "open")); // Died before the store heard of it.
        StartAgain();
        // The profile already has the payment named first, so the store is told again but no
        // second 1000 is added.
        Assert.Equal(before + 1000, Dollars);
        Assert.EndsWith("DOLLARS_2 finished\n", Book);
    }

    [Fact]
    public void A_profile_that_is_never_written_leaves_the_payment_to_the_next_one()
    {
        PlayerProfileManager.Instance.DeleteProfile(Profile);
        Billing.InitiatePurchase("DOLLARS_2");
        Settle();
        // The deleted profile can't bring the goods to the disk, so the payment waits for the new
        // profile, which begins with 2400.
        Assert.EndsWith("DOLLARS_2 open\n", Book);
        StartAgain();
        Assert.Equal(2400 + 1000, Dollars);
    }

    [Theory]
    [InlineData("cancel", PurchaseFailureReason.UserCancelled)]
    [InlineData("decline", PurchaseFailureReason.PaymentDeclined)]
    public void Who_doesnt_pay_gets_his_menus_back_and_is_told_why(string answer, PurchaseFailureReason expected)
    {
        var reasons = new List<PurchaseFailureReason>();
        BillingManager.OnPurchaseFailed += (_, reason) => reasons.Add(reason);
        Say($"store_answer {answer}");
        Billing.InitiatePurchase("GEARS_5");
        Assert.False(CanUseMenus);
        Settle();
        Assert.True(CanUseMenus);
        Assert.Equal([expected], reasons);
        Assert.Equal((20, ""), (Profile.GetCurrencyAmount(CurrencyType.Hard), Book));
    }

    [Fact]
    public void A_silent_store_keeps_nobody_and_its_late_yes_still_counts()
    {
        var reasons = new List<PurchaseFailureReason>();
        BillingManager.OnPurchaseFailed += (_, reason) => reasons.Add(reason);
        int before = Dollars;
        Say("store_delay 20");
        Billing.InitiatePurchase("DOLLARS_2");
        // The answer takes 20, but the menus are back between 9 and 11. After 9 + 2 + 10 = 21 the
        // late yes has come.
        Pass(9);
        Assert.False(CanUseMenus);
        Pass(2);
        Assert.True(CanUseMenus);
        // The menus are free again, but the first purchase is still open, so a second one is
        // refused.
        Billing.InitiatePurchase("DOLLARS_5");
        Assert.Equal([PurchaseFailureReason.ExistingPurchasePending], reasons);
        Scenes.Load("Transition");
        Pass(10);
        Assert.Equal(before + 1000, Dollars);
        Say("store_delay 0");
        Billing.InitiatePurchase("DOLLARS_5");
        Settle();
        Assert.Equal(before + 1000 + 2750, Dollars);
    }

    [Fact]
    public void What_one_has_for_good_comes_back_and_isnt_sold_twice()
    {
        Billing.InitiatePurchase("DOLLARS_2");
        Settle();
        Billing.InitiatePurchase("REMOVE_ADS");
        Settle();
        string book = Book;
        // Without saves the profile begins anew at 2400. The dollars were finished and don't
        // return; the lack of ads is owned for good and does.
        Directory.Delete($"{App.DataFolder}/Saves", recursive: true);
        StartAgain();
        Assert.Equal((2400, true), (Dollars, BrakkaAdManager.AreAdsRemoved));
        Billing.InitiatePurchase("REMOVE_ADS");
        Settle();
        Assert.Equal(book, Book);
        Assert.True(CanUseMenus);
    }

    [Fact]
    public void Goods_that_cant_be_given_now_are_given_after_another_start()
    {
        var pack = (BrakkaCurrencyProduct)Billing.GetProduct("DOLLARS_2")!;
        // Without Prices the goods can't be given although they are paid for. The purchase must
        // then not be counted, or the next start would have nothing left to give.
        pack.Prices = null!;
        Billing.InitiatePurchase(pack);
        Settle();
        Assert.True(CanUseMenus);
        Assert.EndsWith("DOLLARS_2 open\n", Book);
        Assert.Equal(0, Profile.Billing.History.GetPurchaseCount(pack));
        StartAgain();
        Assert.Equal(2400 + 1000, Dollars);
    }
}
