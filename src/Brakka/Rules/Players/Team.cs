using Brakka.Garage;
using Halcyra.Sessions;
using Runtime.Ui;

namespace Brakka.Rules;

/// <summary>
/// One team of a match, on every peer. Its template says what it is called and looks like. A free-for-all has a single
/// team with everybody in it.
/// </summary>
public sealed class Team : HcNetworkBehaviour
{
    [Setting] int number;
    [Setting] string displayName = "Neutral team";
    [Setting] Color color = new(0.5f, 0.5f, 0.5f);
    [Setting] bool colorizePlayers = true, allowFriendlyFire;

    public Sprite? Logo;

    /// <summary>Its members' cars get this paint; without one they keep their own.</summary>
    public SkinColorModification? SkinColorModification;

    readonly IntSyncVar index = new("Index"), syncedNumber = new("Number"), score = new("Score");
    readonly StringSyncVar syncedName = new("Name");
    readonly ColorSyncVar syncedColor = new("Color");
    readonly BoolSyncVar colorizes = new("ColorizePlayers"), allowsFriendlyFire = new("Allow friendly fire");

    readonly List<BrakkaPlayerState> players = [];

    public event Action<BrakkaPlayerState, Team>? OnPlayerJoined, OnPlayerLeft;
    public event Action<Team, int>? OnScoreChanged;

    /// <summary>Its place among the mode's teams.</summary>
    public int Index { get => index; set => index.Value = value; }

    /// <summary>What players and messages call it by.</summary>
    public int Number { get => syncedNumber; set => syncedNumber.Value = value; }

    public new string Name { get => syncedName; set => syncedName.Value = value; }
    public Color Color { get => syncedColor; set => syncedColor.Value = value; }

    /// <summary>Whoever joins takes its colour.</summary>
    public bool ColorizePlayers { get => colorizes; set => colorizes.Value = value; }

    /// <summary>Its members can damage each other.</summary>
    public bool AllowFriendlyFire { get => allowsFriendlyFire; set => allowsFriendlyFire.Value = value; }

    public int Score { get => score; set => score.Value = value; }

    /// <summary>In the order in which they joined.</summary>
    public IReadOnlyList<BrakkaPlayerState> Players => players;

    public bool HasPlayer(BrakkaPlayerState player) => players.Contains(player);

    public void AddPlayer(BrakkaPlayerState player)
    {
        if (HasPlayer(player)) return;
        players.Add(player);
        OnPlayerJoined.InvokeEach(player, this);
    }

    public void RemovePlayer(BrakkaPlayerState player)
    {
        if (players.Remove(player)) OnPlayerLeft.InvokeEach(player, this);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (Number, Name, Color) = (number, displayName, color);
        (ColorizePlayers, AllowFriendlyFire) = (colorizePlayers, allowFriendlyFire);
        score.AddListener(newScore => OnScoreChanged.InvokeEach(this, newScore));
        RegisterSyncVars(index, syncedNumber, syncedName, syncedColor, colorizes, allowsFriendlyFire, score);
    }

    protected override void OnStartServer() => BrakkaGameState.Instance.OrNull()?.AddTeam(this);

    protected override void OnStartClient() => BrakkaGameState.Instance.OrNull()?.AddTeam(this);
}
