using Brakka.Progression;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A challenge that the player has just done, and the xp that it brings.</summary>
[FindsParts]
public sealed class ChallengeCompletionNotificationDisplay : Component
{
    /// <summary>Seconds that it stays, and in which its xp are counted.</summary>
    public float ShowDuration = 3, CountDuration = 0.5f;

    public Image RibbonImage = null!;
    public Label ChallengeNameText = null!, XpText = null!;

    int xp, shownXp;
    double start;

    public void Show(Challenge challenge)
    {
        (RibbonImage.Sprite, ChallengeNameText.Text) = (challenge.RibbonSprite, challenge.Name);
        (xp, shownXp, start) = (challenge.XpReward, -1, Clock.Time);
        Popping.Show(Object, ShowDuration);
        Tick();
    }

    public void Hide() => Object.IsActive = false;

    protected override void Tick()
    {
        int counted = (int)Maths.Lerp(0, xp, (float)(Clock.Time - start) / CountDuration);
        if (counted != shownXp) XpText.Text = $"+{shownXp = counted} XP";
    }
}

/// <summary>A new rank. While the display is hidden it waits.</summary>
[FindsParts]
public sealed class LeveledUpNotificationDisplay : Component
{
    const float FadeTime = 0.2f;

    public float ShowDuration = 3;
    public RankBadgeDisplay RankBadgeDisplay = null!;
    public Label RankNameText = null!;

    /// <summary>Or waiting to be seen.</summary>
    public bool IsShowing => Object.IsActive;

    public void Show(Rank rank)
    {
        (RankBadgeDisplay.Rank, RankNameText.Text) = (rank, rank.Name);
        Popping.Show(Object, ShowDuration, FadeTime, waits: true);
    }
}
