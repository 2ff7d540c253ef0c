/*
 * Presents the rank of a newly reached level: it fills in badge and name first, then triggers the
 * animation and plays the sound, so that both begin with the new rank in place.
 */
using Brakka.Storage;
using Halcyra.Devices;
using Runtime.Animation;
using Runtime.Sound;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Celebrates a new level. Its animation says when the summary goes on.</summary>
[FindsParts]
public sealed class LevelUpNotification : Component
{
    public Animator Animator = null!;
    public RankBadgeDisplay RankBadgeDisplay = null!;
    public Label RankNameText = null!;
    public SoundClip? ShowSound;
    public string ShowTriggerName = "Leveled up";

    public void Show(int newLevel)
    {
        RankBadgeDisplay.Rank = BrakkaPlayerProfileManager.Instance.GetRank(newLevel);
        // A level without a rank leaves the name blank.
        RankNameText.Text = RankBadgeDisplay.Rank.OrNull()?.Name ?? "";
        Animator.SetTrigger(ShowTriggerName);
        AudioManager.PlayClip2D(ShowSound);
    }
}
