using System.Diagnostics;

namespace Tests;

/// <summary>Frames at their real pace, for tests with real sockets.</summary>
static class RealFrames
{
    public static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    public static void PassUntil(Func<bool> isDone)
    {
        for (var time = Stopwatch.StartNew(); !isDone(); Thread.Sleep(2))
        {
            Assert.True(time.Elapsed < Patience, "It took too long.");
            FrameLoop.Step(0.002);
        }
    }
}
