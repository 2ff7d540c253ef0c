namespace Halcyra.Sessions;

/// <summary>Why a connection ended. The numbers travel: only ever add some.</summary>
public enum DisconnectReason
{
    None = 0,
    Unknown = 1,
    Error = 2,
    TimedOut = 3,
    ServerFull = 4,
    ServerClosing = 5,
    PlayerBanned = 6,
    PlayerKicked = 7,
    PlayerAlreadyInServer = 8,

    /// <summary>The player of this device ended it.</summary>
    ManualStop = 9,
    ClientPaused = 10,
    LobbyNewHostStarting = 11,
    LobbyNoMatchCreationPossible = 12,
    LobbyGameAlreadyStarted = 13,
}
