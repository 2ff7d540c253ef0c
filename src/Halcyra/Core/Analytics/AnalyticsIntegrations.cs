using System.Text.Json;

namespace Halcyra.Core;

/// <summary>A service that gets its events as lines of a file.</summary>
public abstract class FileAnalyticsIntegration(string fileName, Action<AnalyticsEvent, Utf8JsonWriter> describe) : AnalyticsIntegration
{
    readonly EventFile file = new(fileName, describe);

    public override bool IsPlatformSupported() => true;
    protected override bool IsReady() => true;
    protected override void TrackEventInternal(AnalyticsEvent tracked) => file.Add(tracked);
}

/// <summary>A service whose names have no dots, and which knows whole numbers, fractions and texts only.</summary>
public sealed class FirebaseAnalyticsIntegration() : FileAnalyticsIntegration("events-underscored", Describe)
{
    static void Describe(AnalyticsEvent tracked, Utf8JsonWriter line)
    {
        EventValues.Begin(line, Convert(tracked.Name));
        foreach (var parameter in tracked.Parameters)
        {
            line.WritePropertyName(Convert(parameter.Name));
            switch (parameter.Value)
            {
                case bool value: line.WriteNumberValue(value ? 1L : 0L); break;
                case int value: line.WriteNumberValue((long)value); break;
                case float value: EventValues.Write(line, (double)value); break;
                default: EventValues.Write(line, parameter.Value); break;
            }
        }
        line.WriteEndObject();
    }

    static string Convert(string name) => name.Replace('.', '_').Replace(':', '_');
}

/// <summary>A service that takes events as they are. Of two parameters with one name the last one counts.</summary>
public sealed class EngineAnalyticsIntegration() : FileAnalyticsIntegration("events", Describe)
{
    static void Describe(AnalyticsEvent tracked, Utf8JsonWriter line)
    {
        EventValues.Begin(line, tracked.Name);
        var values = new OrderedDictionary<string, object>();
        foreach (var parameter in tracked.Parameters) values[parameter.Name] = parameter.Value;
        foreach (var (name, value) in values)
        {
            line.WritePropertyName(name);
            EventValues.Write(line, value);
        }
        line.WriteEndObject();
    }
}

static class EventValues
{
    /// <summary>Up to the object that holds the parameters.</summary>
    public static void Begin(Utf8JsonWriter line, string name)
    {
        line.WriteString("event", name);
        line.WriteStartObject("parameters");
    }

    /// <summary>What is no number has no place in the file.</summary>
    public static void Write(Utf8JsonWriter line, object value)
    {
        switch (value)
        {
            case bool flag: line.WriteBooleanValue(flag); break;
            case int number: line.WriteNumberValue(number); break;
            case float number when float.IsFinite(number): line.WriteNumberValue(number); break;
            case double number when double.IsFinite(number): line.WriteNumberValue(number); break;
            default: line.WriteStringValue(value.ToString()); break;
        }
    }
}

/// <summary>Services that this game has no contract with: they are never asked.</summary>
public abstract class SilentAnalyticsIntegration : AnalyticsIntegration
{
    public sealed override bool IsPlatformSupported() => false;
    protected sealed override bool IsReady() => false;
    protected sealed override void TrackEventInternal(AnalyticsEvent tracked) { }
}

public sealed class AdjustIntegration : SilentAnalyticsIntegration;
public sealed class FacebookAnalytics : SilentAnalyticsIntegration;
public sealed class GameAnalyticsIntegration : SilentAnalyticsIntegration;
public sealed class KochavaIntegration : SilentAnalyticsIntegration;
public sealed class QuarnkitAnalyticsIntegration : SilentAnalyticsIntegration;
