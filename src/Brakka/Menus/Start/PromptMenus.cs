using Halcyra.Menus;

namespace Brakka.Menus;

// Small menus that nothing opens yet.

/// <summary>The name of the game, before anything else.</summary>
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

/// <summary>Stands for the moment in which a store asks for a review.</summary>
public sealed class AskForReviewMenu : Menu
{
    const float Time = 0.5f;

    protected override void OnCreate()
    {
        base.OnCreate();
        HidePreviousMenu = false;
    }

    protected override void OnStart()
    {
        base.OnStart();
        StartRoutine(CloseSoon());
    }

    IEnumerator<Wait> CloseSoon()
    {
        yield return Wait.Seconds(Time);
        Close();
    }
}
