namespace Brakka.Menus;

/// <summary>How fresh the garage is, over the menu in which that changes.</summary>
public sealed class GarageFreshnessBox : Component
{
    /// <summary>The only one; none while no group wants it.</summary>
    public static GarageFreshnessBox? Instance { get; private set; }
}
