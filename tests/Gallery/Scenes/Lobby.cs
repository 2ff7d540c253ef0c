/*
 * Hosts a lobby through the game's own network code, with the match that is to follow already set.
 */
using Brakka.Rules;
using Halcyra.Sessions;

namespace Gallery.Scenes;

/// <summary>A real lobby, in which friends and the computer's drivers wait.</summary>
sealed class Lobby : GalleryScene
{
    public override float Seconds => 1.4f;

    public override void Build()
    {
        Preferences.Set("HasFinishedLobbyHostTutorial", 1);
        Preferences.Set("HasFinishedLobbyIdTutorial", 1);
        var match = ServerSettings.GetDefault();
        match.Name = match.Password = "EKWQZAB";
        (match.Scene, match.GameMode, match.GameRules) = ("ParkingLot1-Day", GameTypeManager.GetGameMode("Deathmatch"), new BrakkaGameRules { BotQuota = -1 });
        // The settings of the match are stored before hosting starts. The lobby gets a copy with
        // another scene and mode, so the stored ones keep the parking lot and the deathmatch.
        LobbyGameMode.PendingServerSettings = match;
        NetplayManager.Instance.StartHost(match with { Scene = "MainMenu", GameMode = GameTypeManager.GetGameMode<BrakkaLobbyGameMode>() });
    }
}
