using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>The name of the game, before anything else. Nothing opens it yet.</summary>
public sealed class TitleScreenMenu : Menu
{
    public HcButton StartButton = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        SupportsBackButton = false;
        StartButton.OnClick.Add(_ => Close());
    }

    protected override void OnGainedFocus()
    {
        base.OnGainedFocus();
        UiEffects.Pulsate(StartButton.Face!, timePerWave: 1.5f, float.PositiveInfinity, new(1.25f));
    }
}
