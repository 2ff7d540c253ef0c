/*
 * Steers a character on foot through simulated frames and checks his speed and position and what
 * his surroundings notice. xUnit builds the class anew for each test case, so the constructor
 * gives each one a fresh ground, input setup and possessed walker. A test writes axis values into
 * the controller, steps time with Pass or PassFrames, and then reads the results, so input must be
 * set before the time that should feel it.
 */
using System.Numerics;
using Halcyra.Characters;
using Halcyra.Controls;
using Halcyra.QuickLogic;
using Halcyra.World;
using Runtime.Physics;

namespace Tests.Characters;

/// <summary>Somebody on foot in an empty place. His keys are the axes of his controller.</summary>
public class WalkerTests : HostTest
{
    /// <summary>
    /// The first three number analog axes and Jump a button, so MoveX and Jump can both be 2. The
    /// constructor binds the same numbers that the tests write to.
    /// </summary>
    const int MoveX = 2, MoveY = 3, LookX = 4, Jump = 2;

    readonly Character walker;
    readonly FirstPersonController feet;
    readonly Controller player = SceneObject.Create("Player").Add<Controller>();

    public WalkerTests()
    {
        HalcyraCore.KickStart();
        // One unit thick with its centre at -0.5, the ground has its top at height 0, where the
        // landing test expects him.
        Solid("Ground", new(0, -0.5f, 0), new(100, 1, 100));
        Halcyra.Controls.Action Axis(int number) => new() { InputType = ActionInputType.Axis, AxisIndex = number };
        Halcyra.Controls.Action Key(int number) => new() { InputType = ActionInputType.Button, ButtonIndex = number };
        var setup = DataAsset.Create<CharacterInputSetup>();
        (setup.MoveX, setup.MoveY, setup.LookX, setup.LookY) = (Axis(MoveX), Axis(MoveY), Axis(LookX), Axis(5));
        (setup.Jump, setup.Sprint, setup.Fire1, setup.Fire2, setup.Fire3, setup.Reload) = (Key(Jump), Key(3), Key(4), Key(5), Key(6), Key(7));
        setup.Initialize();
        var made = SceneObject.Create("Walker");
        // Inactive until the setup is assigned and the controller added, so both are in place when
        // the object wakes.
        made.IsActive = false;
        walker = made.Add<Character>();
        walker.InputSetup = setup;
        feet = made.Add<FirstPersonController>();
        made.IsActive = true;
        player.Input.DefaultInputCategory = new();
        player.Possess(walker);
        Pass(0.3);
    }

    static SceneObject Solid(string name, Vector3 place, Vector3 size, float mass = 0)
    {
        var made = SceneObject.Create(name);
        made.Transform.Position = place;
        made.Add<BoxCollider>().Size = size;
        // Without a mass there is only a collider, as for the ground and the plate.
        if (mass > 0) made.Add<RigidBody>().Mass = mass;
        return made;
    }

    /// <summary>
    /// The value stays until it is written again, so stopping takes a Walk(0).
    /// </summary>
    void Walk(float forward) => player.Input.AnalogAxes[MoveY].Value = forward;

    static void PassFrames(float seconds, int rate)
    {
        // The same time passes at each rate in a different number of steps: 0.2 seconds are 6
        // frames at 30 and 50 at 250.
        for (int i = 0; i < seconds * rate; i++) FrameLoop.Step(1.0 / rate);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(250)]
    public void He_walks_stops_and_lands_at_every_frame_rate(int rate)
    {
        Walk(1);
        PassFrames(1, rate);
        Assert.InRange(feet.Velocity.Z, 5, 7.1f);
        Walk(0);
        PassFrames(1, rate);
        // Exact equality: one second after the release no drift may remain on any axis.
        Assert.Equal(default, feet.Velocity);
        player.Input.ButtonAxes[Jump].Value = 1;
        PassFrames(0.2f, rate);
        player.Input.ButtonAxes[Jump].Value = 0;
        Assert.True(walker.Transform.Position.Y > 1);
        PassFrames(1.5f, rate);
        Assert.Equal(0, walker.Transform.Position.Y, 0.05f);
    }

    [Fact]
    public void A_plate_feels_him_and_a_crate_in_his_way_moves_along()
    {
        var plate = Solid("Plate", new(0, 0.5f, 2), new(1, 1, 1)).Add<TriggerDevice>();
        var crate = Solid("Crate", new(0, 0.51f, 5), new(1, 1, 1), mass: 25);
        // The highest value is kept because the plate is back at 0 once he has passed; only (1, 0)
        // shows both the touch and the release.
        float most = 0;
        plate.Output.OnValueChanged += value => most = Math.Max(most, value);
        Walk(1);
        Pass(2);
        Assert.Equal((1, 0), (most, plate.Output.Value));
        Assert.True(crate.Transform.Position.Z > 6);
    }

    /// <summary>Hears that somebody on foot touches its object, and when he no longer does.</summary>
    sealed class Bell : Component
    {
        public int Touches, Partings;

        public void OnCharacterCollisionEnter(CharacterCollision touch) => Touches++;
        public void OnCharacterCollisionExit(CharacterCollision touch) => Partings++;
    }

    [Fact]
    public void What_he_touches_hears_of_it_once()
    {
        var bell = Solid("Crate", new(0, 0.51f, 2), new(1, 1, 1), mass: 2000).Add<Bell>();
        Walk(1);
        Pass(1);
        Assert.Equal((1, 0), (bell.Touches, bell.Partings));
        Walk(-1);
        Pass(0.5);
        Assert.Equal((1, 1), (bell.Touches, bell.Partings));
    }

    [Theory]
    [InlineData(-6, true)]
    [InlineData(6, false)]
    public void Only_what_comes_at_him_pushes_him(float speed, bool pushes)
    {
        // The crate that leaves starts close in front of him, so nearness alone must not push him.
        var crate = Solid("Crate", new(0, 0.9f, speed < 0 ? 2 : 0.95f), new(1, 1, 1), mass: 60);
        // Without gravity the crate stays at its height and isn't slowed by the ground.
        crate.Get<RigidBody>()!.UsesGravity = false;
        crate.Get<RigidBody>()!.Velocity = new(0, 0, speed);
        Pass(0.6);
        Assert.Equal(pushes, walker.Transform.Position.Z < -0.1f);
    }

    [Theory]
    [InlineData(4)]
    [InlineData(60)]
    [InlineData(240)]
    public void A_hand_turns_the_view_as_far_as_it_went(int rate)
    {
        var look = new LookHandler(null, null, null);
        for (int i = 0; i < 10; i++)
        {
            // Ten moves of 10 make 100 at each rate, and 15 degrees mean 0.15 for each unit. A
            // turn scaled by frame time would differ between 4 and 240 frames a second.
            Runtime.Devices.Input.Mouse.Move(default, new(10, 0));
            FrameLoop.Step(1.0 / rate);
            look.Update(new Vector2(InputManager.Instance.MouseInputProcessor.Mouse.AnalogAxes[0].Value, 0));
        }
        Assert.Equal(15, Maths.Angles(look.Rotation).Y, 0.1f);
    }

    [Fact]
    public void He_looks_ahead_from_where_he_was_put()
    {
        // Turned by 90 degrees, ahead is along X. Had he kept his old view, he would walk along Z
        // and X would stay at 5.
        walker.Move(new(5, 0, 5), Maths.Rotation(0, 90, 0));
        Walk(1);
        Pass(0.5);
        Assert.True(walker.Transform.Position.X > 6);
    }
}
