/*
 * Shows the name, colour, place, health and level of one player. SetPlayer reads them all at once
 * and nothing here refreshes them, so later changes need another call.
 */
using Brakka.Rules;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Who wrecked the player, while the camera rides along with him.</summary>
public sealed class DeathCamMenu : MatchNotice
{
    public Label NameText = null!, PositionText = null!, HealthText = null!, LevelText = null!;
    public Image IconImage = null!;
    public SceneObject RankShield = null!;

    public BrakkaPlayerState? Player { get; private set; }

    public void SetPlayer(BrakkaPlayerState player)
    {
        Player = player;
        NameText.Text = TextTools.NameToRichText(player.Name);
        IconImage.Color = player.Color.OnDark();
        // No match gives -1, and any place below 1 hides the label.
        int position = BrakkaGameState.Instance.OrNull()?.GetRankingPosition(player) ?? -1;
        PositionText.Object.IsActive = position > 0;
        PositionText.Text = $"{position}/{BrakkaGameState.Instance.OrNull()?.Players.Count}";
        // A player without a car has a health of 0.
        HealthText.Text = NumberText.Of(player.Car.OrNull()?.Health ?? 0);
        RankShield.IsActive = !player.IsBot;
        LevelText.Text = NumberText.Of(player.Level);
    }
}
