namespace Halcyra.Toolkit;

/// <summary>Which clock something follows.</summary>
public enum TimeSpace
{
    /// <summary>Slows down and stops with the game.</summary>
    Scaled,
    Unscaled,
    RealTime,
}

public static class TimeTools
{
    public static double GetTime(TimeSpace timeSpace) => timeSpace switch
    {
        TimeSpace.Scaled => Clock.Time,
        TimeSpace.Unscaled => Clock.UnscaledTime,
        TimeSpace.RealTime => Clock.RealTime,
        _ => 0,
    };

    public static float GetDeltaTime(TimeSpace timeSpace) => timeSpace switch
    {
        TimeSpace.Scaled => Clock.Delta,
        TimeSpace.Unscaled or TimeSpace.RealTime => Clock.UnscaledDelta,
        _ => 0,
    };

    /// <summary>Rounded up to whole seconds, so that a waiting time shows 0 only when it is over.</summary>
    public static TimeSpan GetTimeSpan(double seconds) => TimeSpan.FromSeconds(Math.Ceiling(seconds));

    public static string FormatTimeCode(double seconds, bool alwaysShowHours = false) => FormatTimeCode(GetTimeSpan(seconds), alwaysShowHours);

    /// <summary>"05:09" or "27:05:09": days count as hours.</summary>
    public static string FormatTimeCode(TimeSpan span, bool alwaysShowHours = false)
    {
        int hours = (int)span.TotalHours;
        return alwaysShowHours || hours > 0 ? $"{hours:00}:{span.Minutes:00}:{span.Seconds:00}" : $"{span.Minutes:00}:{span.Seconds:00}";
    }

    public static (int Hours, int Minutes, int Seconds) GetHoursMinutesSeconds(double seconds)
    {
        var span = GetTimeSpan(Math.Max(0, seconds));
        return ((int)span.TotalHours, span.Minutes, span.Seconds);
    }
}

public static class DateTimeTools
{
    /// <summary>The date and time of the player. Whatever goes by days asks here, so that tests can let days pass.</summary>
    public static DateTime Now => Calendar();

    public static Func<DateTime> Calendar { get; set; } = () => DateTime.Now;

    /// <summary>
    /// Until a moment that is known on the calendar and on <see cref="Clock.UnscaledTime"/>, by whichever is there first: the
    /// calendar can be set back, and the other one stands still while the device sleeps. Below 0 once it has passed.
    /// </summary>
    public static TimeSpan GetTimeLeft(DateTime date, double time) =>
        TimeSpan.FromSeconds(Math.Min((date - Now).TotalSeconds, time - Clock.UnscaledTime));

    /// <summary>Calendar days, whatever the time of day.</summary>
    public static int GetElapsedDays(DateTime from, DateTime to) => (to.Date - from.Date).Days;
}
