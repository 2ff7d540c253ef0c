/*
 * Checks what crashes do to a car: parts dent, hang or come off, wheels roll away, meshes bend,
 * and the same crash is told only once. Most tests make a car with its parts through
 * NewCarWithParts, then hurt it by a made-up damage event, by setting a part's health or by a real
 * collision. What the car reports through OnHit gathers in the hits list, and Part finds what is
 * still attached to the car field inherited from DrivingTest.
 */
using System.Numerics;
using Halcyra.World;
using Runtime.Drawing;

namespace Tests;

/// <summary>What a crash leaves of a car.</summary>
public class CrashTests : DrivingTest
{
    readonly List<CollisionDamageEvent> hits = [];

    /// <summary>Things have parts and dents only where somebody sees them.</summary>
    static T Seen<T>(Func<T> make)
    {
        // Set by reflection for as long as the object is being made. The value belongs to the
        // whole process, so the finally block turns it back even if the making throws; otherwise
        // later tests would run as if somebody watched.
        var isHeadless = typeof(App).GetProperty(nameof(App.IsHeadless))!;
        isHeadless.SetValue(null, false);
        try { return make(); }
        finally { isHeadless.SetValue(null, true); }
    }

    /// <summary>
    /// Subscribes before the first step, so hits holds whatever this car reports from its start on.
    /// </summary>
    Car NewCarWithParts(float yaw = 0)
    {
        var made = Seen(() => NewCar("Crumb", default, yaw));
        made.OnHit += hits.Add;
        Pass(Clock.PhysicsStep);
        return made;
    }

    /// <summary>
    /// Strikes a point 1.6 m ahead of the car's origin and half a metre up, moving against the car.
    /// 3.6 turns km/h into m/s: 72 km/h becomes 20.
    /// </summary>
    static CollisionDamageEvent FromAhead(Car car, float kmh) =>
        new() { Point = car.Transform.ToWorld(new(0, 0.5f, 1.6f)), Velocity = -car.Transform.Forward * (kmh / 3.6f) };

    /// <summary>
    /// Gives null once the part has left the list of the car, which the tests take as the sign that
    /// it has come off.
    /// </summary>
    VehiclePart? Part(string name) => car.VehicleDamage!.VehicleParts.Find(part => part.Name == name);

    [Theory]
    [InlineData(40, true, false)]
    [InlineData(70, true, true)]
    [InlineData(100, false, false)]
    public void A_bumper_is_dented_at_40_hangs_at_70_and_flies_at_100(float kmh, bool isOn, bool isHanging)
    {
        car = NewCarWithParts();
        // Fetched before the crash, because at 100 km/h the lookup no longer finds it. Comparing
        // the two afterwards tells whether it is still on.
        var bumper = (HangingPart)Part("BumperFront")!;
        float health = car.Health;
        car.VehicleDamage!.SimulateDamage(FromAhead(car, kmh));
        Assert.Equal((isOn, isHanging), (Part("BumperFront") == bumper, bumper.IsHanging));
        // Simulated damage touches the parts alone; the health of the car has to stay as it was.
        Assert.Equal(health, car.Health);
        Assert.NotNull(Part("BumperRear"));
        Assert.NotNull(Part("Body"));
    }

    [Fact]
    public void A_part_that_comes_off_flies_on_with_the_car_and_is_solid_and_heavy()
    {
        car = NewCarWithParts();
        car.Rigidbody!.Velocity = new(0, 0, 20);
        var bumper = Part("BumperFront")!;
        Assert.All(bumper.Colliders, collider => Assert.False(collider.IsRunning));
        // Zero health detaches the part within this call: its body is looked up right after, with
        // no step in between.
        bumper.SetHealth(0);
        var body = bumper.Get<Runtime.Physics.RigidBody>()!;
        Assert.Equal(bumper.Mass, body.Mass);
        // The part takes over the car's 20 m/s, give or take what the break adds.
        Assert.InRange(body.Velocity.Z, 18, 24);
        Assert.All(bumper.Colliders, collider => Assert.True(collider.IsRunning));
        Pass(6);
        Assert.True(bumper.IsDestroyed);
    }

