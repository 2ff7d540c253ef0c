namespace Halcyra.Core;

/// <summary>What the player typed into the console lately, to be leafed through.</summary>
public sealed class InputHistory
{
    const int MaxSize = 20;

    readonly List<string> lines = [];
    int position = -1;

    public void Record(string line)
    {
        StopCycling();
        if (lines.LastOrDefault() == line) return;
        if (lines.Count == MaxSize) lines.RemoveAt(0);
        lines.Add(line);
    }

    /// <summary>A positive direction leads to older lines, a negative one to newer ones; none beyond the ends.</summary>
    public string? Cycle(int direction)
    {
        int next = position >= 0 ? position - Math.Sign(direction) : direction > 0 ? lines.Count - 1 : 0;
        if (direction == 0 || next < 0 || next >= lines.Count) return null;
        position = next;
        return lines[position];
    }

    public void StopCycling() => position = -1;
}
