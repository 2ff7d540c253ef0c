using System.Numerics;
using Brakka.Progression;
using Halcyra.Devices;
using Halcyra.Menus;
using Runtime.Sound;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>
/// Plays what a match has brought: the cards wait on the right, come to the middle one after the other, and at the end lie side
/// by side. Whoever shows xp counts it up when a card is in the middle.
/// </summary>
[FindsParts]
public sealed class RewardDisplay : ObjectDisplay<Reward, RewardPanel, RewardDisplay>
{
    const float FirstDelay = 1, LayoutDelay = 0.1f;

    public RewardPanelQueue LeftQueue = null!, RightQueue = null!, CenterQueue = null!;

    /// <summary>Where one card is at a time.</summary>
    public Rect CenterStage = null!;
    public float StagedPanelScale = 1;

    /// <summary>When all lie side by side; the largest is that of the stage.</summary>
    public float SmallestPanelScale = 0.7f;

    /// <summary>With each card that comes to the middle.</summary>
    public SoundClip? CardSound;

    public ScrollView ScrollRect = null!;
    public RewardPanelAnimationSettings QueuedPanelAnimationSettings = new(), StagedPanelAnimationSettings = new();

    RewardPanel? staged;
    Routine? animation;
    bool isStageFinished;

    /// <summary>The room that they were spread in, once they lie side by side.</summary>
    Vector2? spreadFor;

    /// <summary>A card sets out for the middle, arrives there, and makes way for the next one.</summary>
    public event Action<RewardPanel>? OnPanelActivated, OnPanelCentered, OnPanelDeactivated;

    /// <summary>So much xp begins to count up.</summary>
    public event Action<RewardPanel, int>? OnXpCountStarted;

    public event Action? OnAnimationStarted, OnAnimationEnded;

    /// <summary>Puts all cards back to where they wait.</summary>
    public void ResetAnimation()
    {
        FreePanels();
        RightQueue.Enqueue(Panels);
    }

    public void StartCycleAnimation() => Play(Cycle());

    /// <summary>Goes to the end at once.</summary>
    public void StartCenterPanelsAnimation() => Play(CenterPanels());

    /// <summary>The player has seen enough of this card: the next one comes as soon as this one has counted.</summary>
    public void HurryOn() => staged.OrNull()?.LeaveStageSoon();

    /// <summary>Off, cards and their clocks stand still: while something else is to be seen.</summary>
    public void SetAnimationsEnabled(bool areEnabled)
    {
        foreach (var panel in Panels) panel.IsEnabled = areEnabled;
    }

    /// <summary>Each kind has a card of its own.</summary>
    protected override RewardPanel GetFreePanel(Reward? item, Transform root) => SceneObject.Instantiate(item!.PanelTemplate!, root);

    protected override void OnPanelAddedInternal(RewardPanel panel)
    {
        base.OnPanelAddedInternal(panel);
        panel.OnAnimationEnded += OnPanelAnimationEnded;
        panel.OnStagePresenceFinished += finished => isStageFinished |= finished == staged;
        RightQueue.Enqueue(panel);
    }

    void Play(IEnumerator<Wait> steps)
    {
        animation?.Stop();
        animation = StartRoutine(steps);
    }

    IEnumerator<Wait> Cycle()
    {
        yield return Wait.Seconds(FirstDelay);
        OnAnimationStarted.InvokeEach();
        while (RightQueue.Dequeue().OrNull() is { } next)
        {
            if (SetStaged(next).OrNull() is { } former) LeftQueue.Enqueue(former);
            while (!isStageFinished) yield return Wait.Frame;
        }
        yield return Wait.For(CenterPanels());
    }

    IEnumerator<Wait> CenterPanels()
    {
        FreePanels();
        yield return Wait.Seconds(LayoutDelay);
        SpreadPanels();
        OnAnimationEnded.InvokeEach();
    }

    /// <summary>As large as there is room for all of them.</summary>
    void SpreadPanels()
    {
        spreadFor = ScrollRect.Viewport!.Size;
        CenterQueue.Clear();
        if (Panels.Count > 0) CenterQueue.Fit(Panels[0].RectTransform.Size, Panels.Count, ScrollRect.Viewport!.Size, SmallestPanelScale, StagedPanelScale);
        CenterQueue.Enqueue(Panels);
        // Those that fit stay in the middle.
        ScrollRect.IsHorizontal = CenterQueue.Width > ScrollRect.Viewport!.Width;
        if (ScrollRect.IsHorizontal) ScrollRect.HorizontalPosition = 0;
    }

    /// <summary>The screen may be turned while they lie there.</summary>
    protected override void Tick()
    {
        base.Tick();
        if (spreadFor is { } size && size != ScrollRect.Viewport!.Size) SpreadPanels();
    }

    void FreePanels()
    {
        spreadFor = null;
        foreach (var queue in (RewardPanelQueue[])[LeftQueue, RightQueue, CenterQueue]) queue.Clear();
        SetStaged(null);
    }

    /// <returns>The one that was there.</returns>
    RewardPanel? SetStaged(RewardPanel? panel)
    {
        var former = staged;
        (staged, isStageFinished) = (panel, false);
        if (former.Exists()) OnPanelDeactivated.InvokeEach(former);
        if (!panel.Exists()) return former;
        panel.MoveInto(CenterStage.Transform, new(0.5f));
        AudioManager.PlayClip2D(CardSound);
        OnPanelActivated.InvokeEach(panel);
        panel.StartAnimation(default, StagedPanelScale, isOnStage: true, delay: 0);
        return former;
    }

    void OnPanelAnimationEnded(RewardPanel panel)
    {
        if (panel != staged) return;
        OnPanelCentered.InvokeEach(panel);
        if (panel.Item.OrNull()?.Xp is int xp and > 0) OnXpCountStarted.InvokeEach(panel, xp);
    }
}
