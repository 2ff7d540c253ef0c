namespace Brakka.Menus;

/// <summary>What the garage is open for.</summary>
public enum GarageMode
{
    /// <summary>The player's own cars.</summary>
    Default,

    /// <summary>Those that he doesn't have.</summary>
    Shop,

    /// <summary>Those of them that he can pay.</summary>
    FirstCarPurchase,
}
