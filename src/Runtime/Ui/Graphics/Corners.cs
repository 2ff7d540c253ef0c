namespace Runtime.Ui;

/// <summary>The corners of a plate, clockwise from the top left: above 0 round, below 0 cut off.</summary>
public readonly record struct Corners(float TopLeft, float TopRight, float BottomRight, float BottomLeft)
{
    public Corners(float all) : this(all, all, all, all) { }

    /// <summary>Those of a plate that stands off by so much on each side.</summary>
    internal Corners Grown(float by) => new(Grown(TopLeft, by), Grown(TopRight, by), Grown(BottomRight, by), Grown(BottomLeft, by));

    static float Grown(float corner, float by) => corner < 0 ? corner - by : corner + by;

    internal static Corners Parse(string text) => TextValues.Numbers(text) switch
    {
        [var all] => new(all),
        [var a, var b, var c, var d] => new(a, b, c, d),
        _ => throw new FormatException(),
    };
}
