/*
 * Shows one player's figures in the result list. SetPlayer fills everything once and nothing here
 * follows later changes; the fading of the figures is driven from outside through
 * StatsCanvasGroup.
 */
using Brakka.Rules;
using Brakka.Storage;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A player's place in the result of a match.</summary>
[FindsParts]
public sealed class DeathmatchResultRow : Component
{
    public Label PositionText = null!, NameText = null!, KillsText = null!, DeathsText = null!, ScoreText = null!;
    public RankBadgeDisplay RankBadgeDisplay = null!;

    /// <summary>Fades all but place and name.</summary>
    public CanvasGroup StatsCanvasGroup = null!;

    /// <summary>Marks the player of this device.</summary>
    public SceneObject Own = null!;

    public BrakkaPlayerState? Player { get; private set; }

    /// <summary>
    /// The place is given by the caller, counted from 1, and shown as "1."; it is not checked
    /// against the score. Bots get a rank badge too, unlike in the lobby.
    /// </summary>
    public void SetPlayer(BrakkaPlayerState player, int position)
    {
        Player = player;
        Own.IsActive = player.IsLocalPlayer;
        PositionText.Text = $"{position}.";
        NameText.Text = TextTools.NameToRichText(player.Name);
        KillsText.Text = NumberText.Of(player.Kills);
        DeathsText.Text = NumberText.Of(player.Deaths);
        ScoreText.Text = NumberText.Of(player.RankedScore);
        RankBadgeDisplay.Rank = BrakkaPlayerProfileManager.Instance.GetRank(player.Level);
    }
}
