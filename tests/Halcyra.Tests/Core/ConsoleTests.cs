/*
 * Drives the developer console through Console.Submit and checks its parser, commands, aliases,
 * variables, flags, log and input history. Commands made by AddNote write their arguments to ran,
 * and Answer returns the messages a line added to Console.Log, so effects are read from one and
 * replies from the other. The list is static and outlives a single test, so a test that uses it
 * empties it first, directly or through AddNote.
 */
namespace Tests.Core;

public class ConsoleTests : CoreTest
{
    static readonly List<string> ran = [];

    /// <summary>Runs a line and returns what the console answered.</summary>
    static string Answer(string line)
    {
        // Whatever lies beyond the old count is the answer. This needs a log below its limit of
        // fifty messages: in a full one the count no longer grows and new lines would be missed.
        int before = Console.Log.Messages.Count;
        Console.Submit(line);
        return string.Join('|', Console.Log.Messages.Skip(before).Select(message => message.Message));
    }

    static void AddNote(string name, ConFlags flags = ConFlags.None)
    {
        // Registering also empties the list, so a call in the middle of a test drops what was
        // noted before it.
        ran.Clear();
        // The comma keeps word borders visible: "note 2 3" is noted as "2,3", and a call without
        // arguments as an empty string.
        _ = new ConCommand(name, arguments => ran.Add(string.Join(',', arguments)), flags: flags);
    }

    /// <summary>
    /// Only spaces part words, so a tab is a word of its own, while a line break at the end is
    /// dropped. After @" a quote inside the word is kept and the one before a space closes it: @"a
    /// "b"c" d gives a "b"c and d. Between &lt;![ and ]!&gt; quotes and double spaces stay as
    /// typed.
    /// </summary>
    [Theory]
    [InlineData("say  hello   world ", "say|hello|world")]
    [InlineData("say \"hello world\" again", "say|hello world|again")]
    [InlineData("say \"\" x", "say|x")]
    [InlineData("say \"no end here", "say|no end here")]
    [InlineData("say \"a", "say")]
    [InlineData("say \"tight\"rope", "say|tight|rope")]
    [InlineData("say lost\"kept\"", "say|kept")]
    [InlineData("say 5\"", "say|5\"")]
    [InlineData("say @\"a \"b\"c\" d", "say|a \"b\"c|d")]
    [InlineData("say me@home @ x", "say|me@home|@|x")]
    [InlineData("say <![a \"b\"  @\"c]!>", "say|a \"b\"  @\"c")]
    [InlineData("say <![a b]!>c d", "say|a b|c|d")]
    [InlineData("say <![]!> x", "say|x")]
    [InlineData("say <![never closed", "say|never closed")]
    [InlineData("say \t x\r\n", "say|\t|x")]
    [InlineData("   \r\n", "")]
    public void A_line_splits_into_words(string line, string words) =>
        Assert.Equal(words, string.Join('|', new CommandInvocationParser().Parse(line)));

    [Fact]
    public void The_first_entry_of_a_name_keeps_it()
    {
        // The name is taken already, so this command is not registered: the built-in description
        // still answers below and nothing is noted.
        AddNote("help");
        Assert.Equal("help: Shows help for a command.", Answer("help help"));
        // Names are compared with their case.
        Assert.Equal("Unknown command: Help", Answer("Help help"));
        Assert.Equal("Can't create alias because it would overwrite an existing command.", Answer("alias help \"echo x\""));
        Assert.Empty(ran);
    }

    [Fact]
    public void An_alias_runs_its_lines_also_those_that_exist_only_later()
    {
        // The command note doesn't exist yet. An alias keeps its text and looks commands up when
        // it runs, so this order works; the empty line between the two semicolons is passed over.
        Console.Submit("alias both \"note 1;;note 2 3\"");
        AddNote("note");
        // What follows the name of an alias is not handed to its lines, or "ignored" would turn up
        // in the list.
        Console.Submit("both ignored");
        // Unlike a command, an alias may be overwritten by another alias.
        Console.Submit("alias both \"note 4\"");
        Console.Submit("both");
        Assert.Equal(["1", "2,3", "4"], ran);
        Assert.Equal("both: User created alias", Answer("help both"));
    }

