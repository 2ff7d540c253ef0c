/*
 * Runs a hierarchical state machine over a small map: the group harbour holds quay and crane, the
 * group country holds hill. The constructor wires the map, and Start makes a machine over it and
 * updates it once, so that each test begins at quay. The list seen is the machine's owner, and
 * states and groups write "+id" on entry and "-id" on exit into it, which makes the order of moves
 * readable.
 */
using Halcyra.Core;

namespace Tests.Core;

public class HierarchicalStateTests : RuntimeTest
{
    sealed class Place(string name) : SubState<List<string>>(name)
    {
        public override void Enter() => Owner.Add("+" + Id);
        public override void Exit() => Owner.Add("-" + Id);
        public void Leave() => Transition(DefaultExitPoint);
    }

    sealed class Region : SuperState<List<string>>
    {
        public Region(string id, params Place[] places) : base(id)
        {
            Evacuation = new("evacuation", this);
            foreach (var place in places) AddSubState(place);
        }

        public StatePoint<List<string>> Evacuation { get; }

        public override void Enter() => Owner.Add("+" + Id);
        public override void Exit() => Owner.Add("-" + Id);
        public bool Evacuate() => Transition(Evacuation);
    }

    readonly List<string> seen = [];
    readonly Place quay = new("quay"), crane = new("crane"), hill = new("hill");
    readonly Region harbour, country;
    readonly StateDiagram<List<string>> diagram = new("map");

    public HierarchicalStateTests()
    {
        (harbour, country) = (new("harbour", quay, crane), new("country", hill));
        diagram.AddSuperState(harbour);
        diagram.AddSuperState(country);
        diagram.EntryState = harbour;
        diagram.AddTransition(harbour, quay);
        diagram.AddTransition(country, hill);
        // Only quay has a way out to crane. Leaving crane by its own exit leads nowhere.
        diagram.AddTransition(quay.DefaultExitPoint, crane.DefaultEntryPoint);
        diagram.AddTransition(harbour.Evacuation, country);
    }

    HierarchicalFiniteStateMachine<List<string>> Start()
    {
        var machine = new HierarchicalFiniteStateMachine<List<string>>(seen, diagram);
        machine.Update();
        return machine;
    }

    [Fact]
    public void Walks_from_state_to_state_and_out_of_a_whole_group()
    {
        var machine = Start();
        crane.Leave(); // It isn't there.
        quay.Leave();
        // Evacuate succeeds only while harbour is the current group, so the second call, made from
        // country, returns false. In the expected trace the groups change over before the inner
        // states do: "-harbour +country" comes ahead of "-crane +hill".
        Assert.True(harbour.Evacuate());
        machine.Update();
        Assert.False(harbour.Evacuate());
        Assert.Equal("+harbour +quay -quay +crane -harbour +country -crane +hill", string.Join(' ', seen));
    }

    /// <summary>
    /// One argument names a state within the current group, two name a group and a state in it.
    /// From quay, "hill" alone isn't found in harbour and "sea" is no group, so both leave the
    /// machine at quay with one warning.
    /// </summary>
    [Theory]
    [InlineData("crane", "crane", 0)]
    [InlineData("country hill", "hill", 0)]
    [InlineData("hill", "quay", 1)]
    [InlineData("sea quay", "quay", 1)]
    public void A_command_goes_to_a_state(string arguments, string expected, int warnings)
    {
        var machine = Start();
        machine.CommandState(arguments.Split(' '), new ConCommand("map_state", () => { }));
        Assert.Equal(expected, machine.CurrentSubState?.Id);
        Assert.Equal(warnings, Complaints.Count);
    }
}
