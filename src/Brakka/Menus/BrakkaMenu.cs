using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>A menu below the bar that shows who plays, and what he owns.</summary>
public abstract class BrakkaMenu : Menu
{
    public bool UsePlayerProfileBar = true;
}
