/*
 * Takes cars and parts through saving and loading, and compares what comes back. Whole profiles go
 * through Profile.Save and Restart, single slots through bytes in memory by way of TestFile.
 * Beside the plain round trip it covers deliveries that are still under way, entries the catalogue
 * doesn't know, a profile read twice, profiles of older versions and the binary record of early
 * games.
 */
using Brakka.Garage;
using Halcyra.Economy;
using Halcyra.Storage;

namespace Tests.Garage;

public class SavingTests : GarageTest
{
    const string Exhaust = "EXHAUST_002", Engine = "UPGRADE_001";

    /// <summary>
    /// Pays with soft currency. The receipt must know its slot before the purchase, and a refused
    /// purchase fails the test right here.
    /// </summary>
    static void Buy(Modification modification, CarSlot carSlot)
    {
        var receipt = (ModificationReceipt)modification.CreateReceipt(isNewlyPurchased: true);
        receipt.SetCarSlot(carSlot);
        Assert.True(ShopManager.Instance.Purchase(receipt, CurrencyType.Soft));
    }

    [Fact]
    public void What_was_bought_arrives_after_a_restart_and_all_else_is_as_it_was()
    {
        Profile.SetCurrencyAmount(CurrencyType.Soft, 10000);
        var slot = Crumb;
        Garage.SelectedCarSlot = slot;
        Buy(Part(Exhaust), slot);
        Buy(Part(Engine), slot);
        // Passing the slot's own engine instead of the template buys its next level, so after two
        // of these it stands at 3.
        Buy(slot.GetModification(Engine)!, slot);
        Buy(slot.GetModification(Engine)!, slot);
        // The exhaust costs 300, the engine 150 and its two further levels 206 and 222, which
        // leaves 9122.
        Assert.Equal(10000 - 300 - 150 - 206 - 222, Profile.GetCurrencyAmount(CurrencyType.Soft));
        slot.AddModification(Part("HAT_003"), isActive: true, createNotification: false);
        slot.CreatePreset(setAsActive: true);
        var (stats, active) = (slot.Stats, Ids(slot.ActiveModifications));
        Profile.Save();

        Restart();
        slot = Garage.SelectedCarSlot!;
        // The exhaust is paid for but still on its way, and the restart must neither lose it nor
        // hand it over early.
        Assert.False(slot.HasModification(Part(Exhaust)));
        // Just over ten minutes, in steps of a second.
        for (int i = 0; i < 601; i++) FrameLoop.Step(1);
        Assert.True(slot.HasModification(Part(Exhaust)));
        Assert.True(Part(Exhaust).HasNotification(slot));
        Assert.Equal(1, Part(Exhaust).ModificationGroup!.ParentGroup!.GetNotificationCount(slot));
        // Level 3, two presets, the second of them active, and the same active parts as before:
        // the exhaust that has arrived is owned, but not fitted.
        Assert.Equal((3, 2, 2, active), (((UpgradeModification)slot.GetModification(Engine)!).Level, slot.Presets.Count, slot.Preset.NumId, Ids(slot.ActiveModifications)));
        Assert.Equal(stats, slot.Stats);
        // Levels belong to the slot's instance, so the catalogue's template must still be at 0.
        Assert.Equal(0, ((UpgradeModification)Part(Engine)).Level);
        Profile.Save();

        Restart();
        FrameLoop.Step(2);
        // One notification, not two: the delivery isn't made again by another restart.
        Assert.Single(Garage.Notifications.ModificationNotificationDatabase.Notifications);
        Assert.Empty(Complaints);
    }

    /// <summary>A newer version of the game was played in between, or a designer has taken something out.</summary>
    [Fact]
    public void Unknown_cars_and_parts_survive()
    {
        var slot = Crumb;
        slot.AddModification(Part("HAT_001"), isActive: true, createNotification: false);
        // A slot is saved, given unknown entries by Change, loaded into a new CarSlot and saved
        // again. The last bytes must still hold these entries.
        byte[] known = TestFile.Bytes(root => slot.Save(root.CreateNode("CRUMB")));
        var later = TestFile.Read(known, root => Change(root.FindNode("CRUMB")!));
        byte[] saved = TestFile.Bytes(root => root.AddNode(later.FindNode("CRUMB")!));

        byte[] again = [];
        TestFile.Read(saved, root =>
        {
            var loaded = new CarSlot("CRUMB");
            loaded.Load(root.FindNode("CRUMB")!);
            again = TestFile.Bytes(written => loaded.Save(written.CreateNode("CRUMB")));
        });
        TestFile.Read(again, root =>
        {
            var (owned, preset) = (root.FindNode("CRUMB/M")!, root.FindNode("CRUMB/P/1")!);
            // Loading and saving may move an entry to another place in the list, so ten keys are
            // searched for it.
            Assert.Contains(9999u, Enumerable.Range(100, 10).Select(key => owned.GetIntAttributes().GetPackedUInt32(key, 0)));
            Assert.Contains(owned.ChildNodes, child => (child.GetIntAttributes().GetPackedUInt32(0, 0), child.GetIntAttributes().GetPackedUInt32(50, 0)) == (8888, 7));
            Assert.Contains(9999u, Enumerable.Range(100, 10).Select(key => preset.GetIntAttributes().GetPackedUInt32(key, 0)));
        });

        static void Change(Node node)
        {
            // Both lists keep their entries from key 100 on, and their length under key 0 in M and
            // key 1 in P/1. With two entries there, 9999 goes to key 102 and the length becomes 3.
            foreach (var (path, count) in new[] { ("M", 0), ("P/1", 1) })
            {
                var attributes = node.FindNode(path)!.GetIntAttributes();
                uint size = attributes.GetPackedUInt32(count, 0);
                attributes.SetPackedUInt32(100 + (int)size, 9999);
                attributes.SetPackedUInt32(count, size + 1);
            }
            // An upgrade has a node of its own, with its number under key 0 and its level under
            // key 50.
            var upgrade = node.FindNode("M")!.CreateNode("50").GetIntAttributes();
            upgrade.SetPackedUInt32(0, 8888);
            upgrade.SetPackedUInt32(50, 7);
            node.GetIntAttributes();
            node.FindNode("P")!.GetIntAttributes();
        }
    }

