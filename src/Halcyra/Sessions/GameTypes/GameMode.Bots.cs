/*
 * Keeps the number of bots at the quota: Tick calls UpdateBotQuota, which adds or disconnects bots
 * until the count fits. The console command and other callers add single bots through the AddBot
 * overloads, which end in the one that registers the player with the server. PlayerInfos counts
 * bots too, so they take places from the same MaxPlayers.
 */
namespace Halcyra.Sessions;

// Players of the computer. They all belong to one client without a connection.
public abstract partial class GameMode
{
    static readonly IntConVar botQuota = new("bot_quota", 0, "Sets the bot quota.", ConFlags.ServerOnly);
    static readonly ConCommand addBot = new("bot_add", CmdAddBot, "Adds a bot.", ConFlags.ServerOnly);

    /// <summary>How many bots there should be; below 0 they fill the game up.</summary>
    public static int BotQuota { get => botQuota.Value; set => botQuota.Value = value; }

    static void CmdAddBot()
    {
        // AddBot raises the quota, which would turn -1 into 0 and end the filling.
        if (BotQuota < 0) Console.Print("Bots fill this match up by themselves.");
        else Instance.OrNull()?.AddBot();
    }

    /// <summary>"Bot" and the lowest number that no other bot has.</summary>
    protected virtual string GetBotName()
    {
        int number = 1;
        while (Server.GetPlayerInfo($"Bot {number}") is not null) number++;
        return $"Bot {number}";
    }

    public PlayerState? AddBot() => AddBot(GetBotName(), increaseBotQuota: true);

    public PlayerState? AddBot(string botName, bool increaseBotQuota)
    {
        var client = Server.GetClientInfo(ClientInfo.BotConnectionId) ?? new ClientInfo(null, Server.TickRate, 0);
        // One above the highest id in use, or 0 for the first bot: ids 0 and 2 give 3.
        int controllerId = client.Players.Select(player => player.ControllerId + 1).DefaultIfEmpty().Max();
        return AddBot(client, new((short)controllerId, GetFreeId(botName), botName), increaseBotQuota);
    }

    public PlayerState? AddBot(ClientInfo client, PlayerInfo player, bool increaseBotQuota)
    {
        // Without this the next UpdateBotQuota would find one bot too many and disconnect it.
        if (increaseBotQuota) BotQuota++;
        if (Server.GetClientInfo(client.ConnectionId) is not null) Server.AddPlayerInfo(client, player);
        else
        {
            // A new client gets its player before the server learns of the client.
            if (!client.HasPlayerInfo(player)) client.AddPlayerInfo(player);
            Server.AddClientInfo(client);
        }
        return player.PlayerState;
    }

    /// <summary>Names may repeat; ids must not.</summary>
    string GetFreeId(string botName)
    {
        string id = botName;
        for (int number = 2; Server.GetPlayerInfo(id) is not null; number++) id = $"{botName} {number}";
        return id;
    }

    protected virtual void UpdateBotQuota()
    {
        if (Server.IsStopping) return;
        int free = Math.Max(MaxPlayers - PlayerInfos.Count, 0);
        int target = BotQuota < 0 ? MaxPlayers : BotQuota;
        // With 8 places, 6 players of whom 2 are bots, and a quota of 5, 3 are wanted but only 2
        // fit. A quota of 1 gives -1, and one bot goes.
        int missing = Math.Min(target - BotPlayers.Count, free);
        for (; missing > 0; missing--) AddBot(GetBotName(), increaseBotQuota: false);
        for (; missing < 0 && BotPlayers.Count > 0; missing++) Server.DisconnectPlayer(BotPlayers[0], DisconnectReason.None);
    }
}
