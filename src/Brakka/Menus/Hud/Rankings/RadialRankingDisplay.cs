using System.Numerics;
using Brakka.Rules;
using Halcyra.Sessions;
using Runtime.Ui;

namespace Brakka.Menus;

public enum DisplayMode { None, Name, Score }

/// <summary>
/// The ranking on an arc, which comes for a few seconds when the player's place has changed. His rivals glide to their new
/// places.
/// </summary>
[FindsParts]
public class RadialRankingDisplay : Component
{
    /// <summary>Changes that follow each other within so many seconds move the rows once.</summary>
    const float ReorderDelay = 0.4f;

    public RadialRankingRow RowTemplate = null!;

    /// <summary>Off, names come before the scores.</summary>
    public bool ShowScoreOnly = true;

    /// <summary>Off, it also comes when only others change places.</summary>
    public bool PrioritizeLocalPlayer = true;

    /// <summary>Seconds from one time that it comes to the next, and that it stays at most: in some matches places change all the time.</summary>
    public float MinInterval = 30, MaxShowTime = 6;

    public float Spacing = 15, RowMoveSpeed = 10, ShowDuration = 3;
    public float MinAlpha, MaxAlpha = 1, FadeInSpeed = 15, FadeOutSpeed = 10;

    /// <summary>Degrees clockwise from the top, of the first and of the last place.</summary>
    public Vector2 AngleLimits = new(0, 180);

    readonly List<RadialRankingRow> rows = [];
    BrakkaGameState? state;
    int previousLocalPlayerRank;
    double lastShowTime = double.MinValue;
    bool areRankingsDirty, isLocalPlayerRankingDirty, areScoresDirty;

    public CanvasGroup CanvasGroup { get; private set; } = null!;
    public float Radius { get; private set; }
    public double LastReOrderTime { get; private set; }
    public DisplayMode DisplayMode { get; private set; }
    public StateMachine<RadialRankingDisplay, RadialRankingState> StateMachine { get; private set; } = null!;

    /// <summary>What it shows next.</summary>
    public DisplayMode PendingDisplayMode { get; internal set; }

    DisplayMode FirstMode => ShowScoreOnly ? DisplayMode.Score : DisplayMode.Name;

    /// <summary>Nothing has changed for a while, or it has been there long enough.</summary>
    internal bool IsToldOut => Clock.Time - LastReOrderTime > 2 || Clock.Time - lastShowTime > MaxShowTime;

    /// <summary>Before anybody has scored there is nothing to tell.</summary>
    bool IsDue => state!.Rankings.Count > 0 && state.Rankings[0].Score > 0 && Clock.Time > lastShowTime + MinInterval;

    public RadialRankingRow? GetRow(PlayerState player)
    {
        foreach (var row in rows)
            if (row.Player == player) return row;
        return null;
    }

    internal void ChangeState(RadialRankingState next) => StateMachine.ChangeState(next);

    /// <summary>Scores follow names.</summary>
    internal void SetDisplayMode(DisplayMode mode)
    {
        DisplayMode = mode;
        foreach (var row in rows) row.SetDisplayMode(mode);
        if (mode == DisplayMode.Name) PendingDisplayMode = DisplayMode.Score;
    }

    protected override void OnCreate()
    {
        CanvasGroup = Object.GetOrAdd<CanvasGroup>();
        Radius = Get<Rect>()!.Height / 2;
        RowTemplate.Object.IsActive = false;
        StateMachine = new(this, new HiddenState());
        state = BrakkaGameState.Instance;
        if (!state.Exists()) return;
        state.OnPlayerJoined += AddRow;
        state.OnPlayerLeft += RemoveRow;
        state.OnRankingOrderChanged += OnRankingOrderChanged;
        state.OnScoreChanged += OnScoreChanged;
        foreach (var player in state.Players) AddRow(player);
        OnRankingOrderChanged(); // The order of those who are there already may never change.
    }

    protected override void Tick()
    {
        StateMachine.Update();
        if (areScoresDirty && DisplayMode == DisplayMode.Score && StateMachine.CurrentState is not HiddenState) ShowScores();
        if (!areRankingsDirty || Clock.Time <= LastReOrderTime + ReorderDelay) return;
        UpdateRankingOrder();
        areRankingsDirty = false;
    }

    protected virtual void UpdateRankingOrder()
    {
        for (int i = 0; i < state!.Rankings.Count; i++)
            if (GetRow(state.Rankings[i]).OrNull() is { } row) SetRowPosition(row, i + 1, state.MaxPlayers);
            else Log.Warning("Could not find radial row for player.");
        isLocalPlayerRankingDirty = false;
    }

    protected override void OnRemoved()
    {
        if (!state.Exists()) return;
        state.OnPlayerJoined -= AddRow;
        state.OnPlayerLeft -= RemoveRow;
        state.OnRankingOrderChanged -= OnRankingOrderChanged;
        state.OnScoreChanged -= OnScoreChanged;
    }

    void AddRow(PlayerState player)
    {
        if (player is not BrakkaPlayerState ranked || GetRow(player).Exists()) return;
        var row = SceneObject.Instantiate(RowTemplate, Transform);
        row.SetPlayer(ranked);
        row.Display = this;
        rows.Add(row);
    }

    void RemoveRow(PlayerState player)
    {
        if (GetRow(player).OrNull() is not { } row) return;
        rows.Remove(row);
        row.Object.Destroy();
    }

    /// <summary>Who plays alone is first.</summary>
    void SetRowPosition(RadialRankingRow row, int position, int maxPlayers)
    {
        row.Object.IsActive = true;
        float share = maxPlayers > 1 ? Math.Clamp((position - 1f) / (maxPlayers - 1), 0, 1) : 0;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Maths.Lerp(AngleLimits.X, AngleLimits.Y, share)));
        row.SetTargetLocalPosition(new((Radius + Spacing) * sin, (Radius + Spacing) * cos, 0));
        row.SetPosition(position);
    }

    void OnRankingOrderChanged()
    {
        int rank = state!.LocalPlayerRanking;
        isLocalPlayerRankingDirty |= rank != previousLocalPlayerRank;
        previousLocalPlayerRank = rank;
        if (StateMachine.CurrentState is HiddenState && (!PrioritizeLocalPlayer || isLocalPlayerRankingDirty) && IsDue)
        {
            lastShowTime = Clock.Time;
            SetDisplayMode(FirstMode);
            PendingDisplayMode = FirstMode;
            ChangeState(new FadeInState());
        }
        (LastReOrderTime, areRankingsDirty) = (Clock.Time, true);
    }

    /// <summary>However many points a frame brings, they are written once.</summary>
    void OnScoreChanged(BrakkaPlayerState player, int oldScore, int newScore) => areScoresDirty = true;

    void ShowScores()
    {
        areScoresDirty = false;
        foreach (var row in rows) row.ShowScore();
    }
}
