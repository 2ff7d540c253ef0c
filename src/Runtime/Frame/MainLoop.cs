using System.Diagnostics;

namespace Runtime;

/// <summary>Runs frames by the real clock until the program quits.</summary>
public static class MainLoop
{
    /// <summary>Without a screen nobody sees more frames than there are physics steps.</summary>
    const int HeadlessFrames = 50;

    /// <summary>The most frames a second; -1 for as many as the screen and the machine allow.</summary>
    public static int FrameCap { get; set; } = -1;

    /// <returns>The exit code of the program.</returns>
    public static int Run()
    {
        var clock = Stopwatch.StartNew();
        double last = 0;
        while (!App.IsQuitting)
        {
            double now = clock.Elapsed.TotalSeconds;
            FrameLoop.Step(now - last);
            last = now;
            WaitFor(clock, now + 1.0 / (FrameCap > 0 ? FrameCap : HeadlessFrames));
        }
        App.ShutDown();
        return App.ExitCode;
    }

    static void WaitFor(Stopwatch clock, double end)
    {
        double left = end - clock.Elapsed.TotalSeconds;
        if (left > 0) Thread.Sleep(TimeSpan.FromSeconds(left));
    }
}
