/*
 * Shows one player on the scoreboard. SetPlayer sets what stays the same, such as name and kind,
 * and Tick reads the changing numbers again each time through UpdateNumbers, so no events are
 * needed.
 */
using Brakka.Rules;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A player on the scoreboard.</summary>
[FindsParts]
public sealed class PlayerRow : Component
{
    public Label PlayerNameText = null!, ScoreText = null!, KillsText = null!, DeathsText = null!, PingText = null!;

    /// <summary>Humans have a level, bots an icon in the colour of their team.</summary>
    public SceneObject RankShield = null!;
    public Label LevelText = null!;
    public Image PlayerIconImage = null!;

    /// <summary>Marks the player of this device.</summary>
    public SceneObject Own = null!;
    public Color OwnColor = Color.White;

    public BrakkaPlayerState? Player { get; private set; }

    public void SetPlayer(BrakkaPlayerState player)
    {
        Player = player;
        PlayerNameText.Text = TextTools.NameToRichText(player.Name);
        Own.IsActive = player.IsLocalPlayer;
        // Other rows keep the colour that their label came with.
        if (player.IsLocalPlayer) PlayerNameText.Color = OwnColor;
        RankShield.IsActive = !player.IsBot;
        PlayerIconImage.Object.IsActive = player.IsBot;
        UpdateNumbers(player);
    }

    protected override void Tick()
    {
        // When the player is gone, the last numbers stay until the row itself is removed.
        if (Player.Exists()) UpdateNumbers(Player);
    }

    /// <summary>
    /// Also called by SetPlayer, so that the row is filled before its first tick. A bot's colour is
    /// read again each time and follows a change of team; a human has his level there instead.
    /// </summary>
    void UpdateNumbers(BrakkaPlayerState player)
    {
        ScoreText.Text = NumberText.Of(player.RankedScore);
        KillsText.Text = NumberText.Of(player.Kills);
        DeathsText.Text = NumberText.Of(player.Deaths);
        PingText.Text = NumberText.Of(player.Ping);
        if (player.IsBot) PlayerIconImage.Color = player.Color.OnDark();
        else LevelText.Text = NumberText.Of(player.Level);
    }
}
