using Runtime.Ui;

namespace Brakka.Progression;

/// <summary>Cards in a row, which is as wide as they are.</summary>
public sealed class RewardPanelQueue : Component
{
    public float PanelSpacing = 20, PanelScale = 1;

    /// <summary>The row ends at its left side, and the last card that came is the nearest.</summary>
    public bool ReverseOrder;

    /// <summary>Seconds from one card's start to the next one's.</summary>
    public float PanelAnimationDelay = 0.1f;

    readonly List<RewardPanel> panels = [];

    public float Width => Get<Rect>()!.Width;

    public void Enqueue(params IEnumerable<RewardPanel> added)
    {
        foreach (var panel in added)
        {
            panels.Add(panel);
            panel.Transform.SetParent(Transform, keepWorld: true);
            panel.RectTransform.AnchorMin = panel.RectTransform.AnchorMax = new(ReverseOrder ? 1 : 0, 0.5f);
        }
        UpdateLayout();
    }

    /// <summary>The first one, if there is any.</summary>
    public RewardPanel? Dequeue()
    {
        if (panels.Count == 0) return null;
        var first = panels[0];
        panels.RemoveAt(0);
        UpdateLayout();
        return first;
    }

    public void Clear()
    {
        panels.Clear();
        UpdateLayout();
    }

    void UpdateLayout()
    {
        float width = 0;
        for (int i = 0; i < panels.Count; i++)
        {
            var panel = panels[ReverseOrder ? panels.Count - 1 - i : i];
            float panelWidth = panel.RectTransform.Width * PanelScale, place = width + panelWidth / 2;
            panel.StartAnimation(new(ReverseOrder ? -place : place, 0), PanelScale, isOnStage: false, PanelAnimationDelay * i);
            width += panelWidth + PanelSpacing;
        }
        Get<Rect>()!.Width = Math.Max(width - PanelSpacing, 0);
    }
}
