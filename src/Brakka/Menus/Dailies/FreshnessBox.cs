namespace Brakka.Menus;

/// <summary>How fresh the garage is. Opened, it says what that is good for.</summary>
public class FreshnessBox : ExpandableBox;