    /// <summary>It had lain there with it until the car exploded elsewhere, and then took off with the speed of something on a very long arm.</summary>
    [Fact]
    public void What_is_mounted_on_a_part_goes_along_with_it()
    {
        car = NewCarWithParts();
        var bonnet = Part("Bonnet")!;
        var horn = SceneObject.Create("Horn", bonnet.Transform).Add<StaticVehiclePart>();
        // The horn is a part of the car in its own right, though it hangs below the bonnet in the
        // scene.
        car.VehicleDamage!.AddPart(horn);
        bonnet.SetHealth(0);
        // By now the bonnet is off, and the horn must have left the car's list with it. Were it
        // still listed, this call would tear it from the bonnet.
        car.VehicleDamage.BreakParts(breakInvulnerableParts: true);
        Assert.Same(bonnet.Transform, horn.Transform.Parent);
        Assert.Null(horn.Owner);
    }

    [Fact]
    public void A_lost_wheel_rolls_away_as_large_as_it_was()
    {
        car = NewCarWithParts();
        car.Rigidbody!.Velocity = new(0, 0, 20);
        var parts = new List<WheelPart>();
        car.Object.GetAll(parts);
        // The bodies known before are remembered, so that the one body added by the detached wheel
        // can be told apart from them.
        var known = new List<Runtime.Physics.RigidBody>();
        Scenes.Active.FindAll(known);
        float radius = parts[0].WheelData.Collider.Radius;
        parts[0].Detach();
        Pass(0.5);
        var bodies = new List<Runtime.Physics.RigidBody>();
        Scenes.Active.FindAll(bodies);
        var wheel = Assert.Single(bodies.Except(known));
        // The box around a wheel is about two radii high and grows as the wheel tilts, so a little
        // less than 2 and up to 3 are allowed.
        Assert.InRange(wheel.Get<MeshRenderer>()!.Bounds.Size.Y, 1.9f * radius, 3 * radius);
        Assert.InRange(wheel.Transform.Position.Y, 0.9f * radius, 3);
        Assert.InRange(wheel.AngularVelocity.Length(), 0, 120);
    }

    [Fact]
    public void One_crash_is_noticed_once_whoever_tells_of_it()
    {
        car = NewCarWithParts();
        var other = NewCar("Auntie", new(0, 0, 12), 180);
        other.Rigidbody!.Velocity = new(0, 0, -15);
        while (hits.Count == 0) Pass(Clock.PhysicsStep);
        // The physics has just noticed this crash, and now the message about it arrives as well.
        // Both together must raise OnHit once.
        car.TakeDamage(new() { IsReplication = true, Damage = 8, Instigator = other });
        Pass(Clock.PhysicsStep);
        Assert.Single(hits);
        Pass(1);
        hits.Clear();
        // A second later the same message stands for a new crash. It gives no point, so the place
        // of the hit has to follow from where the instigator is.
        car.TakeDamage(new() { IsReplication = true, Damage = 8, Instigator = other });
        Pass(Clock.PhysicsStep);
        // In the car's own space a positive dot product means that the hit lies on the half facing
        // the other car.
        var side = car.Transform.ToLocal(Assert.Single(hits).Point);
        Assert.True(Vector3.Dot(side, car.Transform.ToLocal(other.Transform.Position)) > 0, "the side away from the attacker is marked");
    }

