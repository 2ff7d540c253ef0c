using System.Globalization;
using Brakka.Garage;
using Brakka.Menus;
using Brakka.Storage;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Storage;

namespace PowerCut.Trials;

/// <summary>
/// A player who can't stop buying cars and parts, fitting them, and upgrading. Whenever the power fails, what he has paid and
/// what he owns agree, and no more than the last seconds are lost.
/// </summary>
public sealed class Shopping : Trial
{
    const int Fortune = 400_000, HighLevel = 50;

    /// <summary>Seconds that a cut may cost: those that the auto-saver waits at most, and one to write.</summary>
    const double MostLost = 11;

    static BrakkaPlayerProfile Profile => BrakkaPlayerProfile.Instance!;
    static int Money => Profile.GetCurrencyAmount(CurrencyType.Soft);
    static GarageModule Garage => Profile.Garage;

    public override double Seconds => 14;

    /// <summary>What everything that he has, or that is on its way to him, has cost.</summary>
    static int Goods => Garage.CarSlots.CarSlots.Sum(PriceOf) + ShopManager.Instance.GetReceipts().Sum(receipt => receipt.Product.GetPrice(CurrencyType.Soft));

    static int PriceOf(CarSlot slot) => slot.Car!.Product!.GetPrice(CurrencyType.Soft) + slot.Modifications.Where(part => !slot.StockModifications.Contains(part)).Sum(PriceOf);

    static int PriceOf(Modification part)
    {
        if (part is not UpgradeModification upgrade) return part.GetPrice(CurrencyType.Soft);
        int sum = GarageManager.Instance.GetModificationTemplate(part.Id)!.GetPrice(CurrencyType.Soft);
        var step = (UpgradeModification)Modification.Instantiate(part, ModificationInstanceType.Instance)!;
        for (int level = 1; level < upgrade.Level; level++)
        {
            step.SetLevel(level);
            sum += step.GetPrice(CurrencyType.Soft);
        }
        return sum;
    }

    public override string Compare()
    {
        var notes = Notes.Select(line => line.Split(' ').Select(word => double.Parse(word, CultureInfo.InvariantCulture)).ToArray()).ToArray();
        if (notes.Length == 0)
        {
            Profile.SetLevel(HighLevel, resetXp: true);
            Profile.Economy.SetCurrencyAmount(CurrencyType.Soft, Fortune);
            PlayerProfileManager.IsSavePending = true;
            return "begins";
        }
        Demand(Money + Goods == Fortune, $"He has paid {Fortune - Money}, and owns what costs {Goods}.");
        int begin = notes.Length - 1;
        while (begin > 0 && notes[begin - 1][0] <= notes[begin][0]) begin--; // The game's clock begins anew with each start.
        double sure = notes.Skip(begin).Where(note => note[0] < notes[^1][0] - MostLost).Select(note => note[1]).LastOrDefault();
        Demand(Goods >= sure, $"{MostLost} seconds before the cut he had bought for {sure}, and has {Goods}.");
        return $"{Garage.CarSlots.CarSlots.Count} cars, {Garage.CarSlots.CarSlots.Sum(slot => slot.Modifications.Count)} parts for {Goods}";
    }

    public override IEnumerator<Wait> Play()
    {
        if (Garage.CarSlots.CarSlots.Count < CarManager.Instance.ListedCars.Count) yield return Wait.For(BuyCar());
        yield return Wait.For(Drive());
        for (int i = 0; i < 3; i++) yield return Wait.For(BuyPart());
        yield return Wait.For(Upgrade());
    }

    static void Write() => Note(string.Create(CultureInfo.InvariantCulture, $"{Clock.UnscaledTime:0.00} {Goods}"));

    static IEnumerator<Wait> BuyCar()
    {
        yield return Press("CarShopButton");
        yield return Wait.RealSeconds(0.5);
        var menu = (GarageMenu)MenuManager.TopMenu!;
        menu.CarSelector.Carousel.SetSelectedNode(Chance.Int(menu.CarSelector.Cars.Count));
        yield return Wait.RealSeconds(0.3);
        yield return Press("SoftPrice", "SoftPrice");
        Write();
        menu.Close();
        yield return Wait.RealSeconds(0.4);
    }

    static IEnumerator<Wait> Drive()
    {
        yield return Press("GarageButton");
        yield return Wait.RealSeconds(0.5);
        var menu = (GarageMenu)MenuManager.TopMenu!;
        menu.CarSelector.Carousel.SetSelectedNode(Chance.Int(menu.CarSelector.Cars.Count));
        yield return Wait.RealSeconds(0.2);
        if (menu.SelectCarButton.Object.IsActive) yield return Press("SelectCarButton");
        menu.Close();
        yield return Wait.RealSeconds(0.4);
    }

    /// <summary>Or fits it, when he has it already.</summary>
    static IEnumerator<Wait> BuyPart()
    {
        yield return Press("CustomizeButton");
        var drawers = GarageManager.Instance.ModificationGroups.Where(group => group.NavigationMode == NavigationMode.Drawer).ToList();
        var menu = (CustomizationMenu)MenuManager.TopMenu!;
        menu.ShowModificationGroup(Chance.Pick(drawers));
        yield return Wait.RealSeconds(0.5);
        var parts = GarageManager.GetCompatibleModifications(menu.CarTemplate!, menu.ModGroup!);
        menu.SelectModification(parts[Chance.Int(parts.Count)]);
        yield return Wait.RealSeconds(0.1);
        if (menu.FitBoxSlidePanel.Show) yield return Press("FitButton");
        else if (menu.MultiPriceBox.PurchaseMode == PurchaseMode.Default && menu.MultiPriceBox.FirstPrice.Exists()) yield return Press("SoftPrice", "SoftPrice");
        Write();
        menu.Close();
        yield return Wait.RealSeconds(0.4);
    }

    static IEnumerator<Wait> Upgrade()
    {
        yield return Press("UpgradeButton");
        yield return Wait.RealSeconds(0.5);
        var menu = (CustomizationMenu)MenuManager.TopMenu!;
        menu.SelectModification(menu.ModGroup!.Modifications[Chance.Int(menu.ModGroup.Modifications.Count)]);
        for (int i = 0; i < 4 && menu.ModificationUpgradeDisplay.BuyButton.Interactable; i++)
        {
            yield return Press("UpgradeCurrencyBox");
            Write();
        }
        menu.Close();
        yield return Wait.RealSeconds(0.4);
    }
}
