/*
 * Fills a card with the level, both currencies and the last day of play of one profile; Show can
 * be called again to replace them.
 */
using System.Globalization;
using Brakka.Storage;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A saved game to choose: how far it is, and when it was played.</summary>
[FindsParts]
public sealed class ProfileCard : Component
{
    public Label LevelText = null!, DollarText = null!, GearText = null!, DayText = null!;

    public HcButton Button => Get<HcButton>()!;

    public void Show(PlayerProfile profile)
    {
        // A profile of another type has no level and leaves the text blank.
        LevelText.Text = $"{(profile as BrakkaPlayerProfile)?.Level}";
        DollarText.Text = $"{profile.GetCurrencyAmount(CurrencyType.Soft):N0}";
        GearText.Text = $"{profile.GetCurrencyAmount(CurrencyType.Hard):N0}";
        // The invariant culture keeps day and month names English, like the words before them.
        DayText.Text = $"Last played {profile.LastStartup.ToString("dddd, d MMMM", CultureInfo.InvariantCulture)}";
    }
}
