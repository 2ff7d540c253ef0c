/*
 * Console commands that let dailies and play streaks be tried out without waiting. Several of them
 * only move a saved date back by a day, and the manager's usual checks react when they next run.
 * Those that need a profile are built by ForProfile.
 */
using Brakka.Storage;
using Halcyra.Storage;

namespace Brakka.Progression;

// So that developers needn't wait for days.
public sealed partial class RetentionManager
{
    static readonly BoolConVar debug = new("ret_debug", false, "Toggle retention debugging.");

    static readonly ConCommand testCompletion = new("ret_daily_test_completion", () =>
    {
        foreach (var challenge in Instance.ActiveDailies.SelectMany(daily => daily.Challenges)) challenge.Complete();
    }, flags: ConFlags.Development);

    static readonly ConCommand testInvalidation = ForProfile("ret_daily_test_invalidation", profile =>
    {
        // Makes today count as a new day, but draws nothing by itself: InvalidateDailies runs once
        // areDailiesDirty is set, by the main menu or by ret_daily_invalidate.
        var before = profile.RetentionModule.LastDailyAssignment;
        var after = profile.RetentionModule.LastDailyAssignment = before.AddDays(-1);
        Log($"Changed last daily assignment from \"{before}\" to \"{after}\".");
    });

    /// <summary>
    /// Asks for a check at the next Tick. The date still decides, so dailies already assigned today
    /// stay.
    /// </summary>
    static readonly ConCommand invalidateDailies = new("ret_daily_invalidate", () => Instance.areDailiesDirty = true, flags: ConFlags.Development);
    /// <summary>
    /// Does nothing if the last startup was today; ret_cps_test_startup moves it back first.
    /// </summary>
    static readonly ConCommand invalidateStreak = ForProfile("ret_cps_invalidate", profile => Instance.InvalidateConsecutivePlay(profile));

    /// <summary>
    /// Only puts the reward on offer, as a new day would; the currency is paid by the reward's own
    /// Extend.
    /// </summary>
    static readonly ConCommand extend = new("ret_cps_extend", ExtendReward, "<consecutive day>", "Extends a consecutive play streak reward.", ConFlags.Development);

    static readonly ConCommand streak = new("ret_cps_streak", () => Log($"{GetConsecutivePlayStreak()}"), "Prints the consecutive play streak.");

    static readonly ConCommand info = ForProfile("ret_cps_info", profile =>
        Log($"Streak start: {profile.RetentionModule.ConsecutivePlayStartDate}\nLast startup: {profile.LastStartup}\nStreak: {GetStreak(profile)}"), ConFlags.None);

    static readonly ConCommand testStart = ForProfile("ret_cps_test_start", profile =>
    {
        // An earlier start makes the streak longer: from yesterday it is 1, and after one run 2.
        // Beyond the last reward, the next check on a new day begins again.
        var before = profile.RetentionModule.ConsecutivePlayStartDate;
        var after = profile.RetentionModule.ConsecutivePlayStartDate = before.AddDays(-1);
        Log($"Changed play streak start date from \"{before}\" to \"{after}\".");
    });

    static readonly ConCommand testStartup = ForProfile("ret_cps_test_startup", profile =>
    {
        // If the last startup was today, one run makes it yesterday and the streak goes on at the
        // next check; a second run leaves a gap of two days, which resets it.
        var before = profile.LastStartup;
        profile.SetLastStartup(before.AddDays(-1));
        Log($"Changed last startupdate from \"{before}\" to \"{profile.LastStartup}\".");
        PlayerProfileManager.IsSavePending = true;
    });

    public static bool EnableDebugging => debug;

    /// <summary>
    /// The profile is looked up when the command runs, not when it is created; without one, nothing
    /// happens.
    /// </summary>
    static ConCommand ForProfile(string name, Action<BrakkaPlayerProfile> act, ConFlags flags = ConFlags.Development) => new(name, () =>
    {
        if (BrakkaPlayerProfile.Instance is { } profile) act(profile);
    }, flags: flags);

    static void ExtendReward(string[] arguments)
    {
        if (arguments.Length != 1) extend.PrintSyntaxError();
        else if (int.TryParse(arguments[0], out int day)) Instance.ExtendConsecutivePlayReward(day);
    }
}
