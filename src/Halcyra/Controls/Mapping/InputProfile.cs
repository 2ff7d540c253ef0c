namespace Halcyra.Controls;

/// <summary>What a config says about one make of device: which of its buttons and axes mean what, and how they are filtered.</summary>
public class InputProfile
{
    readonly List<InputMapping> mappings = [];

    /// <summary>It answers to all of them.</summary>
    public string[] Names { get; init; } = [];

    public string Name => Names.FirstOrDefault("Unnamed");

    /// <summary>The platforms on which it serves devices that have no profile of their own.</summary>
    public List<FallbackPlatform> FallbackPlatforms { get; } = [];

    /// <summary>The settings of the device's axes.</summary>
    public InputAxis[] Axes { get; } = [.. Enumerable.Range(0, InputManager.MaxAnalogAxisCount).Select(_ => new InputAxis())];

    public void AddMapping(InputMapping mapping) => mappings.Add(mapping);

    public void TunnelInput(InputDevice device)
    {
        foreach (var mapping in mappings) mapping.TunnelInput(device);
    }
}

public enum FallbackPlatform { Windows, Android, iOS }
