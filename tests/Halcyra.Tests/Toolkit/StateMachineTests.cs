/*
 * Checks the order in which StateMachine leaves and enters its states. The list seen is the
 * machine's Owner, and a Step writes its calls there: + for Enter, - for Exit, the bare name for
 * Update. The constructor enters the first state itself, so "+a" is there before a test makes its
 * first call.
 */
namespace Tests.Toolkit;

public class StateMachineTests
{
    class Step(string name) : State<List<string>, Step>
    {
        public Step? EntersNext { get; init; }

        public override void Enter()
        {
            Owner.Add("+" + name);
            // Changes the state from within Enter, so the machine must already be able to leave
            // the state it is just entering.
            if (EntersNext is not null) StateMachine.ChangeState(EntersNext);
        }

        public override void Update() => Owner.Add(name);
        public override void Exit() => Owner.Add("-" + name);
        public override void OnReEnter() => Owner.Add("again " + name);
    }

    readonly List<string> seen = [];

    [Fact]
    public void Hands_back_to_the_previous_state()
    {
        var (a, b) = (new Step("a"), new Step("b"));
        var machine = new StateMachine<List<string>, Step>(seen, a);
        machine.ChangeState(b);
        machine.Update();
        machine.ChangeToPreviousState();
        // Going back calls Enter and then OnReEnter, hence "+a again a".
        Assert.Equal("+a -a +b b -b +a again a", string.Join(' ', seen));
        Assert.Equal((a, b), (machine.CurrentState, machine.PreviousState));
    }

    [Fact]
    public void Stops_when_there_is_nothing_to_go_back_to()
    {
        var machine = new StateMachine<List<string>, Step>(seen, new("a"));
        // Without a previous state the machine ends up with none: no Exit is logged and the later
        // Update does nothing.
        machine.ChangeToPreviousState();
        machine.Update();
        Assert.Equal(["+a"], seen);
        Assert.Null(machine.CurrentState);
    }

    [Fact]
    public void A_state_may_pass_on_while_it_is_entered()
    {
        var passing = new Step("a") { EntersNext = new("b") };
        var machine = new StateMachine<List<string>, Step>(seen, passing);
        Assert.Equal("+a -a +b", string.Join(' ', seen));
        Assert.Same(passing, machine.PreviousState);
        Assert.Equal("Step", passing.ToString());
    }
}
