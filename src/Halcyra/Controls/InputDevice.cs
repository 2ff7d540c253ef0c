namespace Halcyra.Controls;

/// <summary>
/// A keyboard, a gamepad or the like. Its profile turns what it reports, each make in its own way, into 16 buttons and 10
/// axes that are the same for all of its kind; the action maps go on from there.
/// </summary>
public abstract class InputDevice(InputProcessor processor)
{
    /// <summary>How far a trigger that counts as a button must be pulled. None rests at exactly 0.</summary>
    const float ButtonDeadzone = 0.15f;

    public readonly InputAxis[] ButtonAxes = NewAxes(InputManager.MaxButtonCount, ButtonDeadzone);
    public readonly InputAxis[] AnalogAxes = NewAxes(InputManager.MaxAnalogAxisCount);

    /// <summary>-1 for none.</summary>
    public int PlayerIndex { get; set; } = -1;

    /// <summary>The name that was asked for.</summary>
    public string ProfileName { get; private set; } = "";

    public InputProfile? Profile { get; private set; }

    /// <summary>One without a profile does nothing.</summary>
    public bool IsConnected => Profile is not null;

    protected InputProcessor Processor => processor;

    /// <summary>False for one that isn't like others of its kind: it needs a profile by its name.</summary>
    protected virtual bool FitsFallback => true;

    /// <summary>As the device reports it: 1 while the button is held, else 0.</summary>
    protected internal virtual float GetButtonValue(int button) => 0;

    /// <summary>As the device reports it.</summary>
    protected internal virtual float GetAnalogAxisValue(int axis) => 0;

    /// <summary>Takes the profile of that name, else the fallback of this platform, else none.</summary>
    public virtual void LoadProfile(string name)
    {
        ProfileName = name;
        bool isFound = processor.ProfileManager.GetProfileSafe(name, out var profile);
        if (!isFound && !FitsFallback) profile = null;
        SetProfile(profile);
        if (isFound) return;
        HcDebug.LogWarning(InputManager.LogCategory, profile is null
            ? $"Ignoring connected {GetType().Name} \"{name}\" because no associated profile could be found and no fallback profile is available."
            : $"Using fallback {GetType().Name} profile \"{profile.Name}\" because profile \"{name}\" could not be found.");
    }

    public void SetProfile(InputProfile? profile)
    {
        Profile = profile;
        for (int i = 0; i < AnalogAxes.Length && profile is not null; i++) AnalogAxes[i].Configure(profile.Axes[i]);
    }

    /// <summary>Once a frame. Without a profile all that was held falls back to rest, as if the player had let go.</summary>
    public void Update()
    {
        Profile?.TunnelInput(this);
        foreach (var axis in ButtonAxes) axis.LateTick();
        foreach (var axis in AnalogAxes) axis.LateTick();
    }

    /// <summary>Writes what the player does with it.</summary>
    public virtual void Apply(ControllerInput input)
    {
        foreach (var mapping in processor.ActionMapper.ButtonAxisMappingsByButton)
            mapping?.ApplyInput(ButtonAxes[mapping.FromButton].Value, input);
        ApplyAnalogAxes(input);
    }

    protected void ApplyAnalogAxes(ControllerInput input)
    {
        foreach (var mapping in processor.ActionMapper.AnalogAxisMappings)
            mapping.ApplyInput(AnalogAxes[mapping.FromAnalogAxis].Value, input);
    }

    static InputAxis[] NewAxes(int count, float deadzone = 0) =>
        [.. Enumerable.Range(0, count).Select(i => new InputAxis($"{i}") { Deadzone = deadzone })];
}
