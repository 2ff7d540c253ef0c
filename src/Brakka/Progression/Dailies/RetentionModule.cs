using Halcyra.Storage;

namespace Brakka.Progression;

/// <summary>The dates behind dailies, freshness and the reward for coming back each day.</summary>
public sealed class RetentionModule : ProfileModule
{
    const string MetaName = "META", AssignmentKey = "LAST_DAILY_ASSIGNMENT", FreshnessKey = "LAST_FRESHNESS_RESET", StreakKey = "CONSECUTIVE_PLAY_START_DATE";

    static readonly DateTime longAgo = new(2011, 10, 30);

    public RetentionModule(PlayerProfile profile) : base(profile, "RETENTION") => AddModule(new DailyModule(profile));

    public DateTime LastDailyAssignment { get; set; } = longAgo;
    public DateTime LastFreshnessReset { get; private set; } = longAgo;

    /// <summary>The first of the days on which the player has come without a break.</summary>
    public DateTime ConsecutivePlayStartDate { get; set; } = DateTimeTools.Now;

    /// <summary>1 after a part was fitted, and 0 a day later.</summary>
    public float Freshness => RetentionManager.Instance.GetFreshness(LastFreshnessReset);
    public bool IsFreshnessActive => Freshness > 0;

    /// <summary>A part was fitted.</summary>
    public void ResetFreshness() => LastFreshnessReset = DateTimeTools.Now;

    protected override void Save(Node moduleNode)
    {
        var meta = new StringKeyValueFile(MetaName);
        meta.SetDateTime(AssignmentKey, LastDailyAssignment);
        meta.SetDateTime(FreshnessKey, LastFreshnessReset);
        meta.SetDateTime(StreakKey, ConsecutivePlayStartDate);
        moduleNode.AddFile(meta);
    }

    protected override void Load(Node moduleNode)
    {
        var meta = moduleNode.FindNode(MetaName)?.ReadFile<StringKeyValueFile>() ?? new();
        LastDailyAssignment = meta.GetDateTime(AssignmentKey, longAgo);
        LastFreshnessReset = meta.GetDateTime(FreshnessKey, longAgo);
        ConsecutivePlayStartDate = meta.GetDateTime(StreakKey, DateTimeTools.Now);
    }
}
