/*
 * Runs a hierarchical state machine over a small map: the region harbour with quay and crane, and
 * the region country with hill. The constructor wires the states together in one StateDiagram,
 * then Start creates the machine, whose first Update enters the entry state. The tests move on by
 * calling Leave, Sail or Evacuate on a state, which return whether a transition was taken. States
 * note their entering and leaving in the list that is the machine's owner, so the expected texts
 * also fix the order.
 */
using Halcyra.Toolkit.HierarchicalFiniteStateMachine;

namespace Tests.Toolkit;

public class HierarchicalStateTests : RuntimeTest
{
    sealed class Place(string name, StateDiagram diagram) : SubState<List<string>>(name, diagram)
    {
        public StatePoint Pier { get; private set; } = null!;

        /// <summary>
        /// Relies on a transition being there, even for the first place entered; the one from
        /// harbour to quay provides it. RightPoint is the point of arrival.
        /// </summary>
        public override void Enter(StateTransition? transition) => Owner.Add($"+{Id} by {transition!.RightPoint.Name}");
        public override void Exit(StateTransition? transition) => Owner.Add($"-{Id}");
        public bool Leave() => Transition(DefaultExitPoint);
        public bool Sail() => Transition(Pier);
        protected override void CreateEntryPoints() => AddEntryPoint(2, "road");
        protected override void CreateExitPoints() => Pier = AddExitPoint(2, "pier");
    }

    sealed class Region : SuperState<List<string>>
    {
        public Region(string id, StateDiagram diagram, params Place[] places) : base(id, diagram)
        {
            // This exit belongs to the region, so it works from whichever of its places is
            // current.
            Evacuation = new(1, "evacuation", this);
            foreach (var place in places) Assert.True(AddSubState(place));
        }

        public SuperStatePoint Evacuation { get; }

        public bool Evacuate() => Transition(Evacuation);
        protected override void Enter() => Owner.Add("+" + Id);
        protected override void Exit() => Owner.Add("-" + Id);
    }

    readonly List<string> seen = [];
    readonly StateDiagram diagram = new("map");
    readonly Place quay, crane, hill;
    readonly Region harbour, country;

    public HierarchicalStateTests()
    {
        (quay, crane, hill) = (new("quay", diagram), new("crane", diagram), new("hill", diagram));
        (harbour, country) = (new("harbour", diagram, quay, crane), new("country", diagram, hill));
        diagram.EntryState = harbour;
        // A transition from a region to one of its own places says where the region begins.
        diagram.AddTransition(harbour, quay);
        diagram.AddTransition(country, hill);
        // Index 0 is the default entry point and index 1 the added "road", so crane is entered "by
        // road". No transition starts at a pier, which is why Sail fails.
        diagram.AddTransition(quay.DefaultExitPoint, crane.EntryPoints[1]);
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
        Assert.False(crane.Leave()); // It isn't there.
        Assert.False(quay.Sail()); // No way leads on.
        Assert.True(quay.Leave());
        Assert.True(harbour.Evacuate());
        machine.Update();
        // The harbour has been left by now, so its exit no longer leads anywhere.
        Assert.False(harbour.Evacuate());
        // When a region is left, the regions change before their places: "-harbour" and "+country"
        // come ahead of "-crane" and "+hill".
        Assert.Equal(["+harbour", "+quay by Default entry", "-quay", "+crane by road", "-harbour", "+country", "-crane", "+hill by Default entry"], seen);
    }

    [Fact]
    public void A_point_leads_to_one_place_only()
    {
        // The exit of quay already leads to crane, so a second transition from it is refused with
        // a complaint.
        Assert.False(diagram.AddTransition(quay.DefaultExitPoint, hill.DefaultEntryPoint));
        Assert.Equal(["Failed to add state transition to left-hand state \"Place\"."], Complaints);
        // This also removes transitions that arrive at crane, which frees the exit of quay for a
        // new one.
        diagram.RemoveTransitions(crane);
        Assert.True(diagram.AddTransition(quay.DefaultExitPoint, hill.DefaultEntryPoint, out var transition));
        Assert.Same(transition, diagram.GetTransition(transition.Id));
        Start();
        Assert.True(quay.Leave());
        Assert.Equal("+hill by Default entry", seen[^1]);
    }

    [Theory]
    [InlineData("crane", "crane", 0)]
    [InlineData("country hill", "hill", 0)]
    [InlineData("hill", "quay", 1)]
    [InlineData("sea quay", "quay", 1)]
    public void A_command_goes_to_a_state(string arguments, string expected, int warnings)
    {
        var machine = Start();
        // Two words name a region and a place in it, one word a place in the current region. The
        // machine starts in harbour, so "hill" alone isn't found there, and neither is the region
        // "sea". Both leave it at quay with one warning.
        HierarchicalFiniteStateMachine<List<string>>.CommandState(arguments.Split(' '), machine, new ConCommand("map_state", () => { }));
        Assert.Equal(expected, machine.SubStateMachine.CurrentState?.Id);
        Assert.Equal(warnings, Complaints.Count);
    }
}
