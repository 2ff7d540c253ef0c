/*
 * Fits parts to live cars and checks what comes of them: stats turned into physics, a car rebuilt
 * from network bytes, clashing parts sorted out, and anchors at rest after interrupted animations.
 * Parts reach a car through SetModifications, a slot's ApplyModifications, the replicator or a
 * category's demo parts, and are read back from its Body.
 */
using Brakka.Garage;
using Runtime.Networking;

namespace Tests.Garage;

public class FittedCarTests : GarageTest
{
    [Fact]
    public void A_car_drives_as_its_stats_say_and_is_tuned_once()
    {
        var car = NewCar("HOBNAIL");
        car.Body!.SetModifications([.. car.Body.StockModifications, Part("SPOILER_005"), Level("UPGRADE_005", 20)]);
        FrameLoop.Step(0.02);
        // 0.4 of its own, 0.05 from the spoiler, 0.25 from the gearbox.
        Assert.Equal(110 + 0.7f * 55, car.PhysicsSetup.MaxSpeedKmh, 1);
        car.SetNitro(1);
        Pass(2);
        // Any later step that set the nitro anew would show here.
        Assert.Equal(1, car.NitroTimeLeft);
    }

    [Fact]
    public void Every_peer_has_the_same_car()
    {
        var slot = Garage.AddCarSlot(Car("BREADBIN"));
        ((UpgradeModification)slot.AddModification(Part("UPGRADE_006"), isActive: true, createNotification: false)!).SetLevel(7);
        slot.AddModification(Part("SPOILER_003"), isActive: true, createNotification: false);
        var (own, seen) = (NewCar("BREADBIN"), NewCar("BREADBIN"));
        slot.ApplyModifications(own);
        var writer = new MessageWriter();
        writer.Start(1);
        // Only own was fitted from the slot, so whatever seen has must have come through these
        // bytes.
        own.Body!.SyncVarReplicator.Serialize(writer, true);
        seen.Body!.SyncVarReplicator.Deserialize(MessageReader.Of(writer.Finish()), true);
        FrameLoop.Step(0.02);
        Assert.Equal(Ids(own.Body.Modifications), Ids(seen.Body.Modifications));
        Assert.Equal(7, seen.Body.Modifications.OfType<UpgradeModification>().Single().Level);
        Assert.Equal((own.PhysicsSetup.Mass, own.PhysicsSetup.MaxSpeedKmh), (seen.PhysicsSetup.Mass, seen.PhysicsSetup.MaxSpeedKmh));
        Assert.Equal(slot.Stats, seen.Tuner!.GetStats());
    }

    [Fact]
    public void Another_peers_car_may_come_with_parts_that_dont_go_together()
    {
        var car = NewCar("CRUMB");
        // The later part wins: PAINT_003 pushes out PAINT_002, ROOF_001 pushes out HAT_001, and
        // the second ROOF_001 adds nothing.
        car.Body!.SetModifications([Part("PAINT_002"), Part("PAINT_003"), Part("HAT_001"), Part("ROOF_001"), Part("ROOF_001")]);
        Assert.Equal("PAINT_003 ROOF_001", Ids(car.Body.Modifications));
    }

    [Fact]
    public void Parts_and_places_that_move_quickly_end_where_they_belong()
    {
        var car = NewCar("PLANK");
        var category = Part("EXHAUST_001").Category!;
        var anchor = car.Body!.GetAnchor(category)!;
        var place = anchor.Transform.LocalPosition;
        // Rounds of 0.06 seconds start new moves while old ones are still running. Round 6 ejects
        // the anchor and clears the demo part, round 7 inserts it again and shows EXHAUST_002.
        for (int i = 0; i < 50; i++)
        {
            if (i % 3 == 0) category.EjectAnchor(car, skipAnimation: false);
            else category.InsertAnchor(car, isPreviewing: i % 2 == 0);
            // First throws if no exhaust is fitted, but six previews come before each clearing.
            if (i % 7 == 6) category.ClearDemoModification(car, car.Body.Modifications.First(part => part.Category == category), animate: true);
            else category.ApplyDemoModification(car, null, Part($"EXHAUST_00{1 + i % 6}"), DemoMode.Preview);
            Pass(0.06);
        }
        category.InsertAnchor(car, isPreviewing: false);
        Pass(8);
        Assert.Equal(place, anchor.Transform.LocalPosition);
        Assert.Single(anchor.Transform.Children);
        Assert.Equal(default, anchor.PartInstance!.Transform.LocalPosition);
        Assert.Empty(Complaints);
    }

    static Modification Level(string id, int level)
    {
        // The level goes onto an instance, since Part hands out the catalogue's own template.
        var upgrade = (UpgradeModification)Modification.Instantiate(Part(id), ModificationInstanceType.CarSlotTemplate)!;
        upgrade.SetLevel(level);
        return upgrade;
    }
}
