/*
 * Two notices that pop up a text for a while over the match: one for plain messages and a single
 * winner, one for a winning team or a draw. Their public methods just choose words and colour; one
 * method in each class sets the label and then starts the popping.
 */
using Brakka.Rules;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A few words over the whole screen. New ones take the place of the last.</summary>
public sealed class NotificationMenu : MatchNotice
{
    const float StayTime = 2.5f;

    public Label Text = null!;
    public string WinnerTextFormat = "{0} WON!";

    public void ShowWreckedNotification() => ShowNotification("You're wrecked!");
    public void ShowContactTimerExpiredNotification() => ShowNotification("Your contact timer expired!");

    /// <summary>
    /// On the winner's own device this reads "YOU WON!", elsewhere it has his name.
    /// </summary>
    public void ShowWinnerNotification(BrakkaPlayerState winner) =>
        ShowNotification(string.Format(WinnerTextFormat, winner.IsLocalPlayer ? "YOU" : TextTools.NameToRichText(winner.Name)));

    public void ShowNotification(string text)
    {
        Text.Text = text;
        Popping.Show(Text.Object, StayTime);
    }
}

/// <summary>Who won a match of teams.</summary>
public sealed class WinningTeamMenu : MatchNotice
{
    const float StayTime = 2.5f;

    public Label Text = null!;
    public string WinningTeamTextFormat = "{0} won!", DrawText = "Draw!";
    public Color DrawColor = new(0.5f, 0.5f, 0.5f);

    public void SetWinningTeam(Team team) => Show(string.Format(WinningTeamTextFormat, team.Name), team.Color);
    public void SetDraw() => Show(DrawText, DrawColor);

    /// <summary>
    /// A win takes the team's colour for the outline, a draw the grey of DrawColor.
    /// </summary>
    void Show(string text, Color color)
    {
        (Text.Text, Text.OutlineColor) = (text, color);
        Popping.Show(Text.Object, StayTime);
    }
}
