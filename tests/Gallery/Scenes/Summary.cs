/*
 * Fills the summary menu with fixed values over a running chase: level and currencies, the bar of
 * experience, the list of its sources, and a card for each reward. The numbers are written by hand
 * and must agree with each other.
 */
using Runtime.Ui;

namespace Gallery.Scenes;

/// <summary>What a match has brought, card by card.</summary>
sealed class Summary : MenuScene
{
    /// <summary>
    /// The rewards add up to the 1,840 XP written as gained. Freshness has no text of its own.
    /// </summary>
    static readonly (string Kind, string Color, string Icon, string What, string Reward)[] cards =
    [
        ("Match", "SoftCurrency", "Trophy", "First place", "+900 XP"), ("Challenge", "Bad", "Wreck", "Triple wreck ×2", "+400 XP"), ("Challenge", "Info", "Flag", "Flying start", "+200 XP"),
        ("Daily", "Good", "Calendar", "Third day in a row", "+200 XP"), ("Freshness", "Epic", "Spray", "", "+140 XP"),
    ];

    public override void Build()
    {
        new Chase().Build();
        var menu = Show("UI/Summary");
        Write(menu, ("Progress/Level/Level", 27), ("NextLevel/Level", 28), ("Gained", "+1,840 XP"), ("Total", "3,260/5,000"),
            ("Dollars/Words", "1,450"), ("Gears/Words", 5), ("MoreDollars/Words", "1,450"), ("MoreGears/Words", 5));
        // Shares of the 5,000 XP for the level: 3,260 now is 0.652, and 3,260 - 1,840 = 1,420
        // before the match is 0.284.
        Fill(menu, ("Xp/Value", 0.284f), ("Xp/Change", 0.652f));
        // Sums by source, again 1,840 in all; the 600 for challenges are the cards of 400 and 200.
        foreach (var (from, xp) in ((string, int)[])[("Match", 900), ("Challenges", 600), ("Daily", 200), ("Freshness", 140)])
            AddLine(menu, "Parts", "XpPart", ("From", from), ("Xp", $"+{xp}"));
        foreach (var (kind, color, icon, what, reward) in cards)
        {
            var card = AddLine(menu, "Cards", "RewardCard", ("Kind", kind), ("What", what), ("Reward", reward));
            card.Get<Dye>()!.Hue = Palette.Get(color);
            SetIcon(card, icon);
            // The shade is a second image behind the same name of icon, so both must change
            // together.
            SetIcon(card, icon, "IconShade");
        }
    }
}
