using Runtime.Ui;

namespace Brakka.Progression;

/// <summary>Shows a rank: its badge, and its level on it.</summary>
[FindsParts]
public sealed class RankBadgeDisplay : Component
{
    public Image BadgeImage = null!;
    public Label LevelText = null!;

    public Rank? Rank
    {
        get;
        set
        {
            field = value;
            (BadgeImage.Sprite, LevelText.Text) = (value.OrNull()?.Badge, value.Exists() ? $"{value.Level}" : "");
        }
    }
}
