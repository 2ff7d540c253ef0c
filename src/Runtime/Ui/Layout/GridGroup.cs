using System.Numerics;

namespace Runtime.Ui;

/// <summary>Puts its children into equal cells, row by row.</summary>
public class GridGroup : LayoutGroup
{
    [Setting] int columns;
    [Setting] Vector2 cellSize = new(0, 100), gap = new(16);
    [Setting] bool stretchesCells;

    /// <summary>0 for as many as fit.</summary>
    public int Columns { get => columns; set => Set(ref columns, value); }

    /// <summary>With a width of 0 the columns share the group's width.</summary>
    public Vector2 CellSize { get => cellSize; set => Set(ref cellSize, value); }
    public Vector2 Gap { get => gap; set => Set(ref gap, value); }

    /// <summary>As many columns as fit at that width, which then share what is left over.</summary>
    public bool StretchesCells { get => stretchesCells; set => Set(ref stretchesCells, value); }

    protected override (float Least, float Preferred) ContentSize(int axis)
    {
        int lines = axis == 0 ? Math.Max(columns, 1) : (Children.Count + ColumnCount - 1) / ColumnCount;
        float length = Math.Max(lines * (cellSize[axis] + gap[axis]) - gap[axis], 0);
        return (length, length);
    }

    protected override void Place(int axis, float length)
    {
        int count = ColumnCount;
        float cell = axis == 1 ? cellSize.Y : cellSize.X > 0 && !stretchesCells ? cellSize.X : (length - gap.X * (count - 1)) / count;
        float step = cell + gap[axis];
        int lines = axis == 0 ? Math.Min(count, Children.Count) : (Children.Count + count - 1) / count;
        float start = (length - lines * step + step - cell) * ShareBefore(axis);
        for (int i = 0; i < Children.Count; i++) Put(Children[i], axis, start + (axis == 0 ? i % count : i / count) * step, cell);
    }

    int ColumnCount
    {
        get
        {
            if (columns > 0) return columns;
            float width = ((Rect)Transform.Placer!).Width - Padding.Left - Padding.Right;
            int fitting = cellSize.X > 0 ? Math.Max((int)((width + gap.X + 0.01f) / (cellSize.X + gap.X)), 1) : 1;
            return stretchesCells ? Math.Clamp(Children.Count, 1, fitting) : fitting;
        }
    }
}
