using System.Numerics;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Cards side by side. It is as wide as they are.</summary>
public sealed class RewardPanelQueue : Component
{
    public float PanelSpacing = 20, PanelScale = 1;

    /// <summary>The row ends at its left side, and the last card that came is the nearest.</summary>
    public bool ReverseOrder;

    /// <summary>So many cards are in each of its rows; 0 for a single row.</summary>
    public int Columns;

    /// <summary>Seconds from one card's start to the next one's.</summary>
    public float PanelAnimationDelay = 0.1f;

    readonly List<RewardPanel> panels = [];

    public float Width => Get<Rect>()!.Width;

    public void Enqueue(params IEnumerable<RewardPanel> added)
    {
        int before = panels.Count;
        panels.AddRange(added);
        UpdateWidth();
        foreach (var panel in panels.Skip(before))
            panel.MoveInto(Transform, new(ReverseOrder ? 1 : 0, 0.5f));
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

    /// <summary>Makes the cards as large as all of them fit into some room. They stay readable: too many reach out of it to the right.</summary>
    public void Fit(Vector2 card, int count, Vector2 room, float smallestScale, float largestScale)
    {
        (Columns, PanelScale) = (0, 0);
        for (int columns = 1; columns <= count; columns++)
        {
            int rows = (count + columns - 1) / columns;
            var cells = (room + new Vector2(PanelSpacing)) / new Vector2(columns, rows) - new Vector2(PanelSpacing);
            float scale = Math.Min(Math.Min(cells.X / card.X, cells.Y / card.Y), largestScale);
            if (scale > PanelScale) (Columns, PanelScale) = (columns, scale);
        }
        if (PanelScale >= smallestScale) return;
        PanelScale = smallestScale;
        int fittingRows = Math.Max((int)((room.Y + PanelSpacing) / (card.Y * PanelScale + PanelSpacing)), 1);
        Columns = (count + fittingRows - 1) / fittingRows;
    }

    void UpdateLayout()
    {
        UpdateWidth();
        for (int i = 0; i < panels.Count; i++)
        {
            var panel = panels[ReverseOrder ? panels.Count - 1 - i : i];
            var step = StepOf(panel);
            int row = i / ColumnCount, free = row == RowCount - 1 ? ColumnCount * RowCount - panels.Count : 0;
            float place = (i % ColumnCount + 0.5f + free / 2f) * step.X - PanelSpacing / 2;
            panel.StartAnimation(new(ReverseOrder ? -place : place, ((RowCount - 1) / 2f - row) * step.Y), PanelScale, isOnStage: false, PanelAnimationDelay * i);
        }
    }

    void UpdateWidth() => Get<Rect>()!.Width = panels.Count > 0 ? ColumnCount * StepOf(panels[0]).X - PanelSpacing : 0;

    int ColumnCount => Columns > 0 ? Math.Min(Columns, panels.Count) : panels.Count;
    int RowCount => (panels.Count + ColumnCount - 1) / ColumnCount;

    /// <summary>From one card to the next.</summary>
    Vector2 StepOf(RewardPanel panel) => panel.RectTransform.Size * PanelScale + new Vector2(PanelSpacing);
}
