using System.Globalization;
using Brakka.Commerce;
using Brakka.Economy;
using Brakka.Storage;
using Halcyra.Commerce;
using Halcyra.Economy;

namespace PowerCut.Trials;

/// <summary>Packs, offers and the removal of ads, one after another: each payment in the store's book has arrived once.</summary>
public sealed class Purchases : Trial
{
    static readonly string book = $"{App.ServicesFolder}/practice-store.txt";

    static BrakkaPlayerProfile Profile => BrakkaPlayerProfile.Instance!;
    static BillingManager Billing => BillingManager.Instance;

    /// <summary>Short, so that hardly any cut comes while nothing is bought.</summary>
    public override double Seconds => 1;

    /// <summary>Before the store has told anything: what it has forgotten must be there.</summary>
    public override string Compare()
    {
        var payments = ReadBook();
        foreach (var (product, count) in payments.Where(payment => payment.IsFinished).CountBy(payment => payment.Product))
            Demand(Profile.Billing.History.GetPurchaseCount(product) >= count, $"{product.Id} was paid and finished {count} times, but isn't there.");
        return $"{payments.Count} payments, {payments.Count(payment => !payment.IsFinished)} still open";
    }

    public override IEnumerator<Wait> Prepare()
    {
        yield return Wait.Until(() => Billing.HasBillerInitialized);
        yield return Wait.Until(() => ReadBook().TrueForAll(payment => payment.IsFinished));
        var paid = ReadBook().ConvertAll(payment => payment.Product);
        foreach (var product in Billing.Products)
            Demand(Profile.Billing.History.GetPurchaseCount(product) == paid.Count(one => one == product), $"{product.Id} was paid {paid.Count(one => one == product)} times.");
        var packs = paid.OfType<CurrencyProduct>().ToArray();
        Demand(BrakkaAdManager.AreAdsRemoved == paid.Exists(product => product is RemoveAdsProduct or BrakkaCurrencyProduct { RemovesAds: true } || IsOffer(product)), "The ads are wrong.");
        foreach (var (type, start) in ((CurrencyType, int)[])[(CurrencyType.Soft, 2400), (CurrencyType.Hard, 20)])
        {
            int expected = start + packs.Sum(pack => pack.GetCurrencyAmount(type)), there = Profile.GetCurrencyAmount(type);
            Demand(there == expected, $"{expected} {type} are paid, and {there} are there.");
            int offered = paid.Where(IsOffer).Index().Sum(offer => ContentOf(offer.Index, type)), inBag = MoneyInBag(type);
            Demand(inBag == offered, $"Offers with {offered} {type} are paid, and {inBag} are in the bag.");
        }
    }

    public override IEnumerator<Wait> Play()
    {
        Console.Submit(FormattableString.Invariant($"store_delay {Chance.Float(0, 0.1f)}"));
        Console.Submit($"store_answer {(Chance.Is(0.8f) ? "pay" : Chance.Is(0.5f) ? "cancel" : "decline")}");
        if (Billing.GetProduct("REMOVE_ADS")!.IsOfUse) Billing.InitiatePurchase("REMOVE_ADS");
        else if (Chance.Is(0.5f) && OfferModule.Instance!.TryCreateOffer(skipCooldown: true, out var offer))
        {
            // An offer that isn't paid leaves its place to the next one.
            Note($"{ReadBook().Count(payment => IsOffer(payment.Product))} {AmountIn(offer, CurrencyType.Soft)} {AmountIn(offer, CurrencyType.Hard)}");
            offer.Accept();
        }
        else Billing.InitiatePurchase(Chance.Pick(Billing.CurrencyProducts));
        yield return Wait.Until(() => !Billing.PendingProduct.Exists());
    }

    static bool IsOffer(Halcyra.Commerce.Product product) => product.Id.StartsWith("OFFER", StringComparison.Ordinal);

    static List<(Halcyra.Commerce.Product Product, bool IsFinished)> ReadBook() =>
        File.Exists(book) ? [.. File.ReadAllLines(book).Select(line => line.Split(' ')).Select(words => (Billing.GetProduct(words[1])!, words[2] == "finished"))] : [];

    static int AmountIn(Offer offer, CurrencyType type) =>
        offer.Products.OfType<CurrencyOfferProduct>().Where(product => product.CurrencyAmount.CurrencyType == type).Sum(product => product.CurrencyAmount.Amount);

    static int MoneyInBag(CurrencyType type) => BrakkaInventory.Instance!.Containers.SelectMany(container => container.Stacks)
        .Select(stack => stack.Item).OfType<CurrencyItem>().Where(item => item.Amount.CurrencyType == type).Sum(item => item.Amount.Amount);

    /// <summary>Of the offer that was paid as the first, the second and so on.</summary>
    static int ContentOf(int number, CurrencyType type) =>
        int.Parse(Notes.Select(note => note.Split(' ')).Last(words => words[0] == $"{number}")[1 + (int)type], CultureInfo.InvariantCulture);
}
