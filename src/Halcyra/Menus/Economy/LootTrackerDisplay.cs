/*
 * Shows each loot record as a line that runs its course and goes. The display listens to
 * LootTracker from its start to its removal and adds an item per record. Each panel takes the
 * shared PanelSettings from its display and makes a lerper, whose value sets both place and alpha.
 * When that finishes, the panel has the display dispose of it.
 */
using System.Numerics;
using Halcyra.Economy;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>A line for each thing that the player has found. It moves along and fades.</summary>
public sealed class LootTrackerDisplay : ObjectDisplay<LootReceiveRecord, LootTrackerPanel, LootTrackerDisplay>
{
    public LootTrackerPanelSettings PanelSettings = new();

    protected override void InitializeInternal()
    {
        base.InitializeInternal();
        LootTracker.OnLootReceived += OnLootReceived;
    }

    protected override void OnRemoved()
    {
        base.OnRemoved();
        // The event belongs to the tracker, not to this display: a handler left there would still
        // add lines after the removal.
        LootTracker.OnLootReceived -= OnLootReceived;
    }

    void OnLootReceived(LootReceiveRecord record) => AddItem(record);
}

public sealed class LootTrackerPanelSettings
{
    /// <summary>The way from 0 to 1, on which the others depend.</summary>
    public LerpSettings LerpSettings = new();
    /// <summary>
    /// Falls from 1 to 0, so a line is half transparent at 0.5.
    /// </summary>
    public Curve AlphaCurve = Curve.Linear(0, 1, 1, 0);
    public Vector2 StartPosition, EndPosition;
}

public sealed class LootTrackerPanel : ObjectDisplayPanel<LootReceiveRecord, LootTrackerPanel, LootTrackerDisplay>
{
    public Label MessageText = null!;

    LootTrackerPanelSettings settings = new();
    FloatLerper? progress;

    protected override void OnDisplayChanged()
    {
        base.OnDisplayChanged();
        if (!Display.Exists()) return;
        settings = Display.PanelSettings;
        progress = new(settings.LerpSettings);
        progress.OnValueChanged += SetAnimationFrame;
        progress.OnFinished += () => Display.OrNull()?.DisposePanel(this);
    }

    protected override void UpdateUi()
    {
        base.UpdateUi();
        MessageText.Text = $"+ {Item?.DisplayMessage}";
    }

    protected override void OnItemChangedInternal(LootReceiveRecord? former, LootReceiveRecord? newItem)
    {
        base.OnItemChangedInternal(former, newItem);
        if (progress is not null) progress.Value = 0;
        // Called directly, so that the line stands at its start even while there is no lerper yet.
        SetAnimationFrame(0);
    }

    protected override void Tick() => progress?.Update(1);

    void SetAnimationFrame(float value)
    {
        RectTransform.AnchoredPosition = Vector2.Lerp(settings.StartPosition, settings.EndPosition, value);
        MessageText.Color = MessageText.Color.WithAlpha(settings.AlphaCurve[value]);
    }
}
