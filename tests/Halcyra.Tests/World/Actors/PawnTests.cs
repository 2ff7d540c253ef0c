/*
 * Checks how pawns and controllers are tied together and how a driver's input gets to both. The
 * pawns and the controller are fresh for each test, and either side can start a possession, after
 * which both raise their change events in a fixed order. The controller's input belongs to the
 * pawn it holds now, and a pawn's input can travel as bytes from one pawn to another.
 */
using Halcyra.Controls;
using Halcyra.World;
using Runtime.Networking;

namespace Tests.World;

public class PawnTests : HostTest
{
    sealed class Setup : InputSetup
    {
        /// <summary>
        /// The indices 3 and 2 are the slots that the input test fills and reads again, so they
        /// must change together with it.
        /// </summary>
        protected override IReadOnlyList<Halcyra.Controls.Action> GetActions() =>
            [new() { InputType = ActionInputType.Axis, AxisIndex = 3 }, new() { InputType = ActionInputType.Button, ButtonIndex = 2 }];
    }

    readonly Pawn first = SceneObject.Create("First").Add<Pawn>(), second = SceneObject.Create("Second").Add<Pawn>();
    readonly Controller controller = SceneObject.Create("Controller").Add<Controller>();

    [Fact]
    public void A_controller_lets_go_of_one_pawn_before_it_takes_the_next()
    {
        var told = new List<string>();
        void Watch(Pawn pawn) => pawn.OnPossessionChanged += (now, before) => told.Add($"{pawn.Name}: {before.OrNull()?.Name} to {now.OrNull()?.Name}");
        Watch(first);
        Watch(second);
        controller.OnPossessionChanged += (now, before) => told.Add($"{before.OrNull()?.Name} to {now.OrNull()?.Name}");
        first.Possess(controller);
        // Possessing again with the same controller adds nothing to the expected list.
        first.Possess(controller);
        controller.Possess(second);
        controller.Possess(null);
        // On a change the old pawn lets go first, then the new one is taken, and the controller
        // tells last.
        Assert.Equal([
            "First:  to Controller", " to First",
            "First: Controller to ", "Second:  to Controller", "First to Second",
            "Second: Controller to ", "Second to "], told);
    }

    [Fact]
    public void Death_lets_go_of_what_was_held_down_but_only_for_the_pawn_in_hand()
    {
        controller.Possess(first);
        controller.Possess(second);
        controller.Input.AnalogAxes[0].Value = 1;
        // The first pawn was given up by then, so its death must leave the 1 on the axis alone.
        first.Die();
        Assert.Equal(1, controller.Input.AnalogAxes[0].Value);
        second.Die();
        Assert.Equal(0, controller.Input.AnalogAxes[0].Value);
    }

    [Fact]
    public void The_owners_input_arrives_at_the_pawn_and_its_controller()
    {
        var setup = DataAsset.Create<Setup>();
        setup.Initialize();
        first.InputSetup = second.InputSetup = setup;
        second.Possess(controller);
        first.ControllerInput.AnalogAxes[3].Value = 0.5f;
        first.ControllerInput.ButtonAxes[2].Value = 0.2f;
        var writer = new MessageWriter();
        writer.Start(1);
        first.Serialize(writer);
        Assert.Equal(3, writer.Length - MessageWriter.HeaderSize);
        second.Interpolate(second.Deserialize(new(), MessageReader.Of(writer.Finish())));
        // The axis comes back in steps of 1/127: 0.5 * 127 = 63.5 becomes 64. The button only
        // knows up and down, so 0.2 arrives as 1.
        foreach (ControllerInput input in new[] { second.ControllerInput, controller.Input })
            Assert.Equal((64 / 127f, 1), (input.AnalogAxes[3].Value, input.ButtonAxes[2].Value));
    }
}
