using Brakka.Progression;
using Brakka.Storage;
using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>All that the profile keeps of championships.</summary>
public sealed class ChampionshipSystemModule : ProfileModule
{
    public ChampionshipSystemModule(BrakkaPlayerProfile profile) : base(profile, "CHAMPIONSHIP_DATA")
    {
        PlayerProfile = profile;
        AddModule(Offline = new(profile));
        Instance = this;
    }

    /// <summary>That of the profile made last: its parts refer to each other while it is still being read.</summary>
    public static ChampionshipSystemModule Instance { get => field ?? throw new InvalidOperationException("The career is currently not loaded."); private set; }

    public BrakkaPlayerProfile PlayerProfile { get; }
    public OfflineChampionshipModule Offline { get; }

    protected override void Save(Node moduleNode) { }
    protected override void Load(Node moduleNode) { }

    /// <summary>Prizes that another profile has won aren't for this one.</summary>
    protected override void OnLoadedInternal()
    {
        Instance = this;
        RewardStorage.RemoveRewards(reward => reward is LeagueMatchReward or LeagueReward);
    }
}

/// <summary>The championship against teams of the computer.</summary>
public sealed class OfflineChampionshipModule : ProfileModule
{
    public OfflineChampionshipModule(BrakkaPlayerProfile profile) : base(profile, "OFFLINE")
    {
        AddModule(Career = new(profile));
        AddModule(DriverDatabase = new(profile));
        AddModule(TeamDatabase = new(profile));
        AddModule(ChampionshipDatabase = new(profile));
    }

    public Career Career { get; }
    public DriverDatabase DriverDatabase { get; }
    public TeamDatabase TeamDatabase { get; }
    public ChampionshipDatabase ChampionshipDatabase { get; }

    protected override void Save(Node moduleNode) { }
    protected override void Load(Node moduleNode) { }
}
