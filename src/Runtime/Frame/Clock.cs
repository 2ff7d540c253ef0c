namespace Runtime;

/// <summary>The clocks of the frame under way, in seconds.</summary>
public static class Clock
{
    /// <summary>The length of a physics step.</summary>
    public const float PhysicsStep = 0.02f;

    /// <summary>A longer frame counts as this much scaled time, so that nothing jumps after a hitch.</summary>
    const double LongestFrame = 0.1;

    static readonly System.Diagnostics.Stopwatch sinceStart = System.Diagnostics.Stopwatch.StartNew();

    public static int Frame { get; private set; }

    /// <summary>Scaled seconds since the last frame; within a physics step, the length of the step.</summary>
    public static float Delta { get; private set; }

    /// <summary>Scaled seconds since the start; within a physics step, the time of the step.</summary>
    public static double Time { get; private set; }

    public static float UnscaledDelta { get; private set; }
    public static double UnscaledTime { get; private set; }

    /// <summary>What a clock on the wall says now, also in the middle of a frame.</summary>
    public static double RealTime => sinceStart.Elapsed.TotalSeconds;

    /// <summary>0 stops physics and everything that runs on scaled time; more than 100 would be more steps than a frame can do.</summary>
    public static float TimeScale { get; set => field = Math.Clamp(value, 0, 100); } = 1;

    /// <summary>How far the frame lies between the last two physics steps, 0 to 1: for drawing what physics moves.</summary>
    public static float StepFraction { get; private set; }

    /// <summary>The number of physics steps so far.</summary>
    public static int PhysicsSteps { get; private set; }

    static double stepsUntil, frameTime, frameDelta;

    internal static void BeginFrame(double seconds)
    {
        Frame++;
        UnscaledDelta = (float)seconds;
        UnscaledTime += seconds;
        frameDelta = Math.Min(seconds, LongestFrame) * TimeScale;
        frameTime += frameDelta;
        (Delta, Time) = ((float)frameDelta, frameTime);
    }

    /// <summary>True while another physics step is due; the clocks then show its time.</summary>
    internal static bool BeginStep()
    {
        // A little early rather than a frame late: sums of steps aren't exact.
        if (stepsUntil + PhysicsStep > frameTime + 1e-6 || TimeScale == 0) return false;
        stepsUntil += PhysicsStep;
        PhysicsSteps++;
        (Delta, Time) = (PhysicsStep, stepsUntil);
        return true;
    }

    internal static void EndSteps()
    {
        (Delta, Time) = ((float)frameDelta, frameTime);
        StepFraction = (float)Math.Clamp((frameTime - stepsUntil) / PhysicsStep, 0, 1);
    }
}
