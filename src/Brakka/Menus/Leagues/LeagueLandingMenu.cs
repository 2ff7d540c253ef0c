using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Every way into the championship begins here. It shows nothing itself.</summary>
public sealed class LeagueLandingMenu : Menu
{
    protected override void OnStart()
    {
        base.OnStart();
        Close();
    }
}
