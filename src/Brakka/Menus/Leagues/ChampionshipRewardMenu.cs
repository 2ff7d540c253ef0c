/*
 * Shows how a championship ended and lets the player claim the prize. Setting Championship fills
 * the screen; the claim button of PrizeMenu then calls ExtendPrize, which has the record pay out,
 * before the menu is saved and closed.
 */
using Brakka.Leagues;
using Halcyra.Economy;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A season is over: the player's place, and what it brings.</summary>
public sealed class ChampionshipRewardMenu : PrizeMenu
{
    public Label PositionText = null!;
    public Image TrophyImage = null!;

    public Championship? Championship
    {
        get;
        set
        {
            field = value;
            if (value is not null) UpdateUi(value);
        }
    }

    void UpdateUi(Championship championship)
    {
        var record = championship.Record;
        Title = $"{championship.Name} completed!";
        // With nothing pending there is nothing to claim, yet the prize for the team's place is
        // still listed below.
        ClaimButton.Text!.Text = record.PendingPrize is null ? "Continue" : "Claim";
        if (record.TryGetRankingPosition(Career.Instance.Team, out int position)) PositionText.Text = $"You finished <color=orange>#{position}</color>";
        var prize = record.PendingPrize ?? record.GetPrize(Career.Instance.Team);
        PrizeDisplay.SetCurrencies(prize?.Currency ?? []);
        // Must come after SetCurrencies, which removes the lines already there.
        if (record.PrizeCar.OrNull() is { } car) PrizeDisplay.Add(car.Product.OrNull()?.Icon, car.Name);
        TrophyImage.Sprite = ChampionshipManager.Instance.TrophyDatabase.GetPicture(prize, position);
    }

    /// <summary>
    /// Without a championship nothing is paid, and the menu still closes.
    /// </summary>
    protected override void ExtendPrize() => Championship?.Record.ExtendPrizes();

    public override void ShowSample()
    {
        Title = "Scrap League completed!";
        PositionText.Text = "You finished <color=orange>#1</color>";
        PrizeDisplay.SetCurrencies([new(CurrencyType.Soft, 1200), new(CurrencyType.Hard, 10)]);
        TrophyImage.Sprite = ChampionshipManager.Instance.TrophyDatabase.Trophies[1].Icon;
    }
}
