using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Devices;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Also shows the code by which friends join, or how many strangers are still missing.</summary>
public sealed class BrakkaLobbyMenu : LobbyMenu
{
    public HcButton CopyLobbyIdButton = null!;
    public Label LobbyIdText = null!, SearchingForPlayersText = null!;

    Client? client;

    protected override void OnCreate()
    {
        base.OnCreate();
        BrakkaMenuManager.Instance.ShowPlayerProfileBar();
        CopyLobbyIdButton.OnClick.Add(_ =>
        {
            Clipboard.Text = LobbyIdText.Text;
            MessageBox.Show("Lobby ID copied to clipboard!", MessageBox.MessageBoxOptions.Ok);
        });
        client = Client.Instance;
        if (client.Exists()) client.OnServerInfoUpdated += ShowServer;
        ShowServer(client.OrNull()?.ServerInfo);
    }

    protected override void OnRemoved()
    {
        if (client.Exists()) client.OnServerInfoUpdated -= ShowServer;
        base.OnRemoved();
    }

    protected override void OnPlayerJoined(PlayerState player)
    {
        base.OnPlayerJoined(player);
        ShowServer(Client.Instance.OrNull()?.ServerInfo);
    }

    protected override void OnPlayerLeft(PlayerState player)
    {
        base.OnPlayerLeft(player);
        ShowServer(Client.Instance.OrNull()?.ServerInfo);
    }

    void ShowServer(ServerInfo? server)
    {
        bool isPrivate = server is { IsPrivate: true };
        CopyLobbyIdButton.Object.IsActive = isPrivate;
        LobbyIdText.Text = isPrivate ? server!.Name : "";
        int places = LobbyGameState.Instance.OrNull()?.MaxPlayers ?? 0;
        SearchingForPlayersText.Object.IsActive = server is not null && !isPrivate && Rows.Count < places;
        SearchingForPlayersText.Text = $"Searching for players ({Rows.Count}/{places})";
    }
}
