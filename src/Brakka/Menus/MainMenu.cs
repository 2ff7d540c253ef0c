/*
 * Starts a quick match on a fixed level, without naming a mode, when play is pressed, and answers
 * back by asking whether to quit.
 */
using Brakka.Rules;
using Halcyra.Menus;

namespace Brakka.Menus;

public sealed class MainMenu : Menu
{
    public HcButton PlayButton = null!;

    /// <summary>Asks before the game ends.</summary>
    public QuitConfirmationMessagePanel QuitPanel = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        PlayButton.OnClick.Add(_ => QuickMatch.Start("ParkingLot1-Day", modeId: null));
    }

    protected override void OnBackPressed() => MessageBox.Show(QuitPanel);
}