    [Fact]
    public void Lines_that_run_each_other_in_a_circle_end_with_one_error()
    {
        AddNote("note");
        // The file runs itself both with and without its extension, so the two spellings must
        // count as the same file.
        Mount(("Assets/Cfg/loop.txt", "exec loop.txt\nexec loop"));
        // The first circle found ends the whole run: neither the second "a" adds an error nor does
        // the note at the end run.
        Console.Submit("alias a \"a;a;note\"");
        Assert.Contains("in a circle", Assert.Single(Answer("a").Split('|')));
        Assert.Contains("in a circle", Assert.Single(Answer("exec loop").Split('|')));
        // A line submitted afterwards runs normally, so the guard against circles must not stay
        // set after an error.
        Console.Submit("note after");
        Assert.Equal("after", Assert.Single(ran));
    }

    [Fact]
    public void Flags_keep_lines_from_running()
    {
        AddNote("cheat", ConFlags.Cheat);
        _ = new ConCommand("host", () => ran.Add("host"), flags: ConFlags.ServerOnly);
        // Both are held back without any message.
        Assert.Equal("", Answer("cheat") + Answer("host"));
        Assert.Empty(ran);
        Halcyra.Sessions.GameMode.AreCheatsEnabled = true;
        Assert.Equal("", Answer("cheat") + Answer("host"));
        // The one entry is the empty argument list of cheat. The other command would have added
        // "host", so cheats don't lift ServerOnly.
        Assert.Equal("", Assert.Single(ran));
    }

    [Theory]
    [InlineData("flag", "1", "1")]
    [InlineData("flag", "yes", "0")]
    [InlineData("int", " -7 ", "-7")]
    [InlineData("int", "3.5", "5")]
    [InlineData("int", "1 2", "5")]
    [InlineData("uint", "-1", "5")]
    [InlineData("float", "1e3", "1000")]
    [InlineData("float", "0,5", "0.5")]
    [InlineData("text", "\"a  b\" c", "a  b c")]
    public void A_variable_takes_only_text_that_fits(string name, string text, string value)
    {
        // German writes a decimal comma, so anything that followed the current culture would print
        // 0,5 instead of 0.5.
        System.Globalization.CultureInfo.CurrentCulture = new("de-DE");
        // Each starting value shows whether a text was refused: int stays 5 for "3.5". The flag
        // starts as true, so 0 for "yes" means that the text was taken as false.
        _ = new BoolConVar("flag", true);
        _ = new IntConVar("int", 5);
        _ = new UIntConVar("uint", 5);
        _ = new FloatConVar("float", 0.5f);
        _ = new StringConVar("text", "");
        Console.Submit($"{name} {text}");
        // The name alone answers with the stored value.
        Assert.Equal(value, Answer(name));
    }

    [Fact]
    public void A_variable_is_verified_then_stored_then_announced()
    {
        var speed = new IntConVar("speed", 10, onChanged: (old, now) => ran.Add($"{old}>{now}"), verify: (wanted, _) => Math.Min(wanted, 99));
        ran.Clear();
        // The event belongs to the type and not to one variable. Its text already holds the new
        // value, so storing comes before announcing.
        ConVar.OnDirty += variable => ran.Add($"dirty {variable.GetInvocationString()}");
        // Setting the present value announces nothing.
        speed.Value = 10;
        // verify cuts 500 down to 99 before it is stored, so listeners never see 500.
        speed.Value = 500;
        // This silences only onChanged; OnDirty is raised all the same.
        speed.SetValue(7, fireChangeEvent: false);
        speed.Revert();
        Assert.Equal(["dirty speed 99", "10>99", "dirty speed 7", "dirty speed 10", "7>10"], ran);
    }

