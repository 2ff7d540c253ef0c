/*
 * Builds a badge whose parts depend on its tier. GearBadge holds the sprites and the level; once
 * its base class has made the emblem, UpdateDisplay hands them over. GearBadgeBase turns the level
 * into a centre star, a row of up to three small stars and a background, and makes the small stars
 * as copies of a template.
 */
using System.Numerics;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A gear with stars: the higher its tier, from 1 to 10, the more there is to see.</summary>
public sealed class GearBadge : RankBadge<GearBadgeBase>
{
    public Sprite? BackgroundSprite, CenterStarSprite, StarSprite;
    public int Level = 1;

    /// <summary>
    /// Has to be called again after a change to the sprites or the level, as these are plain
    /// fields. Before the emblem exists it does nothing, and OnCreate makes up for that.
    /// </summary>
    public void UpdateDisplay()
    {
        if (!BaseBadge.Exists()) return;
        BaseBadge.SetGearSprite(BackgroundSprite);
        BaseBadge.SetCenterStarSprite(CenterStarSprite);
        BaseBadge.SetStarSprite(StarSprite);
        BaseBadge.SetLevel(Level);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        UpdateDisplay();
    }
}

[FindsParts]
public sealed class GearBadgeBase : RankBadgeBase
{
    const int MaxLevel = 10, MaxStars = 3;

    /// <summary>The highest tier without a background.</summary>
    const int LastPlainLevel = 5;

    public Image BackgroundImage = null!, GearImage = null!, CenterStarImage = null!, StarsBarImage = null!, StarTemplate = null!;
    public Rect StarsRoot = null!;

    /// <summary>One for each tier above the plain ones.</summary>
    public Sprite[] BackgroundSprites = [];

    int level;

    public Image[] Stars { get; private set; } = [];

    public int Level { get => level; set => SetLevel(value); }

    public bool IsCenterStarEnabled { get => CenterStarImage.Object.IsActive; set => CenterStarImage.Object.IsActive = value; }

    public void SetLevel(int tier)
    {
        // Values outside the range are pulled to its ends: 0 becomes 1, and 12 becomes 10.
        level = Math.Clamp(tier, 1, MaxLevel);
        IsCenterStarEnabled = level > 1;
        // Tier 1 has the bare gear and tier 2 adds the centre star. Tiers 3, 4 and 5 add one, two
        // and three small stars, and from there on the count stays at three.
        SetStarCount(Math.Clamp(level - 2, 0, MaxStars));
        BackgroundImage.IsEnabled = level > LastPlainLevel;
        // Tier 6 takes index 0 and tier 10 index 4, so the array needs five sprites.
        if (BackgroundImage.IsEnabled) BackgroundImage.Sprite = BackgroundSprites[level - LastPlainLevel - 1];
    }

    public void SetGearSprite(Sprite? sprite) => GearImage.Sprite = sprite;

    public void SetCenterStarSprite(Sprite? sprite) => CenterStarImage.Sprite = sprite;

    public void SetStarSprite(Sprite? sprite)
    {
        // The template gets the sprite too, so that stars made later also carry it.
        StarTemplate.Sprite = sprite;
        foreach (var star in Stars) star.Sprite = sprite;
    }

    /// <summary>
    /// Replaces all stars instead of adding or removing the difference, so references taken from
    /// Stars earlier are no longer good.
    /// </summary>
    public void SetStarCount(int count)
    {
        foreach (var star in Stars) star.Object.Destroy();
        StarsBarImage.Object.IsActive = count > 0;
        Stars = [.. Enumerable.Range(0, count).Select(_ => CreateStar())];
    }

    protected override void OnCreate() => StarTemplate.Object.IsActive = false;

    Image CreateStar()
    {
        var star = SceneObject.Instantiate(StarTemplate, StarsRoot.Transform);
        (star.Transform.LocalPosition, star.Transform.LocalScale) = (Vector3.Zero, Vector3.One);
        // The template is switched off in OnCreate and a copy takes over that state, so it has to
        // be switched on.
        star.Object.IsActive = true;
        return star;
    }
}
