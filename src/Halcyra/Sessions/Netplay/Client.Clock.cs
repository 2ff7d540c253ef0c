using Runtime.Networking;

namespace Halcyra.Sessions;

// The clock of the game, kept in step with the server's.
public sealed partial class Client
{
    /// <summary>Beyond the round trip, in seconds: an answer that took longer was lost on the way and sent again.</summary>
    const float LongestDetour = 0.15f;

    const float AskAgainSeconds = 1;

    [Setting] float timeSyncPollInterval = 10;

    /// <summary>Smaller differences are left alone.</summary>
    [Setting] float timeSyncMinDifference = 0.05f;

    /// <summary>How much of a difference is made good in a second.</summary>
    [Setting] float timeSyncCatchupSpeed = 0.5f;

    double syncedTime, askedAt;
    float syncedTimeDiff, currentSyncTimeInterval;
    bool isFirstTimeSync = true;

    public bool IsTimeSyncCatchingUp => Math.Abs(syncedTimeDiff) > 0.001f;

    protected override void Tick()
    {
        if (NetworkServer.IsActive || Connection is null) return;
        currentSyncTimeInterval += Clock.UnscaledDelta;
        if (currentSyncTimeInterval >= timeSyncPollInterval) PollTime();
        syncedTime += Clock.UnscaledDelta * Clock.TimeScale; // Of a very long frame too, which counts less for the game: the server has gone on.
        if (IsTimeSyncCatchingUp)
        {
            float left = syncedTimeDiff * (1 - Math.Clamp(Clock.UnscaledDelta * timeSyncCatchupSpeed, 0, 1));
            syncedTime += syncedTimeDiff - left;
            syncedTimeDiff = left;
        }
        NetplayManager.Time = syncedTime;
    }

    void PollTime()
    {
        currentSyncTimeInterval = 0;
        askedAt = Clock.RealTime;
        Send(MessageType.SyncTime, new EmptyMessage());
    }

    void OnServerTimeReceived(MessageReader received)
    {
        double serverTime = received.Read<SyncTimeMessage>().TimeStamp / 1000.0;
        if (NetworkServer.IsActive) return;
        bool isLate = Clock.RealTime - askedAt > Ping / 1000f + LongestDetour;
        if (isLate) currentSyncTimeInterval = timeSyncPollInterval - AskAgainSeconds;
        if (isFirstTimeSync)
        {
            NetplayManager.Time = syncedTime = serverTime;
            isFirstTimeSync = isLate; // Better a poor clock than none, until the next answer.
        }
        else if (!isLate && Math.Abs(serverTime - syncedTime) >= timeSyncMinDifference) syncedTimeDiff = (float)(serverTime - syncedTime);
    }
}
