/*
 * Checks how an actor is hurt, dies and revives on the server, and what a client's copy sees of
 * it. Tests act on actor; Replicate then collects its dirty bits with Note, and SendTo writes them
 * into a message that copy reads. Watch logs the events of both as short lines, in events and in
 * seen, so their order can be compared. Nothing reaches copy until a test calls Replicate or
 * SendTo.
 */
using Halcyra.World;
using Runtime.Networking;

namespace Tests.World;

/// <summary>An actor on the server, and its copy on a client.</summary>
public class HealthTests : HostTest
{
    sealed class Dummy : Actor
    {
        /// <summary>Sends what the last frame changed.</summary>
        public void SendTo(Dummy copy, bool isInitial = false)
        {
            var writer = new MessageWriter();
            writer.Start(1);
            // Puts back the bits gathered by Note, which the actor itself may no longer carry. A
            // first message goes out without them.
            if (!isInitial) SetDirtyBit(changes);
            OnSerialize(writer, isInitial);
            MessageReader reader = MessageReader.Of(writer.Finish());
            copy.OnDeserialize(reader, isInitial);
            // The reader must use up exactly what was written; leftover bytes would mean that the
            // two sides disagree about the format.
            Assert.Equal(0, reader.Remaining);
            changes = 0;
        }

        uint changes;

        /// <summary>The host sends its updates at the end of each frame, and this test reads them before.</summary>
        public void Note() => changes |= DirtyBits;
    }

    readonly Dummy actor = Make("Actor"), copy = Make("Copy");
    readonly List<string> events = [], seen = [];

    public HealthTests()
    {
        actor.Spawn();
        Watch(actor, events);
        Watch(copy, seen);
    }

    static Dummy Make(string name)
    {
        var made = SceneObject.Create(name).Add<Dummy>();
        made.AutoSpawn = false; // a copy isn't the server's
        return made;
    }

    static void Watch(Dummy watched, List<string> log)
    {
        watched.OnDamaged += hurt => log.Add($"-{hurt.Damage} {hurt.DamageType}");
        watched.OnDeath += hurt => log.Add("dead by " + (hurt.Instigator.OrNull()?.Object.Name ?? "nobody"));
        watched.OnRevived += _ => log.Add("alive");
    }

    void Replicate()
    {
        actor.Note();
        actor.SendTo(copy);
    }

    [Fact]
    public void Every_hurt_and_the_death_are_seen_by_clients_in_order()
    {
        actor.TakeDamage(new() { Damage = 30, DamageType = DamageType.Fire });
        // Only 70 health is left, yet the event tells the full 100, and the health stops at 0.
        actor.TakeDamage(new() { Damage = 100, Instigator = actor });
        Assert.Equal(["-30 Fire", "-100 Default", "dead by Actor"], events);
        Replicate();
        Assert.Equal(events, seen);
        Assert.Equal((0, false), (copy.Health, copy.IsAlive));
        actor.Revive();
        Replicate();
        Assert.Equal(("alive", 100, true), (seen[^1], copy.Health, copy.IsAlive));
    }

    [Fact]
    public void Who_dies_and_comes_back_between_two_updates_lives()
    {
        actor.Die();
        actor.Revive();
        Replicate();
        // One message covers both the death and the revival, so the copy must end on "alive" and
        // not on the death.
        Assert.Equal((100, true, "alive"), (copy.Health, copy.IsAlive, seen[^1]));
    }

    [Fact]
    public void A_death_is_told_even_when_too_much_happens_at_once()
    {
        // The hundredth hurt kills. So many hurts are too much for one update, but the death must
        // still arrive, and just once.
        for (int i = 0; i < 100; i++) actor.TakeDamage(new() { Damage = 1 });
        Assert.Contains("would overflow", Complaints[0]);
        Replicate();
        Assert.Equal("dead by nobody", Assert.Single(seen, line => line[0] == 'd'));
        Assert.False(copy.IsAlive);
    }

    [Fact]
    public void Who_comes_late_finds_the_dead_dead_and_hears_no_bang()
    {
        // Setting the health to 0 is a death without a hurt, so no damage line comes before it. A
        // first message then hands over the state and raises no events.
        actor.Health = 0;
        Assert.Equal(["dead by nobody"], events);
        actor.SendTo(copy, isInitial: true);
        Assert.Equal((0, false), (copy.Health, copy.IsAlive));
        Assert.Empty(seen);
    }

    [Fact]
    public void The_invulnerable_and_the_dead_lose_nothing()
    {
        actor.IsGodModeEnabled = true;
        actor.TakeDamage(new() { Damage = 10 });
        // God mode holds off even Die, not just damage.
        actor.Die();
        Assert.Equal((100, 0), (actor.Health, events.Count));
        actor.IsGodModeEnabled = false;
        actor.Die();
        actor.Die();
        // A dead actor ignores a new health value and stays at 0; in the tests above it is Revive
        // that brings it back.
        actor.Health = 50;
        Assert.Equal((0, 2), (actor.Health, events.Count));
    }

    [Fact]
    public void A_simulated_hurt_is_only_for_show()
    {
        // Gives the host time to send what the spawn changed, so that a dirty bit found later
        // would come from the hurt.
        Pass(0.1);
        actor.TakeDamage(new() { Damage = 10, IsSimulation = true });
        Assert.Equal((100, 1, 0u), (actor.Health, events.Count, actor.DirtyBits));
    }

    [Fact]
    public void After_a_hurt_there_can_be_a_moment_of_mercy()
    {
        var health = new HealthModule(SceneObject.Create("Bone"), 100) { UseInvulnerabilityFrames = true, InvulnerabilityFramesDuration = 0.5f };
        // The hurts fall at 0, 0.3 and 0.6 s. The second lies within the 0.5 s and is ignored, and
        // it doesn't start the time anew, or the third would be ignored too: 100 - 2 * 10 = 80.
        foreach (double wait in new[] { 0, 0.3, 0.3 })
        {
            Pass(wait);
            health.TakeDamage(new() { Damage = 10 });
        }
        Assert.Equal(80, health.Health);
    }

    [Fact]
    public void Without_a_server_nobody_is_hurt()
    {
        // Without a running server both the hurt and the direct setting of the health are refused,
        // and no event is raised.
        manager.Stop();
        copy.TakeDamage(new() { Damage = 10 });
        copy.Health = 5;
        Assert.Equal((100, 0), (copy.Health, seen.Count));
    }
}
