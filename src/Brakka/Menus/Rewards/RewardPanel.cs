using System.Numerics;
using Brakka.Progression;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>How cards move from place to place.</summary>
public sealed class RewardPanelAnimationSettings
{
    public Curve MovementCurve = Curve.EaseInOut(0, 0, 1, 1), ScaleCurve = Curve.Linear(0, 0, 1, 1);
    public float Duration = 0.5f;
}

/// <summary>The card of one reward. It moves to wherever a row or the stage wants it; switched off, it stands still with its clock.</summary>
public sealed class RewardPanel : ObjectDisplayPanel<Reward, RewardPanel, RewardDisplay>
{
    /// <summary>Seconds from the start of the move onto the stage until the next card comes.</summary>
    public float StageShowDuration = 1.5f;

    public Image PictureImage = null!;
    public Label ReasonText = null!, XpText = null!;
    public Label? SoftText, HardText;

    Vector2 startPosition, targetPosition;
    float startScale, targetScale, stageTime;

    /// <summary>Since the start of the move; below 0 it waits.</summary>
    float moveTime;
    bool isMoving, hasPlace, hasLeftStage;

    public bool IsOnStage { get; private set; }

    public event Action<RewardPanel>? OnAnimationEnded, OnStagePresenceFinished;

    RewardPanelAnimationSettings Settings => IsOnStage ? Display!.StagedPanelAnimationSettings : Display!.QueuedPanelAnimationSettings;

    /// <summary>It is still seen where it was.</summary>
    public void MoveInto(Transform place, Vector2 anchor)
    {
        Transform.SetParent(place, keepWorld: true);
        var seen = Transform.LocalPosition;
        RectTransform.AnchorMin = RectTransform.AnchorMax = anchor;
        Transform.LocalPosition = seen;
    }

    /// <summary>A new card is there at once.</summary>
    public void StartAnimation(Vector2 position, float scale, bool isOnStage, float delay)
    {
        (startPosition, startScale) = (RectTransform.AnchoredPosition, Transform.LocalScale.X);
        (targetPosition, targetScale, IsOnStage) = (position, scale, isOnStage);
        (moveTime, stageTime, isMoving, hasLeftStage) = (-delay, 0, true, false);
        if (hasPlace) return;
        hasPlace = true;
        Move(1);
    }

    /// <summary>At once if it has arrived there.</summary>
    public void LeaveStageSoon() => StageShowDuration = Math.Min(StageShowDuration, Math.Max(Settings.Duration, stageTime));

    protected override void UpdateUi()
    {
        if (!Item.Exists()) return;
        if (Item.Picture.Exists()) PictureImage.Sprite = Item.Picture;
        ReasonText.Text = Item.Reason;
        XpText.Text = Item.Xp > 0 ? $"+{Item.Xp:N0} XP" : "";
        Write(SoftText, CurrencyType.Soft);
        Write(HardText, CurrencyType.Hard);
    }

    void Write(Label? label, CurrencyType type)
    {
        if (!label.Exists()) return;
        int amount = Item!.CurrencyAmounts.Where(reward => reward.CurrencyType == type).Sum(reward => reward.Amount);
        label.Text = $"{amount:N0}";
        label.Transform.Parent!.Object.IsActive = amount > 0;
    }

    protected override void Tick()
    {
        if (isMoving)
        {
            moveTime += Clock.Delta;
            if (moveTime >= 0) Move(Math.Min(moveTime / Settings.Duration, 1));
        }
        if (IsOnStage && IsEnabled) UpdateStagePresence(); // What it has just counted may have brought a new level.
    }

    void UpdateStagePresence()
    {
        if (hasLeftStage) return;
        stageTime += Clock.Delta;
        hasLeftStage = stageTime >= StageShowDuration;
        if (hasLeftStage) OnStagePresenceFinished.InvokeEach(this);
    }

    void Move(float progress)
    {
        RectTransform.AnchoredPosition = startPosition + (targetPosition - startPosition) * Settings.MovementCurve[progress];
        Transform.LocalScale = new(startScale + (targetScale - startScale) * Settings.ScaleCurve[progress]);
        if (progress < 1) return;
        isMoving = false;
        OnAnimationEnded.InvokeEach(this);
    }
}
