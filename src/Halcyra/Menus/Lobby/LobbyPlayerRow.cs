using Halcyra.Sessions;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>One player in the lobby.</summary>
[FindsParts]
public class LobbyPlayerRow : Component
{
    public Label PlayerNameText = null!;

    /// <summary>Seen in the row of this device's player.</summary>
    public SceneObject? Own;

    public PlayerState? Player { get; private set; }

    public virtual void SetPlayer(PlayerState player)
    {
        Player = player;
        UpdateUi();
    }

    public virtual void UpdateUi()
    {
        if (!Player.Exists()) return;
        PlayerNameText.Text = TextTools.NameToRichText(Player.Name);
        if (Own.Exists()) Own.IsActive = Player.IsLocalPlayer;
    }
}
