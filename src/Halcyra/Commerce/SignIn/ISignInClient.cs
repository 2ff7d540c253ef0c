namespace Halcyra.Commerce;

/// <summary>A service that knows who the player is. It answers on the main thread, within the call or later.</summary>
public interface ISignInClient
{
    /// <summary>It serves this game.</summary>
    bool IsActive { get; }

    /// <summary>What it needs is on this machine.</summary>
    bool IsAppAvailable { get; }

    /// <summary>The player is busy in a window of the service: that takes as long as it takes.</summary>
    bool IsAsking { get; }

    /// <summary>The player signed in on this machine before, and needn't be asked.</summary>
    bool KnowsPlayer { get; }

    bool IsAuthenticated { get; }
    string UserId { get; }

    void Activate(bool enableDebugLog);

    /// <summary>Signs the player in; says whether that went well, and if not, why.</summary>
    void Authenticate(Action<bool, string> answered);

    /// <summary>Asks for the pass with which the player logs in to the cloud; an empty one means that there is none.</summary>
    void RequestServerSideAccess(bool forceRefresh, Action<string> received);

    void ReportScore(int score, string? leaderboardId, Action<bool> answered);
    void ShowLeaderboards();
    void ShowAchievements();
}
