/*
 * Tests which world object stands for an amount of an item, and the way of a thrown item from
 * dispenser to player. Balls makes an item with three Tin templates, and Tin accepts only as much
 * as Room allows, which takes the place of a real inventory.
 */
using Halcyra.Economy;
using Halcyra.World;
using Runtime.Physics;

namespace Tests.Economy;

public class LootTests : CoreTest
{
    /// <summary>A tin that holds as many balls as it says, and a hand with room for some.</summary>
    sealed class Tin : WorldItem
    {
        /// <summary>
        /// Static, because the tin that gets picked up is made by the dispenser and the test can
        /// set the room before it exists.
        /// </summary>
        public static int Room;

        protected override bool PickUpInternal(ItemContainer? container)
        {
            int taken = Math.Min(Amount, Room);
            (Amount, Room) = (Amount - taken, Room - taken);
            // True only once the tin is empty. With 12 balls and room for 5, it keeps 7 and stays
            // in the world.
            return Amount == 0;
        }
    }

    static Item Balls()
    {
        var balls = new Item { Metadata = { Name = { Singular = "ball" } } };
        balls.Representations = [.. new[] { 1, 10, 50 }.Select(amount => new SceneObject($"Tin{amount}").Add<Tin>())];
        for (int i = 0; i < 3; i++) balls.Representations[i].Amount = new[] { 1, 10, 50 }[i];
        return balls;
    }

    /// <summary>
    /// The largest template not above the amount is chosen: 9 gives the tin of 1, and 70 that of
    /// 50. Nothing stands for 0.
    /// </summary>
    [Theory]
    [InlineData(0, null)]
    [InlineData(9, "Tin1")]
    [InlineData(10, "Tin10")]
    [InlineData(70, "Tin50")]
    public void The_largest_template_that_fits_stands_for_an_amount(int amount, string? template) =>
        Assert.Equal(template, Balls().GetWorldRepresentation(amount).OrNull()?.Name);

    [Theory]
    [InlineData(20, 12, true)]
    [InlineData(5, 5, false)]
    public void What_is_thrown_comes_to_the_player_as_far_as_he_has_room(int room, int received, bool isGone)
    {
        HalcyraCore.KickStart();
        SceneObject.Create("Camera").Add<PlayerCamera>();
        SceneObject.Create("Collector").Add<ItemCollector>();
        Tin.Room = room;
        int heard = 0;
        LootTracker.OnLootReceived += record => heard += record.Amount;
        var dispenser = SceneObject.Create("Machine").Add<ItemDispenser>();
        var balls = Balls();
        var thrown = dispenser.DispenseItem(balls, 12)!;
        Assert.Null(dispenser.DispenseItem(balls, 1)); // One after the other.
        // Keeps the thrown tin from falling away while the test waits.
        thrown.Get<RigidBody>()!.UsesGravity = false;
        Pass(2.5);
        // Nothing may arrive in the first 2.5 seconds. The tin is collected within the 0.9 after
        // that.
        Assert.Equal(0, heard);
        Pass(0.9);
        Assert.Equal((received, isGone), (heard, !thrown.Exists()));
    }
}
