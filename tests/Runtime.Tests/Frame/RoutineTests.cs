/*
 * Checks when routines go on, when they end and that they clean up. Local iterators note what they
 * do in a list, the test moves time with FrameLoop.Step, and Saw compares the list with what was
 * expected and empties it. The routines belong to the component in owner, whose object is switched
 * off or whose component is removed in some tests.
 */
namespace Tests;

public class RoutineTests : RuntimeTest
{
    readonly List<string> seen = [];
    readonly Witness owner = SceneObject.Create("Owner").Add<Witness>();

    /// <summary>
    /// Order counts, and each call covers only what came since the last one. Without arguments it
    /// claims that nothing happened.
    /// </summary>
    void Saw(params string[] expected)
    {
        Assert.Equal(expected, seen);
        seen.Clear();
    }

    [Fact]
    public void Each_wait_runs_on_its_own_clock()
    {
        IEnumerator<Wait> After(string name, Wait wait)
        {
            yield return wait;
            seen.Add(name);
        }

        bool isReady = false;
        owner.StartRoutine(After("frame", Wait.Frame));
        owner.StartRoutine(After("2 frames", Wait.Frames(2)));
        owner.StartRoutine(After("step", Wait.PhysicsStep));
        owner.StartRoutine(After("0.1 s", Wait.Seconds(0.1)));
        owner.StartRoutine(After("0.1 s unscaled", Wait.UnscaledSeconds(0.1)));
        owner.StartRoutine(After("condition", Wait.Until(() => isReady)));
        // Only a single frame has passed, and 0.01 s is too short for a physics step. The second
        // 0.01 s completes one, which comes before the waits for frames.
        FrameLoop.Step(0.01);
        Saw("frame");
        FrameLoop.Step(0.01);
        Saw("step", "2 frames");
        Clock.TimeScale = 0;
        // With the time scale at 0, the scaled clock stands at 0.02 s while the other reaches 0.02
        // + 0.09 = 0.11 s.
        FrameLoop.Step(0.09);
        Saw("0.1 s unscaled");
        isReady = true;
        Clock.TimeScale = 1;
        // The scaled clock gets to 0.02 + 0.081 = 0.101 s, just past the wait.
        FrameLoop.Step(0.081);
        Saw("0.1 s", "condition");
    }

    [Fact]
    public void Inner_steps_end_with_their_routine_and_one_that_throws_counts_as_ended()
    {
        IEnumerator<Wait> Outer()
        {
            yield return Wait.For(Inner());
            seen.Add("outer goes on");
            yield return Wait.For(Endless());
        }
        IEnumerator<Wait> Inner()
        {
            seen.Add("inner");
            yield return Wait.Frame;
            // The exception ends Inner only: it becomes a complaint, and Outer goes on in the same
            // step as if Inner had finished.
            throw new InvalidOperationException("on purpose");
        }
        IEnumerator<Wait> Endless()
        {
            // The finally block runs when the iterator is disposed, so stopping the outer routine
            // has to reach the inner one it waits for.
            try { while (true) yield return Wait.Frame; }
            finally { seen.Add("cleaned up"); }
        }

        var routine = owner.StartRoutine(Outer());
        Saw("inner");
        FrameLoop.Step(0.01);
        Saw("outer goes on");
        Assert.Contains("on purpose", Assert.Single(Complaints));
        routine.Stop();
        Saw("cleaned up");
        FrameLoop.Step(0.01);
        Saw();
    }

    [Fact]
    public void One_that_stops_itself_ends_its_step_and_cleans_up_once()
    {
        IEnumerator<Wait> Steps()
        {
            try
            {
                yield return Wait.Frame;
                // This ends the routine while its own code is running. The step still runs on to
                // its next yield, and only then comes the cleanup, once.
                owner.Object.IsActive = false;
                seen.Add("step ends");
                yield return Wait.Frame;
                seen.Add("next step");
            }
            finally { seen.Add("cleaned up"); }
        }

        owner.StartRoutine(Steps());
        FrameLoop.Step(0.01);
        FrameLoop.Step(0.01);
        Saw("step ends", "cleaned up");
    }

    [Fact]
    public void They_end_when_the_object_is_switched_off_but_not_with_the_component_alone()
    {
        IEnumerator<Wait> Count()
        {
            while (true)
            {
                seen.Add("on");
                yield return Wait.Frame;
            }
        }

        var parent = SceneObject.Create("Parent");
        owner.Transform.SetParent(parent.Transform);
        owner.StartRoutine(Count());
        owner.IsEnabled = false;
        FrameLoop.Step(0.01);
        Saw("on", "on");
        // Off and on again within one frame is enough to end it; it doesn't resume.
        parent.IsActive = false;
        parent.IsActive = true;
        FrameLoop.Step(0.01);
        Saw();
        parent.IsActive = false;
        // On an inactive object the routine is done at once, and not even its first part runs.
        Assert.True(owner.StartRoutine(Count()).IsDone);
        Saw();
    }

    [Fact]
    public void One_that_is_begun_as_the_last_act_of_a_component_ends_with_it()
    {
        IEnumerator<Wait> Count()
        {
            while (true)
            {
                seen.Add("on");
                yield return Wait.Frame;
            }
        }

        Witness.Do = (what, _) =>
        {
            // Begun during the removal, the routine still runs up to its first yield, hence one
            // "on", but no frame may continue it.
            if (what == "Owner.removed") owner.StartRoutine(Count());
        };
        owner.Destroy();
        FrameLoop.Step(0.01);
        FrameLoop.Step(0.01);
        Saw("on");
    }
}