    [Theory]
    [InlineData(1f, false)]
    [InlineData(0.4f, false)]
    [InlineData(0f, true)]
    public void Who_comes_late_finds_a_car_marked_by_the_health_it_has_lost_and_hears_no_bang(float health, bool isWreck)
    {
        bool isMarked = health < 1;
        // No step passes before the health is set, as for a car that arrives already damaged.
        car = Seen(() => NewCar("Crumb", default, 0));
        int whole = car.VehicleDamage!.VehicleParts.Count;
        bool hasDied = false;
        car.OnDeath += _ => hasDied = true;
        car.SetHealthDirectly((int)(health * car.MaxHealth), processDeath: true, fireDeathEvent: false); // As it arrives.
        Pass(0.5);
        Assert.Equal(isWreck, car.VehicleVisuals!.WreckFire.Exists());
        // A mark may be a part with less than full health or one that is gone, hence the
        // comparison with the first count.
        Assert.Equal(isMarked, car.VehicleDamage.VehicleParts.Exists(part => part.Health < part.MaxHealth) || car.VehicleDamage.VehicleParts.Count < whole);
        Assert.Equal(isWreck, !Part("BumperRear").Exists() && !Part("DoorL").Exists());
        var loose = new List<Runtime.Physics.RigidBody>();
        Scenes.Active.FindAll(loose);
        // Parts missing from a wreck must be gone without a trace, not fly off as scrap when
        // somebody joins.
        Assert.DoesNotContain(loose, body => body.Object.Layer == Layers.Find("Scrap"));
        Assert.False(hasDied);
    }

    [Fact]
    public void To_scrape_along_something_is_no_crash()
    {
        car = NewCarWithParts();
        var impact = new Vector3(3, 0, 30);
        // Shows that such a speed does hurt if it is taken as a whole, so the small hits below do
        // not come from a tolerant threshold.
        Assert.True(car.GetImpactDamage(impact) > 0);
        var wall = SceneObject.Create("Wall").Add<Runtime.Physics.BoxCollider>();
        (wall.Size, wall.Transform.Position) = (new(1, 4, 200), new(1.6f, 2, 60));
        // The near face of the wall is at x = 1.6 - 0.5 = 1.1 and the car drifts towards it at 1.5
        // m/s. Only that part may count as impact, not the 30 m/s along the wall.
        car.Rigidbody!.Velocity = new(1.5f, 0, 30);
        Pass(1.5);
        Assert.All(hits, hit => Assert.InRange(hit.Velocity.Length(), 0, 4));
    }

    [Fact]
    public void A_dent_keeps_the_skin_closed_and_leaves_other_cars_alone()
    {
        // Both objects start with the same mesh asset, so a dent in one must go into a mesh of its
        // own.
        var (one, other) = (Seen(Deformed), Seen(Deformed));
        var whole = other.Get<MeshRenderer>()!.Mesh!;
        one.Get<MeshDeformer>()!.DeformMeshGlobal(new(0, 0.6f, 1.6f), new(0, 0, -20));
        var dented = one.Get<MeshRenderer>()!.Mesh!;
        Assert.NotSame(whole, dented);
        Assert.Same(whole, other.Get<MeshRenderer>()!.Mesh);
        var places = new Dictionary<Vector3, Vector3>();
        float deepest = 0;
        for (int i = 0; i < whole.Vertices.Length; i++)
        {
            var (before, after) = (whole.Vertices[i].Position, dented.Vertices[i].Position);
            // Several vertices can share one place. The first stores where it went and the others
            // must go to the same spot, or the skin would tear open there.
            Assert.Equal(after, places.TryGetValue(before, out var twin) ? twin : places[before] = after);
            deepest = MathF.Max(deepest, Vector3.Distance(before, after));
        }
        Assert.InRange(deepest, 0.25f, MeshDeformerSettings.Default.MaxDeformScaled + 0.001f);
        one.Get<MeshDeformer>()!.Repair();
        Assert.Same(whole, one.Get<MeshRenderer>()!.Mesh);

        static SceneObject Deformed()
        {
            var made = SceneObject.Create("Body");
            made.Add<MeshRenderer>().Mesh = Assets.Find<Mesh>("Models/Cars/Crumb#Body");
            made.Add<MeshDeformer>().Settings = MeshDeformerSettings.Default;
            return made;
        }
    }
}
