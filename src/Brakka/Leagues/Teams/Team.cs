/*
 * Keeps a team's roster and divides it into line-up and reserve. Each driver in drivers is also in
 * exactly one of activeDrivers and inactiveDrivers, and his Team property points back here.
 * AddDriver, RemoveDriver and SetDriverActive change the lists, and raise their event once the
 * change is done. GetRanking rates the line-up from the active list.
 */
namespace Brakka.Leagues;

/// <summary>
/// A team of the championship. Its active drivers drive in a match, the others wait in reserve. The arena's teams stand
/// for two of these.
/// </summary>
public sealed partial class Team : IDatabaseRecord
{
    readonly List<Driver> drivers = [], activeDrivers = [], inactiveDrivers = [];

    /// <summary>
    /// The colour comes from a deck that all teams share. TeamLogoDatabase.Load fills it, so it
    /// should run before teams are made.
    /// </summary>
    public Team(TeamName name, TeamLogo? logo) => (Name, Logo, LogoColor) = (name, logo, Assets.LogoDatabase!.GetRandomLogoColor());

    static TeamAssetDatabase Assets => ChampionshipManager.Instance.TeamAssetDatabase;

    /// <summary>Below 1 until the team is registered.</summary>
    public int NumId { get; set; } = -1;

    public TeamName Name { get; }
    public TeamLogo? Logo { get; set; }
    public TeamLogoColor LogoColor { get; set; }
    public TeamRecord Record { get; } = new();

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyList<Driver> Drivers => drivers;
    public IReadOnlyList<Driver> ActiveDrivers => activeDrivers;
    public IReadOnlyList<Driver> InactiveDrivers => inactiveDrivers;

    public int DriverCapacity => Assets.MaxTeamSize;
    public bool IsAtCapacity => drivers.Count >= DriverCapacity;
    public static int MaxActiveDrivers => Assets.MaxActiveDrivers;

    public event Action<Driver, bool>? OnDriverActivityChanged;
    public event Action<Driver>? OnDriverAdded, OnDriverRemoved;

    public override string ToString() => $"({NumId}) {Name}";

    /// <summary>
    /// Goes by the driver's own pointer, not by the list, so the two have to change together.
    /// </summary>
    public bool HasDriver(Driver driver) => driver.Team == this;
    public bool HasActiveDriver(Driver driver) => activeDrivers.Contains(driver);

    public bool CanAcceptDriver(Driver driver, bool ignoreDriverRegistrationStatus) =>
        !IsAtCapacity && !HasDriver(driver) && (ignoreDriverRegistrationStatus || driver.HasBeenRegistered);

    /// <summary>He leaves his former team, and begins in reserve.</summary>
    public bool AddDriver(Driver driver)
    {
        // Tested before he leaves his former team, so a refusal leaves him where he was.
        if (!CanAcceptDriver(driver, ignoreDriverRegistrationStatus: false)) return false;
        driver.Team?.RemoveDriver(driver);
        driver.Team = this;
        drivers.Add(driver);
        inactiveDrivers.Add(driver);
        OnDriverAdded.InvokeEach(driver);
        return true;
    }

    public void RemoveDriver(Driver driver)
    {
        if (!HasDriver(driver)) return;
        // Moves him to the reserve while he still belongs to the team, since SetDriverActive
        // ignores outsiders. Taking him off the reserve list below is then enough. Listeners hear
        // of the lost place before they hear that he is gone.
        if (HasActiveDriver(driver)) SetDriverActive(driver, false);
        driver.Team = null;
        drivers.Remove(driver);
        inactiveDrivers.Remove(driver);
        OnDriverRemoved.InvokeEach(driver);
    }

    public void SetDriverActive(Driver driver, bool shouldBeActive)
    {
        if (!HasDriver(driver)) return;
        // Only activation has a limit. With 4 places, a fifth driver is refused until somebody
        // goes back to the reserve.
        if (shouldBeActive && activeDrivers.Count >= MaxActiveDrivers)
        {
            Log.Warning($"Could not set driver \"{driver}\" as active in team \"{this}\" because the maximum amount of active drivers ({MaxActiveDrivers}) has been reached.");
            return;
        }
        if (HasActiveDriver(driver) == shouldBeActive) return;
        var (from, to) = shouldBeActive ? (inactiveDrivers, activeDrivers) : (activeDrivers, inactiveDrivers);
        from.Remove(driver);
        to.Add(driver);
        OnDriverActivityChanged.InvokeEach(driver, shouldBeActive);
    }

    public Driver[] GetActiveDrivers(bool excludePlayerDriver) => Without(activeDrivers, excludePlayerDriver);
    public Driver[] GetInactiveDrivers(bool excludePlayerDriver) => Without(inactiveDrivers, excludePlayerDriver);

    static Driver[] Without(List<Driver> list, bool excludePlayerDriver) =>
        [.. list.Where(driver => !excludePlayerDriver || driver != Career.Instance.PlayerDriver)];

    /// <summary>How strong the line-up is, 0 to 1. The player doesn't count; an empty place does.</summary>
    public float GetRanking()
    {
        var others = GetActiveDrivers(excludePlayerDriver: true);
        // Fewer others than active drivers means that the player is among them, and his place is
        // left out. Say 4 places and two others with 0.6 and 0.9: with the player active that
        // gives 1.5 / 3 = 0.5, without him 1.5 / 4 = 0.375.
        int places = others.Length < activeDrivers.Count ? MaxActiveDrivers - 1 : MaxActiveDrivers;
        return others.Length == 0 ? 0 : others.Sum(driver => driver.Stats.Expertise) / places;
    }

    public float GetRanking(out Quality? quality)
    {
        float ranking = GetRanking();
        quality = ChampionshipManager.Instance.QualityDatabase.GetQuality(ranking);
        return ranking;
    }
}
