/*
 * Setting Rank writes the level and swaps the badge object beneath BadgeRoot; a missing rank
 * clears both.
 */
using Brakka.Progression;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Shows a rank: its badge, and its level on it.</summary>
[FindsParts]
public sealed class RankBadgeDisplay : Component
{
    public Transform BadgeRoot = null!;
    public Label LevelText = null!;

    SceneObject? badge, template;

    public Rank? Rank
    {
        get;
        set
        {
            field = value;
            LevelText.Text = value.Exists() ? $"{value.Level}" : "";
            ShowBadge(value.OrNull()?.BadgeTemplate);
        }
    }

    void ShowBadge(SceneObject? newTemplate)
    {
        // Ranks that share a template keep the badge already made, and only the level text
        // changes.
        if (newTemplate == template) return;
        badge.OrNull()?.Destroy();
        template = newTemplate;
        badge = template.Exists() ? SceneObject.Instantiate(template, BadgeRoot) : null;
    }
}
