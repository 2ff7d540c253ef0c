/*
 * Weighs how much the player would like parts for the selected car, and picks those that an offer
 * holds. GetWeightInternal has to run first: it stores the car slot and the list of categories
 * still at stock, which the other methods read. TryCreateOfferProducts shuffles that list and
 * fills products one by one within the budget. Each fill takes the chosen category out of the
 * list, so it shrinks until the next weighing rebuilds it.
 */
using System.Diagnostics.CodeAnalysis;
using System.Text;
using Brakka.Economy;
using Brakka.Garage;
using Halcyra.Commerce;
using Halcyra.Economy;

namespace Brakka.Commerce;

/// <summary>Parts for the car that the player drives: the more places of it are plain, the more he wants some.</summary>
public sealed class CustomizationDesire : DesireImplementation<ModificationOfferProduct, ModificationOfferProductTemplate>
{
    /// <summary>
    /// The pool closes at the first three parts that pass, so the categories at the front of the
    /// shuffled list fill it first.
    /// </summary>
    const int MostCandidates = 3;

    public int MaxCustomizations = 2;

    /// <summary>These are bought level by level, and never offered.</summary>
    public ModificationCategory? UpgradeCategory;

    readonly List<ModificationCategory> improvableCategories = [];
    readonly List<Modification> candidates = [];
    int relevantCategories;
    CarSlot? carSlot;

    public override string NodeName => "CUSTOMIZATION";

    /// <summary>
    /// Only warns: without the category, GetWeightInternal excludes nothing but hidden ones, and
    /// upgrades count like other parts.
    /// </summary>
    public override void Initialize()
    {
        if (!UpgradeCategory.Exists()) Log.Warning($"Upgrade category not set on {((DataAsset)this).Name}.");
    }

    protected override float GetWeightInternal()
    {
        improvableCategories.Clear();
        relevantCategories = 0;
        carSlot = GarageModule.Instance?.SelectedCarSlot;
        if (carSlot is null) return 0;
        foreach (var category in GarageManager.Instance.ModificationCategories)
        {
            if (category.IsHidden || category == UpgradeCategory) continue;
            relevantCategories++;
            // A stock part is counted among the slot's parts, so a category that has one is still
            // plain at a count of 1, and one without at 0.
            int stock = carSlot.GetStockModification(category).Exists() ? 1 : 0;
            if (carSlot.GetModifications(category).Count <= stock) improvableCategories.Add(category);
        }
        // With 6 plain categories of 8 the weight is 0.75; without the cast the whole-number
        // division would give 0.
        return relevantCategories == 0 ? 0 : (float)improvableCategories.Count / relevantCategories;
    }

    protected override bool CanCreateOfferProductsInternal() => carSlot is not null && improvableCategories.Count > 0;

    public override bool TryCreateOfferProducts(int maxPrice, [NotNullWhen(true)] out IReadOnlyList<OfferProduct>? products, out int totalProductValue)
    {
        var made = new List<OfferProduct>();
        totalProductValue = 0;
        improvableCategories.Shuffle();
        // The budget shrinks with each part: of 1000, after one for 600, the next may cost 400 at
        // most. A fill that finds nothing ends the loop, and the parts made before it stay.
        while (made.Count < MaxCustomizations && CanCreateOfferProducts)
        {
            var product = CreateOfferProduct();
            if (!TryFillOfferProduct(product, maxPrice - totalProductValue, out int value)) break;
            made.Add(product);
            totalProductValue += value;
        }
        products = made.Count > 0 ? made : null;
        return products is not null;
    }

    /// <summary>One of the coolest that the price allows, and the next one from another place of the car.</summary>
    protected override bool TryFillOfferProduct(ModificationOfferProduct product, int maxPrice, out int totalSoftValue)
    {
        totalSoftValue = 0;
        candidates.Clear();
        foreach (var category in improvableCategories)
            foreach (var modification in category.ModificationsCoolSorted)
                if (candidates.Count < MostCandidates && PriceOf(modification) is > 0 and var price && price <= maxPrice && IsOfUse(modification)) candidates.Add(modification);
        if (candidates.Count == 0) return false;
        var chosen = Chance.Pick(candidates);
        product.Modification = chosen;
        // Keeps the next fill away from this category. It has to wait until the loop above is
        // done, since a List mustn't change inside its foreach.
        improvableCategories.Remove(chosen.Category!);
        totalSoftValue = PriceOf(chosen);
        return true;
    }

    static int PriceOf(Modification modification) => modification.GetPrice(CurrencyType.Soft, convertIfNecessary: true);

    /// <summary>It fits the car, and the player hasn't got it, neither fitted nor in its box.</summary>
    bool IsOfUse(Modification modification) =>
        !carSlot!.HasModification(modification) && carSlot.Car.Exists() && modification.Compatibility.Fits(carSlot.Car)
        && BrakkaInventory.Instance?.Find<ModificationItem>(item => item.Modification == modification) is null;

    public override void AppendDebug(StringBuilder text)
    {
        base.AppendDebug(text);
        text.Append($"\t* Improvable categories: {improvableCategories.Count}/{relevantCategories}\n");
    }
}
