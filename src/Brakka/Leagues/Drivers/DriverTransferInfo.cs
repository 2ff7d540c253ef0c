using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>A hired driver is on his way to his team.</summary>
public sealed class DriverTransferInfo(DateTime startTime, DateTime endTime)
{
    const int StartKey = 0, EndKey = 1;

    public DateTime StartTime => startTime;
    public DateTime EndTime => endTime;

    /// <summary>When he arrives, on the clock that counts from the start of the program.</summary>
    public double RelativeEndTime { get; } = Clock.UnscaledTime + (endTime - DateTimeTools.Now).TotalSeconds;

    /// <summary>Seconds; below 0 once he is there.</summary>
    public float GetTimeLeft() => (float)GetTimeSpanLeft().TotalSeconds;

    public TimeSpan GetTimeSpanLeft() => DateTimeTools.GetTimeLeft(endTime, RelativeEndTime);

    public void Save(Node infoNode)
    {
        infoNode.GetIntAttributes().SetDateTime(StartKey, startTime);
        infoNode.GetIntAttributes().SetDateTime(EndKey, endTime);
    }

    /// <summary>Whoever left while the clock was ahead doesn't come later than if he left now.</summary>
    public static DriverTransferInfo LoadFromNode(Node node)
    {
        var attributes = node.GetIntAttributes();
        var (now, start) = (DateTimeTools.Now, attributes.GetDateTime(StartKey, default));
        var latest = now.AddSeconds(ChampionshipManager.Instance.DriverAssetDatabase.TransferSettings.Duration);
        var end = attributes.GetDateTime(EndKey, now);
        return new(start, end < latest ? end : latest);
    }
}
