/*
 * Sets tiers on a badge template and checks what it then shows. Tiers outside the range are held
 * at its ends: 0 shows as 1 and 12 as 10.
 */
using Brakka.Menus;
using Runtime.Ui;

namespace Tests;

public class RankBadgeTests : RuntimeTest
{
    public RankBadgeTests() => HalcyraCore.KickStart();

    [Theory]
    [InlineData(0, 1, false, 0, null)]
    [InlineData(2, 2, true, 0, null)]
    [InlineData(4, 4, true, 2, null)]
    [InlineData(6, 6, true, 3, "Wings6")]
    [InlineData(12, 10, true, 3, "Wings10")]
    public void A_higher_tier_has_more_to_show(int tier, int shown, bool hasCenterStar, int stars, string? background)
    {
        var badge = SceneObject.Instantiate(Assets.Find<GearBadge>("UI/RankBadges/Tier5")!).BaseBadge;
        badge.Level = tier;
        // Level, centre star and bar follow at once, but the single stars are counted only after
        // some frames have run.
        Assert.Equal((shown, hasCenterStar, stars > 0), (badge.Level, badge.IsCenterStarEnabled, badge.StarsBarImage.Object.IsActive));
        Pass(0.1);
        Assert.Equal(stars, badge.StarsRoot.Transform.Children.Count(child => child.Object.IsActive));
        // A disabled background counts as none, whatever sprite it still holds.
        Assert.Equal(background is null ? null : Assets.Find<Sprite>("UI/RankBadges/" + background), badge.BackgroundImage.IsEnabled ? badge.BackgroundImage.Sprite : null);
    }
}
