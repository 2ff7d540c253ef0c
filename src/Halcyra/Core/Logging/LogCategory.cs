namespace Halcyra.Core;

/// <summary>How much a log category tells: its gated lines show from their own verbosity on.</summary>
public enum Verbosity { None, Informational, Detailed, Full }

/// <summary>A named area of the log. It is as verbose as its parent until it gets a verbosity of its own.</summary>
public sealed class LogCategory
{
    Verbosity? own;

    /// <param name="tag">Stands in front of each line, behind the parent's.</param>
    public LogCategory(string id, string tag, LogCategory? parent = null, Verbosity? verbosity = null)
    {
        Id = id;
        Parent = parent ?? HcDebug.GlobalLogCategory; // None only while the global one itself is being made.
        Tag = Parent is null or { Tag: "" } ? tag : $"{Parent.Tag} / {tag}";
        own = verbosity;
        DebugManager.AddLogCategory(this);
    }

    public string Id { get; }
    public string Tag { get; }
    public LogCategory? Parent { get; }

    public Verbosity Verbosity
    {
        get => own ?? Parent?.Verbosity ?? Verbosity.None;
        set => own = value;
    }

    public void SetVerbosity(Verbosity value) => Verbosity = value;

    public string ToDebugString() => $"Tag: {(Tag == "" ? "<N/A>" : Tag)}\tID: {Id}\tVerbosity: {Verbosity}";

    public override string ToString() => $"{Id} (verbosity: {Verbosity})";
}
