/*
 * Plays a row of days, each as a run of its own with a calendar set by the test. Visit restarts
 * the game, compares the profile with the test's own tally, claims the reward, completes the open
 * dailies and saves. Because the comparison comes at the start of the next visit, it also proves
 * that the payments were stored and made only once.
 */
using Brakka.Menus;
using Brakka.Progression;
using Brakka.Storage;
using Halcyra.Economy;

namespace Tests;

/// <summary>A player who comes each day, through New Year and the night in which the clocks go forward.</summary>
public class TenDayTests : RuntimeTest
{
    static BrakkaPlayerProfile Profile => BrakkaPlayerProfile.Instance!;

    /// <summary>
    /// What the profile should hold: the first two begin with a new player's balance, and Count
    /// adds each payment.
    /// </summary>
    int dollars = 2400, gears = 20, xp;

    [Theory]
    [InlineData("2026-12-26")]
    [InlineData("2027-03-25")] // On the 28th a day of 23 hours begins.
    public void Each_day_brings_dailies_and_a_reward(string first)
    {
        // The zone belongs to the whole process, so the former one is put back even when an
        // assertion fails.
        string? zone = Environment.GetEnvironmentVariable("TZ");
        SetZone("Europe/Berlin");
        try
        {
            var today = DateTime.Parse(first + " 23:30", System.Globalization.CultureInfo.InvariantCulture);
            Assert.Equal(0, Visit(today));
            for (int day = 1; day <= 7; day++) Assert.Equal(day, Visit(today.AddDays(day)));
            Assert.Equal(0, Visit(today.AddDays(7).AddMinutes(20))); // The same day.
            // Only 15 minutes after the visit before, but past midnight: the date decides, not the
            // hours between.
            Assert.Equal(1, Visit(today.AddDays(8).Date.AddMinutes(5))); // All seven: it begins again.
            Assert.Equal(1, Visit(today.AddDays(10))); // A missed day.
            Assert.Equal(2, Visit(today.AddDays(11)));
            Assert.Equal(1, Visit(today.AddYears(3))); // A clock that is ahead,
            Assert.Equal(0, Visit(today.AddDays(12))); // and is put right.
            Assert.Equal(1, Visit(today.AddDays(13)));
        }
        finally { SetZone(zone); }
    }

    /// <returns>The day whose reward was claimed; 0 for none.</returns>
    int Visit(DateTime now)
    {
        BeginAnotherRun();
        // Set before KickStart, so that the game already starts on this day.
        DateTimeTools.Calendar = () => DateTime.SpecifyKind(now, DateTimeKind.Local);
        HalcyraCore.KickStart();
        Scenes.Load("MainMenu");
        Pass(0.5);
        Assert.Equal((dollars, gears, xp), (Profile.GetCurrencyAmount(CurrencyType.Soft), Profile.GetCurrencyAmount(CurrencyType.Hard), Xp));
        // This must hold even when the calendar has gone back, or a player whose clock was once
        // ahead would wait years for new dailies.
        Assert.Equal(now.Date, Profile.RetentionModule.LastDailyAssignment.Date);
        int day = Claim();
        foreach (var daily in RetentionManager.Instance.ActiveDailies.Where(daily => !daily.HasBeenCompleted)) Complete(daily);
        Profile.Save();
        return day;
    }

    int Claim()
    {
        if (RetentionManager.ConsecutivePlayReward.OrNull() is not { } reward) return 0;
        var menu = (ConsecutivePlayRewardMenu)ConsecutivePlayRewardMenu.ShowIfEarned()!;
        Assert.Null(ConsecutivePlayRewardMenu.ShowIfEarned()); // It is offered once,
        menu.ClaimButton.Press();
        // A second payment would show as a difference from the tally on the next visit.
        menu.ClaimButton.Press(); // and paid once.
        Count(reward.GetReward(CurrencyType.Soft), reward.GetReward(CurrencyType.Hard), 0);
        return reward.Day;
    }

    void Complete(Daily daily)
    {
        foreach (var challenge in daily.Challenges) daily.Count(challenge);
        Assert.True(daily.HasBeenCompleted);
        Count(daily.GetCurrencyReward(CurrencyType.Soft), daily.GetCurrencyReward(CurrencyType.Hard), daily.XpReward);
    }

    void Count(int soft, int hard, int gained) => (dollars, gears, xp) = (dollars + soft, gears + hard, xp + gained);

    /// <summary>
    /// The profile holds only the XP within the current level, so the full size of each level
    /// passed is added. At level 3 that is ranks 1 and 2, at level 1 none.
    /// </summary>
    static int Xp => Profile.Xp + BrakkaPlayerProfileManager.Instance.Ranks.Skip(1).Take(Profile.Level - 1).Sum(rank => rank!.MaxXp);

    static void SetZone(string? zone)
    {
        Environment.SetEnvironmentVariable("TZ", zone);
        // .NET keeps the local zone once it has been read and would otherwise not notice the new
        // variable.
        TimeZoneInfo.ClearCachedData();
    }
}
