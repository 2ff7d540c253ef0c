/*
 * Shows a level as plain digits: SimpleRankBadge passes its number to the emblem that its base
 * class has made.
 */
using System.Globalization;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Just the number of a level.</summary>
public sealed class SimpleRankBadge : RankBadge<SimpleRankBadgeBase>
{
    public int Level;

    protected override void OnCreate()
    {
        base.OnCreate();
        // Level is read only here; to change the number later, set it on BaseBadge.
        BaseBadge.SetLevel(Level);
    }
}

[FindsParts]
public sealed class SimpleRankBadgeBase : RankBadgeBase
{
    public Label LevelText = null!;

    int level;

    public int Level { get => level; set => SetLevel(value); }

    public void SetLevel(int newLevel)
    {
        level = newLevel;
        LevelText.Text = level.ToString(CultureInfo.InvariantCulture);
    }
}
