/*
 * Adds a rank badge and the kind of player to a lobby row. SetPlayer keeps the player and listens
 * for changes of level, each of which redraws the row through UpdateUi, until OnRemoved ends that.
 */
using Brakka.Rules;
using Brakka.Storage;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Also shows a player's rank, and who of them is the host or the computer.</summary>
public sealed class BrakkaLobbyPlayerRow : LobbyPlayerRow
{
    public Label PlayerTypeText = null!;
    public Image PlayerTypeImage = null!;
    public RankBadgeDisplay RankBadgeDisplay = null!;
    public Sprite? HumanPlayerIcon, BotPlayerIcon, HostPlayerIcon;

    BrakkaPlayerState? player;

    public override void SetPlayer(PlayerState newPlayer)
    {
        // Set before the base call, so that a redraw from there already finds the new player.
        // Another kind of player leaves null, and UpdateUi then stops after the base part.
        player = newPlayer as BrakkaPlayerState;
        if (player.Exists()) player.OnLevelChanged += OnLevelChanged;
        base.SetPlayer(newPlayer);
    }

    protected override void OnRemoved()
    {
        if (player.Exists()) player.OnLevelChanged -= OnLevelChanged;
    }

    void OnLevelChanged(int level) => UpdateUi();

    public override void UpdateUi()
    {
        base.UpdateUi();
        if (!player.Exists()) return;
        // Bots get no rank. Below, bot is tested before host, and host before human.
        RankBadgeDisplay.Rank = player.IsBot ? null : BrakkaPlayerProfileManager.Instance.GetRank(player.Level);
        (PlayerTypeImage.Sprite, PlayerTypeText.Text) =
            player.IsBot ? (BotPlayerIcon, "Bot") : player.IsHost ? (HostPlayerIcon, "Host") : (HumanPlayerIcon, player.IsLocalPlayer ? "You" : "Player");
    }
}
