using System.Numerics;

namespace Runtime.Ui;

public enum Alignment { TopLeft, Top, TopRight, Left, Middle, Right, BottomLeft, Bottom, BottomRight }

static class Alignments
{
    /// <summary>The share of the free space that lies left of and above the content.</summary>
    public static Vector2 Shares(this Alignment alignment) => new((int)alignment % 3 / 2f, (int)alignment / 3 / 2f);
}
