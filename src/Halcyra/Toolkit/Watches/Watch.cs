/*
 * Keeps the text of a watched value current and tells listeners about it. Both kinds of watch turn
 * their value into text and hand it to UpdateValueString, which stores it and raises
 * OnValueUpdated. ValueWatch takes values set from outside or pulled by its function; TargetWatch
 * reads them from an object that can be swapped. A first fetch happens in the constructor, before
 * anyone can listen, so a new listener has to read ValueString itself.
 */
namespace Halcyra.Toolkit;

public sealed class WatchUiStyle
{
    /// <summary>A changed value flashes.</summary>
    public bool ShowHighlights = true;
}

/// <summary>A value of running code, which developers see by its name.</summary>
public abstract class Watch(string name)
{
    public string Name => name;
    public WatchGroup? Group { get; internal set; }
    public string ValueString { get; private set; } = "";
    public WatchUiStyle UiStyle { get; } = new();

    public event Action<Watch>? OnValueUpdated;

    /// <summary>Looks at the value again.</summary>
    public virtual void Update() { }

    public void Remove() => Group?.RemoveWatch(this);

    public void UpdateValueString(string text, bool ignoreDirty = false)
    {
        // With ignoreDirty the event is raised for an unchanged text too.
        if (text == ValueString && !ignoreDirty) return;
        ValueString = text;
        OnValueUpdated.InvokeEach(this);
    }

    public WatchUiStyle GetUiStyle() => Group is { OverrideUiStyle: true } group ? group.WatchUiStyle : UiStyle;
}

/// <summary>Shows what it is told, or what it finds each time.</summary>
public sealed class ValueWatch<T> : Watch
{
    readonly Func<T>? retrieve;
    readonly Func<T, string> toText;
    readonly Func<T, T, bool> equals;
    T value = default!;
    /// <summary>
    /// Lets the first value through even if it equals the default: an int 0 then shows as "0"
    /// instead of leaving the text empty.
    /// </summary>
    bool hasValue;

    /// <param name="toText">Its plain text if left out.</param>
    /// <param name="equals">Whether two values are the same.</param>
    public ValueWatch(string name, Func<T>? retrieve = null, Func<T, string>? toText = null, Func<T, T, bool>? equals = null) : base(name)
    {
        (this.retrieve, this.toText, this.equals) = (retrieve, toText ?? (shown => $"{shown}"), equals ?? EqualityComparer<T>.Default.Equals);
        Update();
    }

    public T Value
    {
        get => value;
        set
        {
            if (hasValue && equals(value, this.value)) return;
            (this.value, hasValue) = (value, true);
            UpdateValueString(toText(value));
        }
    }

    public override void Update()
    {
        if (retrieve is not null) Value = retrieve();
    }
}

/// <summary>Shows something of an object, which can be another one later.</summary>
public sealed class TargetWatch<TTarget, TValue> : Watch
{
    readonly Func<TTarget, TValue> fetch;
    readonly Func<TTarget, TValue, string> toText;
    TTarget target;

    public TargetWatch(string name, TTarget target, Func<TTarget, TValue> fetch, Func<TTarget, TValue, string> toText) : base(name)
    {
        (this.target, this.fetch, this.toText) = (target, fetch, toText);
        Show(fetch(target));
    }

    public TValue Value { get; private set; } = default!;

    public TTarget Target
    {
        get => target;
        set
        {
            // Goes by identity, so a different object is fetched from even if it counts as equal.
            if (ReferenceEquals(target, value)) return;
            target = value;
            Show(fetch(value));
        }
    }

    public override void Update()
    {
        var now = fetch(target);
        // Compares the value alone: while it stays equal, toText isn't asked again, whatever else
        // it reads from the target.
        if (!EqualityComparer<TValue>.Default.Equals(now, Value)) Show(now);
    }

    void Show(TValue value)
    {
        // Set before the event, so that listeners find the new value here.
        Value = value;
        UpdateValueString(toText(target, value), ignoreDirty: true);
    }
}
