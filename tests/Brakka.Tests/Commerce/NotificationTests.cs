/*
 * Puts a recording service in the place of the device's notifications and checks what
 * BrakkaNotificationManager plans with it. The test adds a delivery, turns notifications off and
 * on, and completes the delivery, looking after each step at which reminders are left.
 */
using System.Globalization;
using Brakka.Commerce;
using Brakka.Garage;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Storage;

namespace Tests.Commerce;

/// <summary>A device that can remind the player, unlike a desktop.</summary>
sealed class Reminders : NotificationServiceStub
{
    /// <summary>
    /// Planning an id again replaces its entry, and the sorted keys can be compared with a list in
    /// rising order.
    /// </summary>
    public SortedDictionary<int, (DateTime Time, string Text)> Coming { get; } = [];

    public override bool IsSupported => true;
    public override void ScheduleNotification(DateTime time, string title, string text, int id) => Coming[id] = (time, text);
    public override void ScheduleNotificationRepeating(DateTime firstTime, int intervalSeconds, string title, string text, int id) => Coming[id] = (firstTime, title);
    public override void CancelNotification(int id) => Coming.Remove(id);
    public override void CancelAllNotifications() => Coming.Clear();
}

public class NotificationTests : RuntimeTest
{
    readonly Reminders reminders = new();

    public NotificationTests()
    {
        // Has to be in place before KickStart, since the daily reminder is planned during the
        // start.
        NotificationServiceStub.Instance = reminders;
        HalcyraCore.KickStart();
        Pass(0.1);
    }

    [Fact]
    public void Reminders_follow_deliveries_and_the_players_wish()
    {
        var manager = BrakkaNotificationManager.Instance;
        // Id 1 is due a day after the start, with six minutes of tolerance either way.
        Assert.InRange(reminders.Coming[1].Time, DateTimeTools.Now.AddHours(23.9), DateTimeTools.Now.AddHours(24.1));

        var slot = GarageModule.Instance!.AddCarSlot(CarManager.Instance.GetCars(false)[0]);
        var part = GarageManager.Instance.Modifications.First(modification => modification.PaywallSettings.HasPaywall);
        var receipt = (ModificationReceipt)part.CreateReceipt(isNewlyPurchased: true);
        receipt.SetCarSlot(slot);
        PlayerProfile.Main!.Economy.ReceiptDatabase.AddReceipt(receipt);
        // Part 7 for car 3 gives 300007, so the same part on two cars has two reminders, as long
        // as part numbers stay below 100000.
        int id = part.NumId + 100_000 * slot.Car!.NumId;
        Assert.Equal(receipt.CompletionDateTime.AddSeconds(2), reminders.Coming[id].Time);
        Assert.Equal($"The {part.Category!.NameSingular.ToLower(CultureInfo.InvariantCulture)} for your {slot.Car.Name} has been delivered. Check it out now!", reminders.Coming[id].Text);

        var heard = new List<bool>();
        manager.OnAreNotificationsEnabledChanged += heard.Add;
        manager.AreNotificationsEnabled = false;
        // Setting the same value again must raise no second event, as the list of what was heard
        // shows below.
        manager.AreNotificationsEnabled = false;
        Assert.Empty(reminders.Coming);
        manager.AreNotificationsEnabled = true;
        // Turning them on again plans the daily reminder and the open delivery anew, though all
        // had been cancelled.
        Assert.Equal([1, id], reminders.Coming.Keys);
        Assert.Equal([false, true], heard);
        ShopManager.Instance.CompletePaywall(receipt);
        // A delivery completed ahead of its time takes its reminder with it and leaves the daily
        // one.
        Assert.Equal([1], reminders.Coming.Keys);
    }
}
