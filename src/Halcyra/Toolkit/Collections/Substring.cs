namespace Halcyra.Toolkit;

/// <summary>A slice of a string that can be kept, and compared without copying it.</summary>
public readonly struct Substring(string fullString, int startIndex, int length)
{
    public static readonly Substring Empty = new("", 0, 0);

    public string String { get; } = fullString;
    public int StartIndex { get; } = startIndex;
    public int Length { get; } = length;
    public bool IsEmpty => Length == 0;

    /// <summary>An empty slice equals nothing, not even an empty string.</summary>
    public bool Equals(string? targetString) => !IsEmpty && Span.SequenceEqual(targetString);

    public override string ToString() => Span.ToString();

    ReadOnlySpan<char> Span => String.AsSpan(StartIndex, Length);
}
