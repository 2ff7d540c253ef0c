/*
 * Carries an event's name and its details, in the order given, to the integrations, which choose
 * how to write each value by its runtime type.
 */
namespace Halcyra.Core;

/// <summary>Something that happened, like "garage.car.purchased".</summary>
public sealed record AnalyticsEvent(string Name, IReadOnlyList<EventParameter> Parameters)
{
    public override string ToString() => $"{Name} {string.Concat(Parameters.Select(parameter => $"[{parameter.Name}: {parameter.Value}] "))}";
}

/// <summary>A detail of an event: a switch, a number or a text.</summary>
public readonly record struct EventParameter
{
    /// <summary>
    /// The constructor chosen fixes the type stored: 5 stays an int and 5f a float when Value is
    /// switched on.
    /// </summary>
    public EventParameter(string name, bool value) => (Name, Value) = (name, value);
    public EventParameter(string name, int value) => (Name, Value) = (name, value);
    public EventParameter(string name, float value) => (Name, Value) = (name, value);
    public EventParameter(string name, double value) => (Name, Value) = (name, value);
    public EventParameter(string name, string value) => (Name, Value) = (name, value);

    public string Name { get; }
    public object Value { get; }
}
