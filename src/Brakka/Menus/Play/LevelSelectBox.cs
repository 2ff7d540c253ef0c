/*
 * Lets the player pick a level in a carousel and shows its name, description and picture.
 * SetLevels replaces the list and clears the choice; the carousel then reports an index, which the
 * handler turns into a level for SetLevel. Others read the result from SceneInfo.
 */
using Halcyra.Menus;
using Halcyra.World;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Chooses an arena by its picture.</summary>
[FindsParts]
public sealed class LevelSelectBox : Component
{
    public Carousel Carousel = null!;
    public Label LevelTitleText = null!, LevelDescriptionText = null!;
    public Image LevelImage = null!;

    SceneInfo[] levels = [];

    public SceneInfo[] Levels { get => levels; set => SetLevels(value, selectRandomLevel: false); }

    /// <summary>The one that is chosen; none without levels.</summary>
    public SceneInfo? SceneInfo { get; private set; }

    public void SetLevels(SceneInfo[] newLevels, bool selectRandomLevel)
    {
        // Before the carousel is touched, because its handler looks up the reported index in this
        // array.
        levels = newLevels;
        SetLevel(null);
        // A random place is drawn only from a list that has entries; otherwise the start is 0.
        Carousel.SetCapacity(levels.Length, selectRandomLevel && levels.Length > 0 ? Chance.Int(levels.Length) : 0);
    }

    /// <summary>Stays where it is if the level isn't offered.</summary>
    public void Select(SceneInfo? level)
    {
        Carousel.SetSelectedNode(Array.IndexOf(levels, level));
        Carousel.SkipLerping();
    }

    protected override void OnCreate() => Carousel.OnSelectionChanged += index => SetLevel(levels[index]);

    /// <summary>
    /// Null empties the display, so no details of a level from the former list remain.
    /// </summary>
    void SetLevel(SceneInfo? level)
    {
        SceneInfo = level;
        LevelTitleText.Text = level.OrNull()?.DisplayName ?? "N/A";
        LevelDescriptionText.Text = level.OrNull()?.Description ?? "";
        LevelImage.Sprite = level.OrNull()?.Image;
        SceneManager.Instance.Foresee(level);
    }
}
