using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>The ways to other players, outside of the game.</summary>
public sealed partial class MainMenu
{
    public HcButton FacebookButton = null!, DiscordButton = null!;

    /// <summary>Web pages, by https. Without an address there is no button.</summary>
    public string FacebookAddress = "", DiscordAddress = "";

    void OpenDoorsToCommunity()
    {
        Lead(FacebookButton, FacebookAddress);
        Lead(DiscordButton, DiscordAddress);
    }

    static void Lead(HcButton button, string address)
    {
        button.Object.IsActive = address.StartsWith("https://", StringComparison.OrdinalIgnoreCase);
        button.OnClick.Add(_ => Web.Open(address));
    }
}
