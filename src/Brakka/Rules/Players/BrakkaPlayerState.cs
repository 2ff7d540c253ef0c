using Brakka.Garage;
using Brakka.Leagues;
using Brakka.World;
using Halcyra.Sessions;

namespace Brakka.Rules;

/// <summary>One player or bot of a match, as everybody knows him: counters, colour, team and car. The host changes them.</summary>
public partial class BrakkaPlayerState : PlayerState
{
    protected const int FirstFreeBit = 16;

    const uint KillsBit = 1 << 8, ScoreBit = 1 << 9, DeathsBit = 1 << 10, LevelBit = 1 << 11;
    const uint ColorBit = 1 << 12, CarBit = 1 << 13, TeamBit = 1 << 14, PingBit = 1 << 15;

    int kills, score, deaths, level, ping;
    Color color;
    uint teamNetId;
    bool hasStartedInitialization;

    /// <summary>The player, the old value and the new one.</summary>
    public event Action<BrakkaPlayerState, int, int>? OnScoreChanged, OnKillsChanged, OnDeathsChanged;
    public event Action<int>? OnLevelChanged;
    public event Action<BrakkaPlayerState, Color>? OnColorChanged;
    public event Action<BrakkaPlayerState, int>? OnPingChanged;

    /// <summary>The player, the new team and the one before.</summary>
    public event Action<BrakkaPlayerState, Team, Team?>? OnTeamChanged;

    /// <summary>The one he drives now, wrecked or not.</summary>
    public BrakkaCar? Car => Controller.OrNull()?.Pawn.OrNull() as BrakkaCar;

    public int Kills { get => kills; set => SetCounter(ref kills, value, KillsBit, OnKillsChanged); }
    public int Score { get => score; set => SetCounter(ref score, value, ScoreBit, OnScoreChanged); }
    public int Deaths { get => deaths; set => SetCounter(ref deaths, value, DeathsBit, OnDeathsChanged); }

    /// <summary>What counts for his place. His last challenges still add to the score after the whistle, but change no place.</summary>
    public int RankedScore => ScoreAtWhistle ?? score;
    internal int? ScoreAtWhistle { get; set; }

    /// <summary>That of the player's profile.</summary>
    public int Level
    {
        get => level;
        set
        {
            if (level == value) return;
            level = value;
            SetDirtyBit(LevelBit);
            OnLevelChanged.InvokeEach(value);
        }
    }

    public Color Color
    {
        get => color;
        set
        {
            color = value;
            SetDirtyBit(ColorBit);
            OnColorChanged.InvokeEach(this, value);
        }
    }

    /// <summary>Milliseconds to the host.</summary>
    public int Ping
    {
        get => ping;
        set
        {
            if (ping == value) return;
            ping = value;
            SetDirtyBit(PingBit);
            OnPingChanged.InvokeEach(this, value);
        }
    }

    public Team? Team { get; private set; }

    public void SetTeam(Team team)
    {
        teamNetId = team.NetworkObject.NetworkId;
        SetDirtyBit(TeamBit);
        FindTeam();
    }

    /// <summary>What the player's cars are copies of; none until his profile is here.</summary>
    public BrakkaCar? CarTemplate { get; private set; }

    /// <summary>What they are fitted with.</summary>
    public IReadOnlyList<Modification> Modifications { get; private set; } = [];

    public void SetCar(BrakkaCar? template, IReadOnlyList<Modification> modifications)
    {
        (CarTemplate, Modifications) = (template, modifications);
        SetDirtyBit(CarBit);
    }

    /// <summary>Whom he stands for in a championship; known to the host alone.</summary>
    public Driver? Driver { get; private set; }

    public void SetDriver(Driver driver)
    {
        Driver = driver;
        Name = driver.Name.ToString();
    }

    protected override void Initialize()
    {
        base.Initialize();
        hasStartedInitialization = true;
        FindTeam();
    }

    /// <summary>It may not be there yet when its id comes.</summary>
    void FindTeam()
    {
        if (!hasStartedInitialization || NetworkTools.FindLocalObject<Team>(teamNetId).OrNull() is not { } found || found == Team) return;
        var previous = Team;
        Team = found;
        OnTeamChanged.InvokeEach(this, found, previous);
    }

    void SetCounter(ref int counter, int value, uint bit, Action<BrakkaPlayerState, int, int>? changed)
    {
        int old = counter;
        if (old == value) return;
        counter = value;
        SetDirtyBit(bit);
        changed.InvokeEach(this, old, value);
    }
}
