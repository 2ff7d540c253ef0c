/*
 * Shows an amount in one currency with its icon, and passes on clicks when it has a button. All
 * ways of setting a product or an amount end in one SetAmount, which stores, redraws and then
 * notifies. The currency is looked up by its type in EconomyManager, and the Currency setter
 * changes object and type together, so that they agree.
 */
using System.Globalization;
using Halcyra.Economy;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>An amount of money with its icon: a price, when it has a button.</summary>
[FindsParts]
public class CurrencyBox : Component
{
    public Label CurrencyAmountText = null!;
    public Image? CurrencyIconImage;
    public HcButton? Button;
    public string AmountFormat = "{0:N0}";

    [Setting] CurrencyType currencyType;

    Currency? currency;

    public event Action<CurrencyBox>? OnClicked;
    public event Action<CurrencyBox>? OnAmountChanged;

    public int CurrencyAmount { get; private set; }

    /// <summary>Whose price it shows, if it is one.</summary>
    public IProduct? Product { get; private set; }

    public CurrencyType CurrencyType { get => currencyType; set => SetCurrencyType(value); }

    public Currency? Currency
    {
        get => currency;
        set
        {
            // Null is refused, so a currency can be replaced but not cleared.
            ArgumentNullException.ThrowIfNull(value, "newCurrency");
            (currency, currencyType) = (value, value.CurrencyType);
            OnCurrencyUpdated();
        }
    }

    public void SetProduct(IProduct? product) => SetProduct(product, currencyType);

    public virtual void SetProduct(IProduct? product, CurrencyType type)
    {
        Product = product;
        // No product gives 0. Product is set first, so that listeners to OnAmountChanged already
        // find the new one.
        SetAmount(product?.GetPrice(type) ?? 0, type);
    }

    public void SetAmount(int amount) => SetAmount(amount, currencyType);
    public void SetAmount(CurrencyAmount amount) => SetAmount(amount.Amount, amount.CurrencyType);

    public void SetAmount(int amount, CurrencyType type)
    {
        CurrencyAmount = amount;
        SetCurrencyType(type);
        UpdateUi();
        // Comes last, when amount, currency and text are up to date. It is raised even if the
        // amount is the same as before.
        OnAmountUpdatedInternal();
    }

    /// <summary>
    /// The invariant culture fixes the separators: 12500 becomes "12,500" with the default format.
    /// </summary>
    public virtual void UpdateUi() => CurrencyAmountText.Text = string.Format(CultureInfo.InvariantCulture, AmountFormat, CurrencyAmount);

    /// <summary>Keeps what it has when nobody knows such a currency.</summary>
    public virtual void SetCurrencyType(CurrencyType type)
    {
        if (EconomyManager.Instance.GetCurrency(type).OrNull() is { } found) Currency = found;
    }

    protected override void OnCreate()
    {
        Button.OrNull()?.OnClick.Add(_ => OnClickedInternal());
        // A currency given before creation is kept; otherwise the type from the settings is looked
        // up now.
        if (!currency.Exists()) SetCurrencyType(currencyType);
    }

    protected virtual void OnCurrencyUpdated()
    {
        if (CurrencyIconImage.Exists()) CurrencyIconImage.Sprite = currency!.Icons.Default.Sprite;
    }

    protected virtual void OnClickedInternal() => OnClicked.InvokeEach(this);
    protected virtual void OnAmountUpdatedInternal() => OnAmountChanged.InvokeEach(this);
}
