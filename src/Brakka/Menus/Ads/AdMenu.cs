using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Holds the place for a break on the way to the main menu, as long as that takes.</summary>
public sealed class AdMenu : Menu
{
    /// <summary>The first visit of a run goes by without an ad.</summary>
    static bool hasSkippedFirstAd;

    public static Menu? ShowUnlessFirst()
    {
        bool isFirst = !hasSkippedFirstAd;
        hasSkippedFirstAd = true;
        return isFirst || Progression.TutorialManager.IsTutorialInProgress ? null : MenuManager.ActivateMenu<AdMenu>();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SupportsBackButton = false;
    }

    protected override void OnStart()
    {
        base.OnStart();
        var display = new AdDisplay();
        display.OnContinue += Close;
        display.Show();
    }
}
