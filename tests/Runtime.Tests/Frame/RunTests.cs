/*
 * Runs the whole game loop with a component that throws in its tick and a log that throws when
 * told of it, then checks the exit code and that preferences were saved.
 */
using Runtime.Drawing;

namespace Tests;

public class RunTests : RuntimeTest
{
    /// <summary>Wherever in a frame nobody expects an exception: here where it is told of another one.</summary>
    [Theory]
    [InlineData(3, 0)]
    [InlineData(int.MaxValue, 1)]
    public void A_frame_that_fails_does_not_end_the_game_and_if_all_do_everything_is_still_saved(int failures, int exitCode)
    {
        int frames = 0;
        Witness.Do = (what, _) =>
        {
            if (what != "Owner.tick") return;
            // With 3 failures, the fourth frame quits and the code is 0. int.MaxValue is never
            // exceeded, so there the loop has to give up by itself, with 1.
            if (++frames > failures) App.Quit();
            else throw new InvalidOperationException("on purpose");
        };
        Log.Output = entry =>
        {
            if (entry.Context.Exists()) throw new InvalidOperationException("in the log");
        };
        SceneObject.Create("Owner").Add<Witness>();
        Preferences.Set("fps", 60);
        GameWindow.Run("Test");
        Assert.Equal(exitCode, App.ExitCode);
        // The value must now come from what was stored.
        BeginAnotherRun();
        Assert.Equal(60, Preferences.GetInt("fps"));
    }
}
