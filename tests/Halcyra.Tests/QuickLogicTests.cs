/*
 * Checks the logic devices that levels wire together: gates, latches, sensors, arrays and timers.
 * Show mounts a small level with a switch named Plate and the devices of the test, Wire writes one
 * binding for the device that receives it, and toggling Plate sends a change through. The gate
 * table sets inputs directly and calls UpdateLogic instead. Most wiring tests read the result
 * straight after the toggle, because changes arrive without waiting for a frame.
 */
using Halcyra.QuickLogic;
using Device = Halcyra.QuickLogic.Device;

namespace Tests;

public class QuickLogicTests : CoreTest
{
    /// <summary>A level with a switch, and behind it what a test wires to it.</summary>
    static T Show<T>(string devices, string name) where T : Device
    {
        // Plate is part of the level each time, so a wire can name it as sender without the test
        // declaring it.
        Mount(("Assets/Level.xml", $"<Object> <Object name=\"Plate\"> <Switch /> </Object> {devices} </Object>"));
        SceneObject.Instantiate(Assets.Find<SceneObject>("Level")!);
        // One frame passes so that the devices are awake and bound before the test touches them.
        FrameLoop.Step(0.02);
        // Picks by type and object name together, since several devices may share one object.
        // Single fails the test if there is none or more than one.
        return FindAll<T>().Single(device => device.Name == name);
    }

    /// <summary>
    /// The binding belongs inside the BindingIssues of the receiving device. The sender is given by
    /// object name, so Wire("Plate", "In1") leads the output Out of Plate to the input In1.
    /// </summary>
    static string Wire(string device, string input = "In", string output = "Out") =>
        $"<BindingIssue Sender=\"#{device}\" OutputName=\"{output}\" InputName=\"{input}\" />";

    /// <summary>
    /// Searched anew at each use, because each test has its own level. The Switch is found as a
    /// Button, and a second Button in the level would make Single throw.
    /// </summary>
    static Button Plate => FindAll<Button>().Single();

    static List<T> FindAll<T>() where T : Device
    {
        var found = new List<T>();
        Scenes.Active.FindAll(found);
        return found;
    }

    /// <summary>Each gate is asked with a table of inputs, one after another, and keeps its memory between them.</summary>
    [Theory]
    [InlineData("AndGate", "In1 In2", "1 0.5, 1 0, 0 0", "1 0 0")]
    [InlineData("OrGate", "In1 In2", "1 0, 0 0, -1 0.1", "1 0 1")]
    [InlineData("XorGate", "In1 In2", "1 0, 1 1, 0 0", "1 0 0")]
    [InlineData("EqualGate", "In1 In2", "2 2.0005, 2 2.1", "1 0")]
    [InlineData("NotEqualGate", "In1 In2", "2 2.0005, 2 2.1", "0 1")]
    [InlineData("GreaterThanGate", "In1 In2", "2 1, 1 1", "1 0")]
    [InlineData("LessThanGate", "In1 In2", "1 2, 1 1", "1 0")]
    [InlineData("MultiplyGate", "In1 In2", "2 1, 2 1.0002, 2 3", "2 2 6")]
    [InlineData("InverseGate", "In", "0.5, 1", "1 0")]
    [InlineData("RangeChecker", "Input", "50, 50.001, -0.5", "1 0 0")]
    [InlineData("EdgeLatch", "Edge Data", "1 5, 1 6, 0 7, 1 8", "5 5 5 8")]
    [InlineData("SrLatch", "In Reset", "1 0, 0 0, 0 1, 0 0, 1 0", "1 1 0 0 0")]
    public void A_gate_answers(string gate, string inputs, string values, string answers)
    {
        // The same device answers all rows, so latches can be tested. EdgeLatch takes Data only
        // when Edge rises: 1 5 gives 5, then 1 6 and 0 7 keep 5, and 1 8 gives 8. MultiplyGate
        // shows that tiny changes are not passed on: 2 times 1.0002 stays at 2.
        var device = Show<Device>($"<Object name=\"Gate\"> <{gate} /> </Object>", "Gate");
        var heard = new List<float>();
        foreach (string[] row in values.Split(", ").Select(row => row.Split(' ')))
        {
            // Pairs the input names with the numbers of the row: "In1 In2" with "1 0.5" sets In1
            // to 1 and In2 to 0.5.
            foreach (var (name, value) in inputs.Split(' ').Zip(row)) ((QlFloat)device.FindInput(name)!.Value).Value = float.Parse(value);
            // Called by hand because nothing is wired here. The answer is read right after it,
            // without a frame in between.
            device.UpdateLogic();
            heard.Add(((QlFloat)device.Outputs.Single().Value).Value);
        }
        Assert.Equal(answers, string.Join(' ', heard));
    }

