/*
 * Tests how a PlayerHolder with two seats takes in controllers, gives them back their pawns and
 * turns their view. NewBench builds the holder with its seats, and NewWalker a controller that
 * already possesses a pawn. The tests then call Possess and Leave on the bench and compare pawns,
 * places and the pose of the eyes.
 */
using System.Numerics;
using Halcyra.Controls;
using Halcyra.World;

namespace Tests.World;

/// <summary>People get into vehicles, look around there and get out.</summary>
public class SeatTests : HostTest
{
    readonly PlayerHolder bench;

    public SeatTests() => bench = NewBench();

    static PlayerHolder NewBench()
    {
        var setup = DataAsset.Create<PlayerHolderInputSetup>();
        (setup.LookX, setup.LookY) = (new() { InputType = ActionInputType.Axis, AxisIndex = 0 }, new() { InputType = ActionInputType.Axis, AxisIndex = 1 });
        setup.Initialize();
        var place = SceneObject.Create("Bench");
        // Inactive until InputSetup and Seats are set, so that the holder does not come to life
        // without them.
        place.IsActive = false;
        place.Transform.SetPose(new(10, 0, 0), Maths.Rotation(0, 90, 0));
        var made = place.Add<PlayerHolder>();
        (made.InputSetup, made.Seats) = (setup, [NewSeat(place, 0), NewSeat(place, 1)]);
        place.IsActive = true;
        return made;
    }

    static Seat NewSeat(SceneObject bench, float side)
    {
        var seat = SceneObject.Create("Seat", bench.Transform).Add<Seat>();
        // Side 0 gives a seat without an exit, side 1 one whose exit is the seat itself, so one
        // bench covers both ways of getting out.
        seat.Transform.LocalPosition = new(side, 1, 0);
        (seat.ViewpointTransform, seat.ExitTransform) = (seat.Transform, side > 0 ? seat.Transform : null);
        return seat;
    }

    static (Controller Who, Pawn Walker) NewWalker(float place)
    {
        var walker = SceneObject.Create("Walker").Add<Pawn>();
        walker.Transform.Position = new(place, 0, 5);
        var who = SceneObject.Create("Who").Add<Controller>();
        who.Possess(walker);
        return (who, walker);
    }

    [Fact]
    public void Who_gets_in_leaves_his_pawn_outside_and_has_it_back_when_he_gets_out()
    {
        var (ann, annsPawn) = NewWalker(1);
        var (ben, bensPawn) = NewWalker(2);
        var (late, latesPawn) = NewWalker(3);
        bench.Possess(ann);
        bench.Possess(ben);
        // The third finds both seats taken, and must keep his pawn.
        bench.Possess(late);
        Assert.Equal([ann, ben], bench.Seats.Select(seat => seat.Occupant));
        Assert.Same(latesPawn, late.Pawn);
        Assert.False(annsPawn.Object.IsActive || bensPawn.Object.IsActive);

        bench.Leave(ann);
        bench.Leave(ben);
        // He never sat here, so leaving must change nothing for him.
        bench.Leave(late);
        Assert.Equal((annsPawn, bensPawn, latesPawn), (ann.Pawn, ben.Pawn, late.Pawn));
        // Ann sat in seat 0, which has no exit, and is back where she stood. Ben comes out at the
        // exit of seat 1.
        Assert.Equal(new(1, 0, 5), annsPawn.Transform.Position);
        Assert.Equal(0, Vector3.Distance(bench.Seats[1].Transform.Position, bensPawn.Transform.Position), 0.001f);
        Assert.True(annsPawn.Object.IsActive && bensPawn.Object.IsActive && !bench.HasOccupants);
    }

    [Fact]
    public void Nobody_climbs_from_one_vehicle_into_another()
    {
        var (ann, _) = NewWalker(1);
        bench.Possess(ann);
        var other = NewBench();
        other.Possess(ann);
        // The second bench refuses her, and she stays in the first.
        Assert.Same(bench, ann.Pawn);
        Assert.False(other.HasOccupants);
    }

    [Fact]
    public void Who_sits_looks_around_from_his_seat()
    {
        var (ann, _) = NewWalker(1);
        bench.Possess(ann);
        Pass(0.1);
        Assert.Equal(0, Maths.Angle(bench.Transform.Rotation, bench.GetEyesPose().Rotation), 0.1f);
        bench.LookHandler.Update(new Vector2(1, 0));
        // Far more steps than a look upwards needs, so that the pitch runs into its limit.
        for (int i = 0; i < 500; i++) bench.LookHandler.Update(new Vector2(0, 1));
        var eyes = bench.GetEyesPose();
        Assert.Equal((bench.Seats[0].Transform.Position, 90), (eyes.Position, eyes.Fov));
        // The height of the turned forward vector is the sine of the pitch: 1 at 90 degrees, but
        // about 0.985 at 100, so going too far would fail as well.
        Assert.Equal(1, Vector3.Transform(Vector3.UnitZ, eyes.Rotation).Y, 0.001f); // Straight up, and no farther.
    }
}