    [Fact]
    public void A_garage_that_is_read_twice_has_each_car_once()
    {
        // Reading the property is what adds the car.
        _ = Crumb;
        byte[] saved = TestFile.Bytes(Profile.Serialize);
        // The second reading must replace what the first one brought, not add to it.
        for (int i = 0; i < 2; i++) TestFile.Read(saved, Profile.Deserialize);
        Assert.Equal(("CRUMB", 1), (Assert.Single(Garage.CarSlots.CarSlots).Id, Garage.CarSlots.CarSlots[0].NumId));
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData("0.9.9", "")]
    [InlineData("1.0.4", "PLANK CRUMB")]
    [InlineData("1.0.5", "")]
    public void Who_played_before_there_was_a_shop_gets_cars(string version, string cars)
    {
        ((BrakkaGarageManager)GarageManager.Instance).BackwardsCompatibilityCars = [Car("PLANK"), Car("CRUMB")];
        // Has to be in place before LoadMainProfile, which makes a new profile once the old one is
        // deleted.
        PlayerProfileManager.OnProfileCreated += profile => profile.GameVersion = version;
        PlayerProfileManager.Instance.DeleteProfile(Profile);
        PlayerProfileManager.Instance.LoadMainProfile();
        // The first car given is also the selected one. Without cars, Split still yields one empty
        // text, which stands for no selection.
        Assert.Equal((cars, cars.Split(' ')[0]), (string.Join(' ', Garage.CarSlots.CarSlots.Select(slot => slot.Id)), Garage.SelectedCarSlot?.Id ?? ""));
    }

    /// <summary>Both places inside the record count from the start of the file. The place of one part was damaged.</summary>
    [Fact]
    public void Cars_of_early_games_are_read()
    {
        byte[] saved = TestFile.Bytes(root => root.AddNode(new("CRUMB", new EarlyCar())));
        TestFile.Read(saved, root =>
        {
            var slot = new CarSlot("CRUMB");
            slot.LoadLegacy(root.FindNode("CRUMB")!.ReadFile<CarSlotLegacyFile>()!);
            // The engine is listed behind the damaged entry, so its level shows that reading went
            // on.
            Assert.Equal(9, ((UpgradeModification)slot.GetModification(Engine)!).Level);
            Assert.Contains(Part("EXHAUST_001"), slot.ActiveModifications);
            Assert.Equal(5, slot.ActiveModifications.Count); // With paint, wheels and flames.
        });
    }

    sealed class EarlyCar : HcInternalFile
    {
        public override void WriteInternal(BinaryWriter writer)
        {
            uint start = (uint)writer.BaseStream.Position;
            writer.Write(TestFile.Hex("""0200 "CRUMB" 05000000"""));
            // Start + 20 is where the list of parts begins, right behind this head, and start + 54
            // is where the record after the parts begins.
            writer.Write(start + 20);
            writer.Write(start + 54);
            writer.Write(TestFile.Hex("0100 0200 03000000"));
            // The list takes 8 bytes and three places of 4, so the exhaust begins at 20 + 20 = 40.
            // It is 6 bytes long, which puts the engine at 46, and 8 more lead to 54.
            writer.Write(start + 40);
            // Far behind the end of the data, so this entry can't be read.
            writer.Write(start + 100000);
            writer.Write(start + 46);
            writer.Write(TestFile.Hex("91010000 0000 B1040000 0000 0900")); // An exhaust, and an engine of level 9.
            writer.Write(TestFile.Hex("0100 0200 0100 0000 0200 91010000 B1040000"));
        }

        public override void ReadInternal(BinaryReader reader) => throw new NotSupportedException();
    }
}
