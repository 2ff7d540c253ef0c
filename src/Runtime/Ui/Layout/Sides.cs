namespace Runtime.Ui;

/// <summary>Four distances. Files write one for all sides, two for left and right, top and bottom, or all four, clockwise from the left.</summary>
public readonly record struct Sides(float Left, float Top, float Right, float Bottom)
{
    public Sides(float all) : this(all, all, all, all) { }

    /// <summary>At the beginning and at the end of an axis: left and right, or top and bottom.</summary>
    internal (float Near, float Far) Along(int axis) => axis == 0 ? (Left, Right) : (Top, Bottom);

    internal static Sides Parse(string text) => TextValues.Numbers(text) switch
    {
        [var all] => new(all),
        [var x, var y] => new(x, y, x, y),
        [var left, var top, var right, var bottom] => new(left, top, right, bottom),
        _ => throw new FormatException(),
    };
}