    [Fact]
    public void A_change_runs_through_a_long_row_that_hears_everything_twice()
    {
        // Both inputs of a gate hang on the gate before it. If each arriving value set off its own
        // pass down the row, the work would double at every gate and reach 2 to the power of 100,
        // so the test would never end.
        string row = string.Concat(Enumerable.Range(1, 100).Select(number =>
            $"<Object name=\"Gate{number}\"> <AndGate> <BindingIssues> {Wire(number == 1 ? "Plate" : $"Gate{number - 1}", "In1")} {Wire(number == 1 ? "Plate" : $"Gate{number - 1}", "In2")} </BindingIssues> </AndGate> </Object>"));
        var last = Show<AndGate>(row, "Gate100");
        // No frame is stepped after the toggle, so the change has to cross all hundred gates
        // within this call.
        Plate.TestToggle();
        Assert.Equal(1, last.Out.Value);
        Plate.TestToggle();
        Assert.Equal(0, last.Out.Value);
    }

    [Fact]
    public void A_ring_of_devices_comes_to_rest()
    {
        // Gate is Plate or Back, and Back is Gate and 1. The first toggle raises Gate and through
        // it Back. The second lowers Plate, but Back still holds In2 at 1, so Gate stays on. The
        // updates must stop once no value changes, or the ring would run forever.
        var gate = Show<OrGate>($"""
            <Object name="Gate"> <OrGate> <BindingIssues> {Wire("Plate", "In1")} {Wire("Back", "In2")} </BindingIssues> </OrGate> </Object>
            <Object name="Back"> <AndGate In2.Value="1"> <BindingIssues> {Wire("Gate", "In1")} </BindingIssues> </AndGate> </Object>
            """, "Gate");
        Plate.TestToggle();
        Plate.TestToggle();
        Assert.Equal(1, gate.Out.Value); // It holds itself.
    }

    [Theory]
    [InlineData("Nobody", "Out", "In", "no sender device")]
    [InlineData("Plate", "Aut", "In", "Could not find output field \"Aut\" on Plate")]
    [InlineData("Plate", "Out", "Inn", "Could not find input field \"Inn\" on Text")]
    [InlineData("Text", "Out", "In", "Type mismatch")]
    public void A_wrong_wire_is_told_and_the_others_hold(string sender, string output, string input, string complaint)
    {
        // The faulty wire stands before a correct one from Plate, so the text below proves that
        // one bad binding does not stop the next. The case Text wires the device to itself, from a
        // text output to a number input. The nested braces put a literal {0} into the format.
        var text = Show<FloatToStringGate>($"""
            <Object name="Text"> <FloatToStringGate Format="It is {"{0}"}"> <BindingIssues>
              {(sender == "Nobody" ? "<BindingIssue />" : Wire(sender, input, output))} {Wire("Plate")}
            </BindingIssues> </FloatToStringGate> </Object>
            """, "Text");
        Plate.TestToggle();
        Assert.Equal("It is 1", text.Out.Value);
        // Exactly one complaint is allowed, so the correct wire must stay silent.
        Assert.Contains(complaint, Assert.Single(Complaints));
    }

    [Theory]
    [InlineData("[{0,6}]", "[   1.5]")]
    [InlineData("{0:0.00}", "1.5")]
    [InlineData("{{0}} {0}", "{0} 1.5")]
    [InlineData("{1}", "1.5", 1)]
    [InlineData("{0", "1.5", 1)]
    public void A_number_is_set_into_a_text(string format, string text, int complaints = 0)
    {
        // The number 1.5 is set in the level itself, so the text must be right without a wire. A
        // format that asks for a missing argument, as {1}, or is left open, as {0, falls back to
        // the bare number and complains once.
        var gate = Show<FloatToStringGate>($"<Object name=\"Text\"> <FloatToStringGate Format=\"{format}\" In.Value=\"1.5\" /> </Object>", "Text");
        Assert.Equal(text, gate.Out.Value);
        Assert.Equal(complaints, Complaints.Count);
    }

