using Brakka.Rules;
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Tells something over the whole screen while there is nothing to drive. Going back pauses, as it does at the wheel.</summary>
public abstract class MatchNotice : Menu
{
    protected override void OnCreate()
    {
        base.OnCreate();
        UseBackToClose = false;
    }

    protected override void OnBackPressed()
    {
        if (BrakkaGameState.Instance.OrNull() is { RoundManager.IsRoundInProgress: true }) BrakkaGameState.ShowMenu<PauseMenu>();
    }
}
