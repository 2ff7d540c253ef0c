using Halcyra.Economy;

namespace Brakka.Menus;

/// <summary>Packs of dollars and gears, for real money.</summary>
public sealed class ShopMenu : BrakkaMenu
{
    public CurrencyType Category { get; set; }

    /// <summary>The player came here because he couldn't pay something.</summary>
    public bool HasInsufficientFunds { get; set; }
}
