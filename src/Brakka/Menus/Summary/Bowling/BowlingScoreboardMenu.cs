using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.Sessions;

namespace Brakka.Menus;

/// <summary>What a turn has brought. From here it goes on to the next one, or out.</summary>
public abstract class BowlingScoreboardMenu : Menu
{
    public HcButton ContinueButton = null!, QuitButton = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        ContinueButton.OnClick.Add(_ => BowlingGameState.Instance.OrNull()?.RequestStartNextRound());
        QuitButton.OnClick.Add(_ => NetplayManager.Disconnect());
    }
}
