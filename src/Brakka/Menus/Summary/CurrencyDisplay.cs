using System.Globalization;
using Halcyra.Economy;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>An amount of each kind of money.</summary>
[FindsParts]
public sealed class CurrencyDisplay : Component
{
    public Counter SoftCounter = null!, HardCounter = null!;

    public void SetAmountImmediate(CurrencyAmount amount) => CounterOf(amount).SetValueImmediate(amount.Amount);

    /// <summary>Kinds of which there is nothing aren't seen.</summary>
    public void ShowOnly(IEnumerable<CurrencyAmount> amounts)
    {
        foreach (var amount in amounts)
        {
            SetAmountImmediate(amount);
            CounterOf(amount).Object.IsActive = amount.Amount > 0;
        }
    }

    public void AddAmounts(IEnumerable<CurrencyAmount> amounts)
    {
        foreach (var amount in amounts) CounterOf(amount).AddValue(amount.Amount);
    }

    Counter CounterOf(CurrencyAmount amount) => amount.CurrencyType == CurrencyType.Hard ? HardCounter : SoftCounter;
}

/// <summary>A number that counts to where it is going.</summary>
[FindsParts]
public sealed class Counter : Component
{
    public Label ValueText = null!;
    public string ValueTextFormat = "{0:N0}";

    /// <summary>Seconds. What is added meanwhile is reached in the same time.</summary>
    public float CountDuration = 0.5f;

    /// <summary>It counts in a paused game, too.</summary>
    public bool IsUnscaled;

    int start;
    float time;
    bool isCounting;

    public int TargetValue { get; private set; }

    public void AddValue(int amount)
    {
        if (!isCounting) (start, time, isCounting) = (TargetValue, 0, true);
        TargetValue += amount;
    }

    public void SetValueImmediate(int value)
    {
        (TargetValue, isCounting) = (value, false);
        Write(value);
    }

    protected override void Tick()
    {
        if (!isCounting) return;
        time += IsUnscaled ? Clock.UnscaledDelta : Clock.Delta;
        float progress = Math.Min(time / CountDuration, 1);
        isCounting = progress < 1;
        Write(isCounting ? (int)MathF.Round(float.Lerp(start, TargetValue, progress)) : TargetValue);
    }

    void Write(int value) => ValueText.Text = string.Format(CultureInfo.InvariantCulture, ValueTextFormat, value);
}
