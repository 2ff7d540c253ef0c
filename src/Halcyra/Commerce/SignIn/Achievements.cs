/*
 * Plain data for achievements and leaderboards; texts start empty and the list starts without
 * entries, rather than null.
 */
using Runtime.Ui;

namespace Halcyra.Commerce;

public sealed class Achievement
{
    public string Id = "", Name = "", Description = "";
    public Sprite? Icon;
}

public sealed class AchievementDatabase : DataAsset
{
    public Achievement[] Achievements = [];
}

public sealed class Leaderboard : DataAsset
{
    public new string Id = "";
}
