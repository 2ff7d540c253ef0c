/*
 * Draws a challenge's ribbon sprite and name whenever one is assigned; null clears both, and later
 * changes to the challenge itself are not followed.
 */
using Runtime.Ui;

namespace Brakka.Progression;

/// <summary>How a challenge is drawn everywhere.</summary>
[FindsParts]
public sealed class ChallengeRibbon : Component
{
    public Image RibbonImage = null!;
    public Label ChallengeNameText = null!;

    public Challenge? Challenge
    {
        get;
        set
        {
            field = value;
            (RibbonImage.Sprite, ChallengeNameText.Text) = (value.OrNull()?.RibbonSprite, value.OrNull()?.Name ?? "");
        }
    }
}
