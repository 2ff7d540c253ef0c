/*
 * Checks how the core starts, survives scene changes, scales time, takes work from other threads
 * and updates its components. Each test starts it with HalcyraCore.KickStart and lets frames run
 * with Pass; queued work and updates happen only in those frames.
 */
namespace Tests.Core;

public class HalcyraCoreTests : CoreTest
{
    [Fact]
    public void It_starts_once_and_lives_through_all_scenes()
    {
        HalcyraCore.KickStart();
        var core = HalcyraCore.Instance;
        HalcyraCore.KickStart();
        Scenes.Load("Transition");
        Pass(0.1);
        Assert.True(core.Exists());
        Assert.Same(core, HalcyraCore.Instance);
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// Numbers are held between 0 and 100, and 0 counts as paused. Text that is no number, or one
    /// argument too many, leaves the scale at 1.
    /// </summary>
    [Theory]
    [InlineData("timescale -2", 0)]
    [InlineData("timescale 0.5", 0.5)]
    [InlineData("timescale 1e30", 100)]
    [InlineData("timescale fast", 1)]
    [InlineData("timescale 2 3", 1)]
    public void The_console_sets_the_time_scale(string line, float scale)
    {
        HalcyraCore.KickStart();
        Console.Submit(line);
        Assert.Equal(scale, Clock.TimeScale);
        Assert.Equal(scale == 0, HalcyraCore.IsPaused);
    }

    [Fact]
    public void Work_from_other_threads_is_done_newest_first_and_all_of_it()
    {
        HalcyraCore.KickStart();
        var done = new List<string>();
        var worker = new Thread(() =>
        {
            MainThreadDispatcher.Enqueue(() => done.Add("a"));
            MainThreadDispatcher.Enqueue(() => throw new InvalidOperationException("b"));
            // Queued last, this runs first. What it queues in turn is done in the same frame,
            // before the failing "b" and then "a"; the exception becomes a complaint and doesn't
            // stop the rest.
            MainThreadDispatcher.Enqueue(() => MainThreadDispatcher.Enqueue(() => done.Add("from c")));
        });
        worker.Start();
        worker.Join();
        Assert.Empty(done);
        Pass(0.02);
        Assert.Equal(["from c", "a"], done);
        Assert.Single(Complaints);
    }

    [Fact]
    public void A_step_of_the_core_runs_until_the_scene_changes()
    {
        HalcyraCore.KickStart();
        // A new step is disabled, so it counts nothing until Enabled is set.
        var step = new CountingStep();
        Pass(0.1);
        Assert.Equal(0, step.Count);
        step.Enabled = true;
        Pass(0.1);
        Scenes.Load("Transition");
        Pass(0.1);
        // The five updates belong to the time between enabling and the scene change; the last Pass
        // adds none.
        Assert.Equal(5, step.Count);
    }

    sealed class CountingStep : CoreComponent
    {
        public int Count { get; private set; }

        protected override void Update() => Count++;
    }
}
