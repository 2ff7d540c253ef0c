/*
 * Checks how console lines tie keys to actions and commands, whether they come from the player's
 * config file or from Run. Commands are observed through what "echo" leaves in Said, actions
 * through Value.
 */
using Runtime.Devices;

namespace Tests;

public class KeyBindingTests : ControlsTest
{
    [Fact]
    public void The_players_own_lines_are_read_at_the_start_and_a_wrong_one_harms_no_other()
    {
        // Must be written before Play, which starts the core that reads it. The third and the last
        // line are wrong, and the bind between them must still work.
        File.WriteAllLines(Console.GetUserConfigFilePath(),
            ["kb_action_category Car", "kb_action_map J Accelerate +", "kb_action_map J Fly", "bind K \"echo hello\"", "bind Kay jump"]);
        Play();
        Assert.Equal(
        [
            "[Input] Could not map action \"Fly\" because the action could not be found on category \"Car\".",
            "[Input] Failed to bind \"Kay\" because no such key exists.",
        ], Complaints.Where(complaint => complaint.StartsWith("[Input]")));
        Input.Keyboard.Press(Key.J);
        Pass(0.02);
        Assert.Equal(1, Value("Accelerate"));
        Input.Keyboard.Release(Key.J);
        Press(Key.K);
        Assert.Equal(["hello"], Said);
        // The player's own key comes on top of the usual ones and doesn't replace them.
        Input.Keyboard.Press(Key.W);
        Pass(0.02);
        Assert.Equal(1, Value("Accelerate"));
    }

    [Fact]
    public void A_word_with_a_plus_runs_its_twin_on_release()
    {
        HalcyraCore.KickStart();
        Run("alias +look \"echo look\"", "alias -look \"echo away\"", "bind K +look", "bind L \"echo one; echo two\"");
        Press(Key.K);
        Press(Key.L);
        Assert.Equal(["look", "away", "one", "two"], Said);
    }

    [Fact]
    public void While_a_text_is_typed_only_the_key_that_began_it_runs_its_command()
    {
        Play();
        // Making the command registers its word, so that K can be bound to it.
        var command = new ConCommand("type", () => Input.Keyboard.IsTyping = !Input.Keyboard.IsTyping);
        Run("bind K type", "bind L \"echo no\"", "bind F5 \"echo yes\"");
        Press(Key.K);
        Assert.True(Input.Keyboard.IsTyping);
        Press(Key.L);
        Press(Key.F5);
        // F5 still runs its command during typing; L, which could be part of the text, doesn't.
        Assert.Equal(["yes"], Said);
        Input.Keyboard.Press(Key.W);
        Pass(0.5);
        Assert.Equal(0, Value("Accelerate"));
        Press(Key.K);
        Pass(0.1);
        Assert.False(Input.Keyboard.IsTyping);
        // W has been held all the while and counts again once typing ends.
        Assert.Equal(1, Value("Accelerate"));
    }
}
