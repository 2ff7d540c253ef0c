/*
 * Checks time codes, calendar days, routines that move or fade a value, and FloatLerper. The
 * routines run on a component from Owner while Pass moves the time on; the lerpers get their frame
 * from FrameLoop.Step and are then updated by hand. What they report is mostly gathered in values
 * and compared as a whole sequence. xUnit makes a new instance for each test case, so that list
 * starts empty.
 */
namespace Tests.Toolkit;

public class TimingTests : RuntimeTest
{
    readonly List<float> values = [];

    static Component Owner() => SceneObject.Create("owner").Add<Witness>();

    /// <summary>
    /// 59.2 rounds up to 60 s and carries over into "01:00"; 3599.5 carries as far as the hour,
    /// which then has to be shown too.
    /// </summary>
    [Theory]
    [InlineData(59.2, false, "01:00")]
    [InlineData(3725, false, "01:02:05")]
    [InlineData(5, true, "00:00:05")]
    [InlineData(90000, false, "25:00:00")]
    [InlineData(3599.5, false, "01:00:00")]
    public void Time_codes_round_up_and_count_days_as_hours(double seconds, bool alwaysShowHours, string expected) =>
        Assert.Equal(expected, TimeTools.FormatTimeCode(seconds, alwaysShowHours));

    [Fact]
    public void Days_are_those_of_the_calendar()
    {
        var evening = new DateTime(2026, 2, 28, 23, 59, 0);
        Assert.Equal(1, DateTimeTools.GetElapsedDays(evening, evening.AddMinutes(2)));
        // From 23:59:00 back to 23:59:30 of the day before is less than 24 hours, yet it crosses
        // one midnight and counts as -1.
        Assert.Equal(-1, DateTimeTools.GetElapsedDays(evening, evening.AddDays(-1).AddSeconds(30)));
    }

    /// <summary>
    /// 0.06 s makes three frames of 0.02 s, each a third of the way from 2 to 4, after the start
    /// value. Without a positive duration the target is reported once and nothing before it.
    /// </summary>
    [Theory]
    [InlineData(0.06f, new[] { 2f, 2.667f, 3.333f, 4f })]
    [InlineData(0f, new[] { 4f })]
    [InlineData(-1f, new[] { 4f })]
    public void A_move_ends_exactly_at_its_target(float duration, float[] expected)
    {
        int finished = 0;
        Owner().StartRoutine(RoutineTools.MoveValue(2, 4, duration, TimeSpace.Scaled, values.Add, () => finished++));
        Pass(0.2);
        Assert.Equal(expected, values.Select(v => MathF.Round(v, 3)));
        Assert.Equal(1, finished);
    }

    [Fact]
    public void A_slot_runs_one_routine_at_a_time()
    {
        var owner = Owner();
        Routine? slot = null;
        RoutineTools.StartRoutine(RoutineTools.MoveValue01(9, TimeSpace.Scaled, _ => values.Add(1)), owner, ref slot);
        // Stops the first routine, which has reported its 1 at the start already. The second
        // reports at its start and after one frame, then StopRoutine ends it and clears the slot.
        RoutineTools.StartRoutine(RoutineTools.MoveValue01(9, TimeSpace.Scaled, _ => values.Add(2)), owner, ref slot);
        Pass(0.02);
        RoutineTools.StopRoutine(ref slot);
        Pass(0.02);
        Assert.Equal([1, 2, 2], values);
        Assert.Null(slot);
    }

    [Theory]
    [InlineData(0.1f)]
    [InlineData(0f)]
    public void Fades_reach_their_end(float duration)
    {
        Owner().StartRoutine(CurveTools.FadeOut(duration, values.Add));
        Pass(0.2);
        Assert.Equal(0, values[^1], 0.00001f);
        if (duration > 0) Assert.Equal(1, values[0]);
        // Equal to its own descending order, so the fade never rises on the way down.
        Assert.Equal(values.OrderDescending(), values);
    }

    /// <summary>
    /// Smoothed covers 5 * 0.02 = 0.1 of what is left: 0.1, then 0.1 + 0.09, then 0.19 + 0.081.
    /// Linear adds 20 * 0.02 = 0.4 and stops at 1. Where the first update arrives, the other two
    /// report no change.
    /// </summary>
    [Theory]
    [InlineData(LerpMethod.Smoothed, 5f, new[] { 0.1f, 0.19f, 0.271f })]
    [InlineData(LerpMethod.Linear, 20f, new[] { 0.4f, 0.8f, 1f })]
    [InlineData(LerpMethod.Linear, float.PositiveInfinity, new[] { 1f })]
    [InlineData(LerpMethod.Instant, 5f, new[] { 1f })]
    public void Smoothers_step_by_their_method(LerpMethod method, float speed, float[] expected)
    {
        var lerper = new FloatLerper(new(method, speed, TimeSpace.Scaled));
        lerper.OnValueChanged += values.Add;
        FrameLoop.Step(0.02);
        for (int i = 0; i < 3; i++) lerper.Update(1);
        Assert.Equal(expected, values.Select(v => MathF.Round(v, 4)));
    }

    [Fact]
    public void A_smoother_tells_when_it_starts_and_arrives()
    {
        var seen = new List<string>();
        var lerper = new FloatLerper(new(1, TimeSpace.Unscaled));
        lerper.OnStarted += () => seen.Add("start");
        // The exceptions must land in Complaints without stopping the lerper. One second in frames
        // of 0.02 s makes about 50 changes, give or take one for rounding.
        lerper.OnValueChanged += _ => throw new InvalidOperationException();
        lerper.OnFinished += () => seen.Add("end at " + lerper.Value);
        Clock.TimeScale = 0;
        for (int i = 0; i < 70; i++)
        {
            FrameLoop.Step(0.02);
            lerper.Update(1);
        }
        Assert.Equal(["start", "end at 1"], seen);
        Assert.False(lerper.Update(1));
        Assert.InRange(Complaints.Count, 49, 51);
    }

    [Fact]
    public void An_infinite_speed_arrives_while_time_stands_still()
    {
        Clock.TimeScale = 0;
        FrameLoop.Step(0.02);
        // A duration of 0 is an infinite speed, and infinity times a frame of zero length is NaN,
        // yet the value must come out as exactly 1.
        var lerper = new FloatLerper(new() { Duration = 0 });
        lerper.Update(1);
        Assert.Equal(1, lerper.Value);
    }
}