    [Fact]
    public void A_room_that_is_switched_on_later_tells_the_truth()
    {
        // Gate sits in a room that is off, while Lamp and Maker outside it listen to its output.
        // Plate is toggled before the room wakes, so Gate has to fetch the current value on waking
        // and pass it on.
        var lamp = Show<SceneObjectToggleDevice>($"""
            <Object name="Room" active="false"> <Object name="Gate"> <OrGate> <BindingIssues> {Wire("Plate", "In1")} </BindingIssues> </OrGate> </Object> </Object>
            <Object name="Light" active="false" />
            <Object name="Lamp"> <SceneObjectToggleDevice Target="#Light"> <BindingIssues> {Wire("Gate")} </BindingIssues> </SceneObjectToggleDevice> </Object>
            <Object name="Copy" />
            <Object name="Maker"> <InstantiationDevice Templates="#Copy"> <BindingIssues> {Wire("Gate")} </BindingIssues> </InstantiationDevice> </Object>
            """, "Lamp");
        Plate.TestToggle();
        FrameLoop.Step(0.02);
        // Nothing may come from a gate in a room that is still off.
        Assert.False(lamp.Target!.IsActive);
        lamp.Transform.Parent!.Object.Find("Room")!.IsActive = true;
        FrameLoop.Step(0.02);
        FrameLoop.Step(0.02);
        Assert.True(lamp.Target.IsActive);
        // One child means that the maker acted once on the late signal and not again in the second
        // frame.
        Assert.Single(FindAll<InstantiationDevice>().Single().Transform.Children);
    }

    /// <summary>They have no collider but the one that comes along.</summary>
    [Theory]
    [InlineData("<TriggerDevice />", "Out")]
    [InlineData("<RigidbodyDetector LayerMask=\"Default\" />", "ObjectCount")]
    public void A_plate_that_was_off_knows_what_stands_on_it(string device, string output)
    {
        // The crate has no gravity, so it stays where the loop below puts it.
        var plate = Show<VolumeSensor>($"<Object name=\"Scales\"> {device} </Object> <Object name=\"Crate\"> <RigidBody UsesGravity=\"false\" /> <BoxCollider /> </Object>", "Scales");
        var crate = plate.Transform.Parent!.Object.Find("Crate")!;
        var seen = new List<float>();
        // The first three rounds leave the crate in place: the plate reads 1, falls to 0 when
        // switched off and must find the crate again when switched on, though nothing moved. In
        // the fourth the crate leaves while the plate is off, so the fifth must read 0 and not a
        // remembered 1.
        foreach (var (isOn, isThere) in new[] { (true, true), (false, true), (true, true), (false, false), (true, false) })
        {
            (plate.IsEnabled, crate.Transform.Position) = (isOn, new(isThere ? 0 : 10, 0, 0));
            // Ten steps of 0.02 seconds give the physics time to report what overlaps after a
            // change.
            for (int i = 0; i < 10; i++) FrameLoop.Step(0.02);
            seen.Add(((QlFloat)plate.FindOutput(output)!.Value).Value);
        }
        Assert.Equal([1, 0, 1, 0, 0], seen);
    }

    [Fact]
    public void Lists_become_ports()
    {
        // Names from the lists serve as port names: the constant Hello is an output, and the array
        // element 1 is an input. ArrayDevice and EnumeratorDevice share the object Array, whose
        // Index output is led back to the Index input of the array.
        var array = Show<ArrayDevice>($"""
            <Object name="Words"> <ConstantValue> <Values> <ConstantValueField FieldName="Hello" FieldType="String" String.Value="Good day" /> </Values> </ConstantValue> </Object>
            <Object name="Array"> <ArrayDevice Type="String"> <BindingIssues> {Wire("Words", "1", "Hello")} {Wire("Array", "Index", "Index")} </BindingIssues> <Elements> <AnyValue String.Value="none" /> <AnyValue /> </Elements> </ArrayDevice>
              <EnumeratorDevice> <BindingIssues> {Wire("Plate", "Accessor")} </BindingIssues> </EnumeratorDevice> </Object>
            """, "Array");
        // Index 0 is chosen at first and gives "none". One toggle of Plate moves on to element 1,
        // which holds what came over the wire from Words.
        Assert.Equal("none", ((QlString)array.FindOutput("Output")!.Value).Value);
        Plate.TestToggle();
        Assert.Equal("Good day", ((QlString)array.FindOutput("Output")!.Value).Value);
    }

    [Fact]
    public void A_timer_pulses_and_what_is_destroyed_is_heard_no_more()
    {
        var timer = Show<TimerDevice>($"""
            <Object name="Timer"> <TimerDevice Loop="true"> <BindingIssues> {Wire("Plate")} </BindingIssues> </TimerDevice> </Object>
            """, "Timer");
        int pulses = 0;
        // Adds up the values heard: a pulse adds 1 and the return to 0 adds nothing, so the sum is
        // the number of pulses.
        timer.Output.OnValueChanged += value => pulses += (int)value;
        Plate.TestToggle();
        // Forty steps of 0.1 seconds make 4 seconds, in which the looping timer has to pulse three
        // times.
        for (int i = 0; i < 40; i++) FrameLoop.Step(0.1);
        Assert.Equal(3, pulses);
        timer.Object.Destroy();
        FrameLoop.Step(0.1);
        // The timer was the only listener on Plate, so a count of zero shows that its destruction
        // also removed the binding on the sender's side.
        Assert.Equal(0, Plate.Out.GetListenerCount());
    }
}
