using Brakka.Controls;
using Brakka.Garage;
using Brakka.Leagues;
using Brakka.Progression;
using Halcyra.Storage;
using CameraViewpoint = Brakka.World.CameraViewpoint;

namespace Brakka.Storage;

/// <summary>The player's saved state: level and xp, what he has done in all his matches, his settings, and the game's modules.</summary>
public partial class BrakkaPlayerProfile : PlayerProfile
{
    public const float DefaultAccelerometerSensitivity = 0.5f;

    public BrakkaPlayerProfile(int index) : base(index) => SetLevel(BrakkaPlayerProfileManager.Instance.StartingLevel, resetXp: true);

    /// <summary>That of this device's player; none before it is loaded.</summary>
    public static BrakkaPlayerProfile? Instance => Main as BrakkaPlayerProfile;

    /// <summary>Within the level. Enough of it leads to the next one.</summary>
    public int Xp { get; private set; }

    public int Level { get; private set; }
    public Rank? Rank { get; private set; }

    /// <summary>None at the highest level.</summary>
    public Rank? NextRank { get; private set; }

    public bool HasReachedMaxLevel => Level >= BrakkaPlayerProfileManager.Instance.MaxLevel;

    /// <summary>0 to 1 on the way to the next level; 0 at the highest one.</summary>
    public float LevelProgress => HasReachedMaxLevel ? 0 : Math.Clamp((float)Xp / XpOfLevel, 0, 1);

    // Counted over all matches.
    public int Kills { get; set; }
    public int Deaths { get; set; }
    public int Score { get; set; }
    public int MatchesPlayed { get; set; }
    public int MatchesCompleted { get; set; }
    public int MatchesWon { get; set; }

    /// <summary>Seconds in matches.</summary>
    public uint PlayTime { get; set; }

    public float KillDeathRatio => Deaths == 0 ? Kills : (float)Kills / Deaths;

    public bool HavePurchasesBeenRestored { get; set; }
    public bool HasReceivedStartingCurrency { get; set; }
    public bool HasRemovedAds { get; set; }
    public CameraViewpoint CameraViewpoint { get; set; } = CameraViewpoint.ThirdPerson;

    public SteerInputMode SteerInputMode
    {
        get => (SteerInputMode)Properties.GetInt32(SteerInputModeKey, 0) is var mode && Enum.IsDefined(mode) ? mode : SteerInputMode.Default;
        set => Properties.SetInt32(SteerInputModeKey, (int)value);
    }

    /// <summary>0 to 1: the higher, the less tilt it takes.</summary>
    public float AccelerometerSensitivity
    {
        get => Properties.GetFloat(SensitivityKey, DefaultAccelerometerSensitivity);
        set => Properties.SetFloat(SensitivityKey, value);
    }

    public ChallengeModule ChallengeModule { get; private set; } = null!;
    public GarageModule Garage { get; private set; } = null!;
    public RetentionModule RetentionModule { get; private set; } = null!;
    public MissionModule MissionModule { get; private set; } = null!;
    public ChampionshipSystemModule ChampionshipModule { get; private set; } = null!;

    public event Action<BrakkaPlayerProfile>? OnLevelChanged, OnXpChanged;

    int XpOfLevel => Rank.OrNull() is { MaxXp: > 0 } rank ? rank.MaxXp : int.MaxValue;

    /// <summary>Leads through as many levels as it is enough for. At the highest level there is none to gather.</summary>
    public void AddXp(int amount) => SetXp(Xp + amount);

    public void SetXp(int newXp)
    {
        Xp = HasReachedMaxLevel ? 0 : Math.Max(newXp, 0);
        while (!HasReachedMaxLevel && Xp >= XpOfLevel)
        {
            int rest = Xp - XpOfLevel;
            SetLevel(Level + 1, resetXp: false);
            Xp = rest;
        }
        OnXpChanged.InvokeEach(this);
    }

    /// <summary>Only as far as there are levels.</summary>
    public void SetLevel(int newLevel, bool resetXp)
    {
        var manager = BrakkaPlayerProfileManager.Instance;
        newLevel = Math.Clamp(newLevel, manager.StartingLevel, manager.MaxLevel);
        if (newLevel == Level) return;
        (Level, Rank, NextRank) = (newLevel, manager.GetRank(newLevel), manager.GetRank(newLevel + 1));
        if (resetXp)
        {
            Xp = 0;
            OnXpChanged.InvokeEach(this);
        }
        OnLevelChanged.InvokeEach(this);
    }

    protected override void AddModules()
    {
        base.AddModules();
        AddModule(ChallengeModule = new(this));
        AddModule(Garage = new(this));
        AddModule(RetentionModule = new(this));
        AddModule(ChampionshipModule = new(this));
        AddModule(MissionModule = new(this));
    }
}
