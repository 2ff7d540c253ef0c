using Brakka.Progression;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>How a challenge is drawn everywhere: its ribbon and its name, and more where there are texts for it.</summary>
public sealed class ChallengeRibbon : ObjectDisplayPanel<Challenge, ChallengeRibbon, ChallengeList>
{
    public Image RibbonImage = null!;
    public Label? ChallengeNameText, QuantityText, XpText, DescriptionText;

    protected override void UpdateUi()
    {
        if (!Item.Exists()) return;
        RibbonImage.Sprite = Item.RibbonSprite;
        Write(ChallengeNameText, Item.Name);
        Write(QuantityText, $"x{Display.OrNull()?.Counts?.GetValueOrDefault(Item) ?? Item.CompletionCount}");
        Write(XpText, $"{Item.XpReward} XP");
        Write(DescriptionText, Item.Description);
    }

    static void Write(Label? label, string text)
    {
        if (label.Exists()) label.Text = text;
    }
}

public sealed class ChallengeList : ObjectDisplay<Challenge, ChallengeRibbon, ChallengeList>
{
    /// <summary>How often each was done in a match; none for the player's whole life.</summary>
    public IReadOnlyDictionary<Challenge, int>? Counts { get; set; }
}
