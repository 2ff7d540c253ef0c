namespace Runtime.Ui;

/// <summary>
/// How a rectangle lies in its parent along one axis. Its two anchors are places in the parent, 0 to 1; it is longer
/// than the piece between them by <see cref="Excess"/>, and its pivot lies <see cref="Position"/> beyond theirs.
/// </summary>
readonly record struct Span(float AnchorMin, float AnchorMax, float Position, float Excess)
{
    /// <summary>Two opposite sides stretch it, one side and a size place it, a size alone centres it, and nothing fills the parent.</summary>
    public static Span Of(float? near, float? far, float? size, float pivot)
    {
        if (size is not { } length || near is not null && far is not null) return Between(0, 1, near ?? 0, -far ?? 0, pivot);
        if (near is { } start) return Between(0, 0, start, start + length, pivot);
        if (far is { } end) return Between(1, 1, -end - length, -end, pivot);
        return Between(0.5f, 0.5f, -length / 2, length / 2, pivot);
    }

    public static Span Between(float anchorMin, float anchorMax, float offsetMin, float offsetMax, float pivot) =>
        new(anchorMin, anchorMax, float.Lerp(offsetMin, offsetMax, pivot), offsetMax - offsetMin);

    /// <summary>Longer, with the point in place that its anchors hold.</summary>
    public Span Grown(float by, float pivot) =>
        this with { Excess = Excess + by, Position = AnchorMin == AnchorMax ? Position + by * (pivot - AnchorMin) : Position };

    public float OffsetMin(float pivot) => Position - Excess * pivot;
    public float OffsetMax(float pivot) => Position + Excess * (1 - pivot);

    public float Length(float parent) => (AnchorMax - AnchorMin) * parent + Excess;

    /// <summary>From the parent's near side to the pivot of the anchors.</summary>
    public float Origin(float parent, float pivot) => float.Lerp(AnchorMin, AnchorMax, pivot) * parent;
}
