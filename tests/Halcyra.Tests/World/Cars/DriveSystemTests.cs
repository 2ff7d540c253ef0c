/*
 * Tests the gearbox of a car that stands or rolls on the ground. Gears are counted from 0, with -1
 * for reverse, so the last of five is 4. ShiftTo and ShiftDown take time and cut the torque
 * meanwhile, whereas SetGear is used to begin in a gear at once.
 */
using Halcyra.World;

namespace Tests.World;

public class DriveSystemTests : CarTest
{
    readonly SimulatedGearbox gearbox;
    readonly Car car;

    public DriveSystemTests()
    {
        Ground();
        car = MakeCar();
        gearbox = (SimulatedGearbox)car.DriveSystem!.Gearbox!;
    }

    [Fact]
    public void A_shift_takes_a_fifth_of_a_second_without_torque()
    {
        Assert.Equal((0, 5, true, false), (gearbox.GearIndex, gearbox.TotalGears, gearbox.IsAutomatic, gearbox.IsShifting));
        car.ApplyAxes(1, 0);
        Pass(0.1);
        Assert.True(car.DriveSystem!.GetTorque() > 0);
        gearbox.ShiftTo(3);
        // Nine steps of 0.02 s make 0.18 s, still within the shift; the tenth ends it at 0.2 s.
        // Until then the old gear is shown.
        for (int step = 0; step < 9; step++)
        {
            Pass(0.02);
            Assert.Equal((0, 0f), (gearbox.GearIndex, car.DriveSystem.GetTorque()));
        }
        Pass(0.02);
        Assert.Equal((3, false), (gearbox.GearIndex, gearbox.IsShifting));
    }

    [Fact]
    public void Only_a_driver_shifts_into_reverse_and_nobody_beyond_the_last_gear()
    {
        Assert.False(gearbox.CanShiftDown(allowReverse: false));
        Assert.True(gearbox.CanShiftDown(allowReverse: true));
        // Left alone for a second, the automatic must not go into reverse by itself.
        Pass(1);
        Assert.Equal(0, gearbox.GearIndex);
        gearbox.ShiftDown();
        Pass(0.2);
        Assert.Equal((-1, "Reverse"), (gearbox.GearIndex, gearbox.Gear!.Name));
        // Both 5 and -2 lie just outside the range and must be ignored, without even starting a
        // shift.
        gearbox.SetGear(5);
        gearbox.ShiftTo(-2);
        Assert.Equal((-1, false), (gearbox.GearIndex, gearbox.IsShifting));
    }

    /// <summary>The engine slows down during a shift, which must not set off the next one.</summary>
    [Fact]
    public void Slowing_down_a_little_in_the_last_gear_shifts_down_once()
    {
        gearbox.SetGear(4);
        var gears = new HashSet<int>();
        // Two seconds have room for ten shifts, so a second one down would show up as a 2 in the
        // set.
        for (int step = 0; step < 100; step++)
        {
            car.Rigidbody!.Velocity = new(0, 0, 48 / 3.6f); // 0.18 of the band from 32 to 120 km/h.
            Pass(0.02);
            gears.Add(gearbox.GearIndex);
        }
        Assert.Equal([4, 3], gears);
    }
}
