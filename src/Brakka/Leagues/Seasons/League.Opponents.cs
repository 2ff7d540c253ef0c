/*
 * Brings chance into a league: it makes up results for matches that nobody plays, and sets the
 * level and skill of the player's next opponents.
 */
namespace Brakka.Leagues;

public sealed partial class League
{
    const float MaxWrecksPerMinute = 3, RerollInterval = 60;

    /// <summary>
    /// So low that the first call is never held back.
    /// </summary>
    double lastReroll = double.MinValue;

    /// <summary>A result by chance. The better the league, the rarer a draw.</summary>
    public MatchRecord GenerateMatchRecord(Match match)
    {
        // At 180 seconds a team gets at most 9 wrecks.
        float most = match.Duration / 60 * MaxWrecksPerMinute, difficulty = Template.OrNull()?.Difficulty ?? 0;
        // From 25% at difficulty 0 to about 14% at 1. Equal rolls below make further draws.
        bool isDraw = Chance.Is(float.Lerp(1 / 4f, 1 / 7f, difficulty));
        int left = GetRandomWrecks(most), right = isDraw ? left : GetRandomWrecks(most);
        var record = new MatchRecord(match) { WinningTeam = left == right ? null : match.Teams[left > right ? 0 : 1] };
        // Each team's deaths are the other's wrecks.
        record.AddTeamMatchRecord(match.Teams[0], left, right);
        record.AddTeamMatchRecord(match.Teams[1], right, left);
        return record;
    }

    static int GetRandomWrecks(float most) => (int)MathF.Round(Chance.Float(0, most));

    /// <summary>Makes the drivers of the next opponents about as good as the league wants them beside the player.</summary>
    public void UpdateNextMatchDrivers(bool ignoreCooldown)
    {
        if (Record.NextMatch?.GetOpposingTeam(Career.Instance.Team) is not { } opponents || !Template.Exists()) return;
        if (!ignoreCooldown && Clock.UnscaledTime - lastReroll < RerollInterval) return;
        // A forced call starts the wait anew too.
        lastReroll = Clock.UnscaledTime;
        int playerLevel = ChampionshipSystemModule.Instance.PlayerProfile.Level, highest = ChampionshipManager.Instance.DriverAssetDatabase.MaxDriverLevel;
        foreach (var driver in opponents.Drivers)
        {
            // At difficulty 0 this is -4 to 0, at 1 it is 13 to 17. A player at level 3 with a
            // lead of -4 would give -1, which is raised to 1.
            int lead = (int)MathF.Round(float.Lerp(-2, 15, Template.Difficulty) + Chance.Float(-2, 2));
            driver.Stats.Configure(Math.Clamp(playerLevel + lead, 1, highest), Math.Clamp(Template.Difficulty + Chance.Float(-0.1f, 0.1f), 0, 1));
        }
    }
}
