/*
 * Moves actors with two colliders through a trigger and writes down who is told to enter and
 * leave. An actor counts once, from its first collider inside to its last, even if a collider is
 * destroyed, comes off or is switched off meanwhile. The list of names shows the events, and the
 * trigger's Components show who is inside now.
 */
using Halcyra.World;
using Runtime.Physics;

namespace Tests.World;

public class ComponentTriggerTests : HostTest
{
    sealed class ActorTrigger : ComponentTrigger<Actor>;

    readonly ActorTrigger trigger;
    readonly List<string> told = [];

    public ComponentTriggerTests()
    {
        trigger = SceneObject.Create("Trigger").Add<ActorTrigger>();
        // The box comes with the trigger and reaches 2 m to each side of the middle.
        trigger.Get<BoxCollider>()!.Size = new(4);
        trigger.OnComponentEnter += actor => told.Add($"in {actor.Name}");
        trigger.OnComponentExit += actor => told.Add($"out {actor.Name}");
    }

    /// <summary>Two colliders, one a metre before the other.</summary>
    static Actor NewActor(string name, float place)
    {
        var made = SceneObject.Create(name);
        made.Transform.Position = new(place, 0, 0);
        made.Add<RigidBody>().UsesGravity = false;
        made.Add<SphereCollider>().Radius = 0.2f;
        SceneObject.Create("Nose", made.Transform).Add<SphereCollider>().Radius = 0.2f;
        made.Transform.Children[0].LocalPosition = new(1, 0, 0);
        return made.Add<Actor>();
    }

    [Fact]
    public void One_is_inside_from_its_first_collider_to_its_last()
    {
        var actor = NewActor("A", -6);
        Pass(0.1);
        actor.Rigidbody!.Velocity = new(5, 0, 0);
        while (actor.Transform.Position.X < 1.5f) Pass(Clock.PhysicsStep); // Its nose is out again.
        // With the body at 1.5 the nose is at 2.5 and past the edge at 2, but the body is still
        // in, so there is no exit yet.
        Assert.Equal(["in A"], told);
        Pass(1);
        Assert.Equal(["in A", "out A"], told);
        Assert.Empty(trigger.Components);
    }

    [Fact]
    public void What_loses_a_collider_inside_still_leaves()
    {
        var (broken, torn) = (NewActor("Broken", 0), NewActor("Torn", 0.5f));
        Pass(0.1);
        broken.Transform.Children[0].Object.Destroy();
        // With a rigid body of its own the nose no longer belongs to the actor, and it mustn't
        // hold the actor inside.
        torn.Transform.Children[0].Object.Add<RigidBody>().UsesGravity = false; // It comes off, and stays.
        Pass(0.1);
        told.Clear();
        foreach (var actor in (Actor[])[broken, torn]) actor.Rigidbody!.Velocity = new(0, 20, 0);
        Pass(0.5);
        // Both leave in the same upward move, so their order is left open by sorting.
        Assert.Equal(["out Broken", "out Torn"], told.Order());
    }

    [Fact]
    public void What_goes_away_inside_is_not_inside_any_more()
    {
        var (switched, destroyed, left) = (NewActor("Switched", -1), NewActor("Destroyed", 0), NewActor("Left", 0.5f));
        Pass(0.1);
        Assert.Equal(3, trigger.Components.Count());
        told.Clear();
        switched.Object.IsActive = false;
        destroyed.Object.Destroy();
        Pass(0.1);
        // An actor that is switched off is told as leaving; a destroyed one just drops out of the
        // components without an event.
        Assert.Equal(["out Switched"], told);
        Assert.Equal([left], trigger.Components);
        trigger.Object.IsActive = false;
        // Switching the trigger off lets go of whoever is left at once, without waiting for a
        // step.
        Assert.Equal(["out Switched", "out Left"], told);
    }
}
