namespace Halcyra.Controls;

/// <summary>The tilt of the device, for the first player. Off until somebody chooses to steer by it: laptops have the sensor too.</summary>
public sealed class AccelerometerInputProcessor : InputProcessor
{
    public AccelerometerInputProcessor() : base(new AccelerometerProfileManager(), new AccelerometerActionMapper())
    {
        AddDevice(Accelerometer = new(this));
        IsEnabled = false;
    }

    public Accelerometer Accelerometer { get; }
}

sealed class AccelerometerActionMapper() : ActionMapper("accel")
{
    protected override ActionMapping? ReadSource(string word)
    {
        if (ReadAxis(word) is { } mapping) return mapping;
        HcDebug.LogWarning(InputManager.LogCategory, $"Failed to map accel action: invalid axis \"{word}\".");
        return null;
    }
}
