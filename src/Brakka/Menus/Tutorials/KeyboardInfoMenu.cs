using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Explains the controls of the device in the player's hands.</summary>
public sealed class KeyboardInfoMenu : Menu
{
    public HcButton ContinueButton = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        ContinueButton.OnClick.Add(_ => Close());
    }
}
