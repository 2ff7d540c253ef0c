/*
 * Turns the reason kept in Client.DisconnectReason into a sentence for the player, then clears it.
 * Callers look at ShouldShow first, since creating the menu uses the reason up.
 */
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Says once why the last game ended, if the player didn't end it.</summary>
public sealed class DisconnectedMenu : Menu
{
    public Label ReasonText = null!;
    public HcButton ContinueButton = null!;

    /// <summary>
    /// A stop by the player's own hand counts as no reason, and as long as a connection stands
    /// nothing is shown.
    /// </summary>
    public static bool ShouldShow => !NetplayManager.IsConnected && Client.DisconnectReason is not (DisconnectReason.None or DisconnectReason.ManualStop);

    public static string GetReasonText(DisconnectReason reason) => reason switch
    {
        DisconnectReason.ServerClosing => "The host disconnected.",
        DisconnectReason.PlayerKicked => "You were kicked from the game.",
        DisconnectReason.ClientPaused => "You were disconnected because the game was paused during online gameplay.",
        _ => "You were disconnected due to a network problem.",
    };

    protected override void OnCreate()
    {
        base.OnCreate();
        ReasonText.Text = GetReasonText(Client.DisconnectReason);
        // Cleared only after the text is set; the other way round, None would fall to the default
        // and blame the network.
        Client.DisconnectReason = DisconnectReason.None;
        ContinueButton.OnClick.Add(_ => Close());
    }
}
