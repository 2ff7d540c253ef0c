using Brakka.Storage;
using Halcyra.Economy;
using Halcyra.Sessions;
using Halcyra.Storage;
using Halcyra.World;

namespace Brakka.Progression;

/// <summary>A match for one player against the computer, with a fee to pay and a reward for each of the first three places.</summary>
public abstract class Mission : DataAsset
{
    /// <summary>The last place that counts.</summary>
    const int LastRanking = 3;

    [PermanentId] public new string Id = "";
    public new string Name = "";
    public GameMode? GameMode;
    public SceneInfo? Scene;
    public int MaxPlayers = 8;
    public CurrencyAmount[] EntryFee = [];

    /// <summary>0 to 1.</summary>
    public float Difficulty;

    /// <summary>For the first, second and third place.</summary>
    public int[] SoftCurrencyRewards = [800, 500, 300], XpRewards = [500, 300, 150];

    /// <summary>What the player has reached in it; none before that.</summary>
    public MissionSlot? GetMissionSlot() => BrakkaPlayerProfile.Instance?.MissionModule.GetMissionSlot(this);

    /// <summary>His best place; -1 before he has played it.</summary>
    public int GetHighestRanking() => GetMissionSlot()?.HighestRanking ?? -1;

    public bool HasFinishedInRankings() => GetHighestRanking() is >= 1 and <= LastRanking;

    public bool CanPlayerAffordEntryFee() => PlayerProfile.Main is { } profile && EntryFee.All(profile.HasCurrencyAmount);

    public int GetEntryFee(CurrencyType type) => EntryFee.FirstOrDefault(fee => fee.CurrencyType == type).Amount;
}

public sealed class RaceMission : Mission
{
    public int Laps = 1;
}

public sealed class DeathmatchMission : Mission;
