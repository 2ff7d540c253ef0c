/*
 * Checks that starting a new run's log keeps the one before in a second file, and that a flood of
 * messages leaves the log bounded.
 */
namespace Tests;

public class LogFileTests : RuntimeTest
{
    [Fact]
    public void It_keeps_this_run_and_the_one_before()
    {
        LogFile.Begin();
        Log.Info("first run");
        BeginAnotherRun();
        LogFile.Begin();
        Log.Exception(new InvalidOperationException("on purpose"));
        Assert.Contains("first run", File.ReadAllText(LogFile.PathOfRunBefore));
        Assert.Contains("on purpose", File.ReadAllText(LogFile.FilePath));
        Assert.DoesNotContain("first run", File.ReadAllText(LogFile.FilePath));
    }

    [Fact]
    public void A_fault_in_every_frame_does_not_fill_the_disk()
    {
        LogFile.Begin();
        // A hundred messages of 100,000 characters make about 10 MB, so the 6 MB limit below holds
        // only if part of them is left out.
        for (int i = 0; i < 100; i++) Log.Info(new('x', 100_000));
        Assert.InRange(new FileInfo(LogFile.FilePath).Length, 1_000_000, 6_000_000);
    }
}
