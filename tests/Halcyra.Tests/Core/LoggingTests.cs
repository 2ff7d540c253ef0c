/*
 * Checks when categories let a line through and how the console changes them. The constructor
 * makes piston a child of engine and collects written messages in lines, so a test sets a
 * verbosity and then looks at what arrived.
 */
namespace Tests.Core;

public class LoggingTests : CoreTest
{
    readonly List<string> lines = [];
    readonly LogCategory engine, piston;

    public LoggingTests()
    {
        engine = new("engine", "Engine");
        piston = new("piston", "Piston", engine);
        Log.Written += entry => lines.Add(entry.Message);
    }

    int built;

    string Build()
    {
        built++;
        return "text";
    }

    [Fact]
    public void A_gated_line_is_only_put_together_when_it_shows()
    {
        // Build sits inside the interpolated string and must still not be called: the gate is
        // asked before the parts are evaluated.
        HcDebug.Log(piston, Verbosity.Detailed, $"some {Build()}");
        HcDebug.Log(piston, Verbosity.Detailed, Build);
        Assert.Equal(0, built);
        // Setting the parent also opens piston below it.
        engine.Verbosity = Verbosity.Detailed;
        HcDebug.Log(piston, Verbosity.Detailed, $"some {Build()} {1.5:0.00}");
        // Full asks for more than Detailed, so this is dropped; the next call names no verbosity
        // and is written.
        HcDebug.LogWarning(piston, Verbosity.Full, "too much");
        HcDebug.LogWarning(piston, "always");
        Assert.Equal(["[Engine / Piston] some text 1.50", "[Engine / Piston] always"], lines);
    }

    /// <summary>
    /// Setting a child leaves its parent alone. Names match in any case, but the number 7 is no
    /// level and changes nothing.
    /// </summary>
    [Theory]
    [InlineData("log_verbosity full", Verbosity.Full, Verbosity.Full)]
    [InlineData("log_verbosity engine none", Verbosity.None, Verbosity.None)]
    [InlineData("log_verbosity piston Detailed", Verbosity.Informational, Verbosity.Detailed)]
    [InlineData("log_verbosity piston 7", Verbosity.Informational, Verbosity.Informational)]
    public void The_console_changes_what_a_category_and_those_below_it_tell(string line, Verbosity ofEngine, Verbosity ofPiston)
    {
        Console.Submit(line);
        Assert.Equal((ofEngine, ofPiston), (engine.Verbosity, piston.Verbosity));
    }

    [Fact]
    public void A_second_category_of_an_id_is_reported()
    {
        _ = new LogCategory("engine", "Other");
        Assert.Contains("engine", Assert.Single(Complaints));
    }
}
