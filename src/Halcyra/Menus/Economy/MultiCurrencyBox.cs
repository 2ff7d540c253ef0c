/*
 * Spreads a product's prices or a set of amounts over several currency boxes, each found by its
 * CurrencyType. SetProduct goes through the values of the enum, SetAmount through a single one,
 * and both pass over a currency without a box. OnCreate listens to the boxes, so that their clicks
 * and changes come out as events of this component.
 */
using System.Diagnostics.CodeAnalysis;
using Halcyra.Economy;

namespace Halcyra.Menus;

/// <summary>A box for each currency: the prices of a product, or what somebody gets.</summary>
public class MultiCurrencyBox : Component
{
    public CurrencyBox[] CurrencyBoxes = [];

    public event Action<CurrencyBox>? OnCurrencyBoxClicked;
    public event Action<CurrencyBox>? OnCurrencyBoxAmountChanged;

    public IProduct? Product { get; private set; }

    /// <summary>
    /// The first box of a type wins; null if there is none.
    /// </summary>
    public CurrencyBox? GetCurrencyBox(CurrencyType type) => Array.Find(CurrencyBoxes, box => box.CurrencyType == type);

    public bool TryGetCurrencyBox(CurrencyType type, [NotNullWhen(true)] out CurrencyBox? box)
    {
        box = GetCurrencyBox(type);
        return box.Exists();
    }

    public virtual void SetProduct(IProduct? product)
    {
        Product = product;
        foreach (var type in Enum.GetValues<CurrencyType>())
            if (TryGetCurrencyBox(type, out var box)) SetProduct(product, box);
    }

    protected virtual void SetProduct(IProduct? product, CurrencyBox box) => box.SetProduct(product, box.CurrencyType);

    public void SetAmount(CurrencyAmount amount) => SetAmount(amount.Amount, amount.CurrencyType);
    public void SetAmount(int amount, CurrencyType type) => GetCurrencyBox(type).OrNull()?.SetAmount(amount, type);

    /// <summary>
    /// Null counts as empty. Boxes whose currency isn't in the list keep what they show.
    /// </summary>
    public void SetAmounts(CurrencyAmount[]? amounts)
    {
        foreach (var amount in amounts ?? []) SetAmount(amount);
    }

    protected override void OnCreate()
    {
        foreach (var box in CurrencyBoxes)
        {
            // A box that isn't the one found for its own type is a duplicate: it gets the warning
            // and no handlers, so its clicks aren't passed on.
            if (GetCurrencyBox(box.CurrencyType) != box)
            {
                Log.Warning($"MultiCurrencyBox \"{Object.Name}\" contains several currency boxes for currency type \"{box.CurrencyType}\"!");
                continue;
            }
            box.OnClicked += OnCurrencyBoxClickedInternal;
            box.OnAmountChanged += OnCurrencyBoxAmountChangedInternal;
        }
    }

    protected virtual void OnCurrencyBoxAmountChangedInternal(CurrencyBox box) => OnCurrencyBoxAmountChanged.InvokeEach(box);
    protected virtual void OnCurrencyBoxClickedInternal(CurrencyBox box) => OnCurrencyBoxClicked.InvokeEach(box);
}