    [Fact]
    public void A_field_follows_its_variable_only_while_it_listens()
    {
        var speed = new IntConVar("speed", 10);
        var field = new IntConVarField(speed);
        speed.Value = 20;
        // The text of a field shows the value it holds itself, while Value reads the variable
        // behind it, so the two differ after a change it didn't hear.
        Assert.Equal(("10", 20), ($"{field}", field.Value));
        // Listening begins by writing the field's own 10 to the variable, which replaces the 20.
        field.StartListening();
        Assert.Equal(10, speed.Value);
        speed.Value = 30;
        field.StopListening();
        speed.Value = 40;
        Assert.Equal("30", $"{field}");
        // The field missed the 40 and still holds 30, which it now writes back.
        field.PushValueToConVar();
        Assert.Equal(30, speed.Value);
    }

    [Fact]
    public void A_typed_command_runs_only_with_what_it_asks_for()
    {
        // The accepted types come from the parameters of the delegate; words are converted to
        // them, and a wrong type or count keeps it from being called.
        _ = new DynamicConCommand("bag", (int size, string name) => ran.Add($"{name}:{size}"));
        ran.Clear();
        Console.Submit("bag five red");
        Console.Submit("bag 5");
        Console.Submit("bag 5 red");
        Assert.Equal("red:5", Assert.Single(ran));
        Assert.Equal(["Parameter #1 with value \"five\" is of the wrong type. Command accepts: Int32, String",
            "Invalid parameter count. Command accepts: Int32, String"], Complaints);
    }

    [Fact]
    public void The_log_holds_the_last_fifty_lines_and_hears_other_threads()
    {
        HalcyraCore.KickStart();
        Pass(0.5); // The managers start, and have things to say; the store answers a little later.
        Console.Log.Clear();
        Console.Log.OnMessageAdded += message =>
        {
            if (message.Message == "from a worker") Log.Info("answered");
        };
        // The worker has ended before the numbers are printed, yet its line comes after 59: lines
        // from other threads wait for the next frame of the main thread.
        var worker = new Thread(() => Log.Warning("from a worker"));
        worker.Start();
        worker.Join();
        for (int i = 0; i < 60; i++) Console.Print($"{i}");
        Assert.Equal(50, Console.Log.Messages.Count);
        Pass(0.02);
        Assert.Equal([new("59", LogMessageType.Log), new("from a worker", LogMessageType.Warning), new("answered", LogMessageType.Log)], Console.Log.Messages.TakeLast(3));
    }

    [Fact]
    public void A_line_is_shown_in_its_colours_but_not_in_another_size()
    {
        Assert.Equal("<color=#ff9b00ff><b>a</b>bc</color>", new LogMessage("<b>a</b>bc", LogMessageType.Warning).RichMessage);
        Assert.DoesNotContain("<size=900>", new LogMessage("<size=900>me", LogMessageType.Log).RichMessage, StringComparison.Ordinal);
    }

    [Fact]
    public void What_is_typed_so_far_suggests_entries()
    {
        foreach (string name in "zz_hop hop shop hopper".Split(' ')) AddNote(name);
        // The full match comes first, then names that begin with the text, then those that only
        // contain it, whatever the order of registration.
        Assert.Equal(["hop", "hopper", "shop", "zz_hop"], Console.FindCommandSuggestions("hop").Select(suggestion => suggestion.Command.Name));
        Assert.True(Console.FindCommandSuggestions("hop")[0].IsFullMatch);
        Assert.Empty(Console.FindCommandSuggestions("Hop"));
    }

    [Fact]
    public void Typed_lines_can_be_leafed_through()
    {
        foreach (string line in "one two two three".Split(' ')) Console.RecordUserInput(line);
        // A line repeated at once is kept once. Stepping past the oldest gives null without
        // moving, so the step back from "one" gives "two".
        Assert.Equal(["three", "two", "one", null, "two"], new[] { 1, 1, 1, 1, -1 }.Select(Console.CycleUserInput));
    }
}
