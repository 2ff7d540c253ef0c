/*
 * Checks the rules that parts follow apart from any match: their catalogue numbers, which parts
 * exclude each other in a slot, what listeners see in the middle of a change, their form in
 * network messages, and how stats add up. Most work goes through a CarSlot, whose active parts are
 * compared by id.
 */
using Brakka.Garage;
using Brakka.World;
using Runtime.Networking;

namespace Tests.Garage;

public class ModificationTests : GarageTest
{
    [Fact]
    public void Everything_that_is_made_can_be_had_under_a_number_that_saves_can_rely_on()
    {
        var catalogue = GarageManager.Instance;
        Assert.Equal(Assets.All<Modification>().Select(part => part.Id).Order(), catalogue.Modifications.Select(part => part.Id).Order());
        Assert.Equal(Assets.All<BrakkaCar>().Select(car => car.Id).Where(id => id != "").Order(), CarManager.Instance.Cars.Select(car => car.Id).Order()); // One is the base of all.
        // The number is made of category and id, so it stays the same when other parts are added.
        // EXHAUST_002 in category 3 gets 100 * 4 + 2 = 402.
        Assert.All(catalogue.Modifications, part => Assert.Equal(100 * (part.Category!.NumId + 1) + int.Parse(part.Id[^3..]), part.NumId));
    }

    /// <summary>After the paint, wheels and flames that each car has.</summary>
    [Theory]
    [InlineData("HAT_001 ROOF_001", "ROOF_001")]
    [InlineData("ROOF_001 HAT_001", "HAT_001")]
    [InlineData("EXHAUST_001 EXHAUST_002", "EXHAUST_002")]
    [InlineData("UPGRADE_001 UPGRADE_002", "UPGRADE_001 UPGRADE_002")]
    [InlineData("PAINT_002 PAINT_003", "PAINT_003")]
    [InlineData("EXHAUST_001 -EXHAUST_001", "")]
    [InlineData("PAINT_002 -PAINT_002", "PAINT_002")] // Some paint there must be.
    public void Parts_make_room_for_each_other(string steps, string expected)
    {
        var slot = Crumb;
        string[] stock = [.. slot.ActiveModifications.Select(part => part.Id)];
        foreach (string step in steps.Split(' '))
        {
            // A leading "-" switches a part off, anything else adds it and switches it on.
            if (step[0] != '-') slot.AddModification(Part(step), isActive: true, createNotification: false);
            else slot.SetModificationActive(Part(step[1..]), false);
        }
        // Except keeps the order of the active parts, so the expected text fixes their order, too.
        Assert.Equal(expected, string.Join(' ', slot.ActiveModifications.Select(part => part.Id).Except(stock)));
        // Added up one by one in the slot's order, because a sum that is cut off at each step
        // depends on the order.
        Assert.Equal(slot.ActiveModifications.Aggregate(StatLevels.Empty, (sum, part) => sum + part.Stats), slot.Preset.Stats);
    }

    [Fact]
    public void A_listener_may_refit_another_car_meanwhile()
    {
        var (slot, car) = (Crumb, NewCar("CRUMB"));
        // Both handlers refit the car while the slot is still busy with its own change, for
        // instance when ROOF_002 pushes out HAT_001.
        slot.OnModificationActivated += (_, _, preset) => preset.ApplyModifications(car);
        slot.OnModificationDeactivated += (_, _, preset) => preset.ApplyModifications(car);
        foreach (string id in new[] { "HAT_001", "EXHAUST_001", "ROOF_002", "PAINT_004", "HAT_002", "WHEELS_001" })
        {
            slot.AddModification(Part(id), isActive: true, createNotification: false);
            Assert.Equal(slot.ActiveModifications.Select(part => part.Id).Order(), car.Body!.Modifications.Select(part => part.Id).Order());
        }
    }

    [Theory]
    [InlineData("EXHAUST_002", 0, "9201")]
    [InlineData("UPGRADE_001", 7, "B104 0700")]
    public void They_travel_as_a_number_and_a_level(string id, int level, string bytes)
    {
        // A part without levels fails the cast below, so its level of 0 is passed over.
        var sent = Modification.Instantiate(Part(id), ModificationInstanceType.CarSlotTemplate)!;
        (sent as UpgradeModification).OrNull()?.SetLevel(level);
        var writer = new MessageWriter();
        Modification.Serialize(sent, writer);
        // The low byte comes first: 402 is 0x0192 and travels as 92 01. The engine's 1201 is
        // 0x04B1, followed by its level in two more bytes.
        Assert.Equal(bytes.Replace(" ", ""), Convert.ToHexString(writer.Bytes));
    }

    [Theory]
    [InlineData(0.7f, 0.6f, -0.6f, 0.4f)]
    [InlineData(-1, -1, 0.5f, -0.5f)]
    public void Sums_of_stats_are_cut_off_at_each_step(float first, float second, float third, float expected)
    {
        // 0.7 + 0.6 is cut to 1 before 0.6 is taken away, which leaves 0.4 and not 0.7. Likewise
        // -1 - 1 stays at -1, and 0.5 more makes -0.5.
        var sum = first * StatLevels.One + second * StatLevels.One + third * StatLevels.One;
        Assert.All(Enum.GetValues<CarStatType>(), type => Assert.Equal(expected, sum.GetStat(type), 3));
    }
}
