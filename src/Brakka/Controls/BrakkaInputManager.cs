/*
 * Applies the profile's steering mode and tilt sensitivity to the accelerometer, and writes
 * changes back to the profile. Both setters update profile and device together. When a profile
 * loads, its values run through the same setters, with saving off. The binding made in
 * StartManager is undone in OnRemoved.
 */
using Brakka.Storage;
using Halcyra.Controls;
using Halcyra.Storage;

namespace Brakka.Controls;

/// <summary>The numbers are saved.</summary>
public enum SteerInputMode { Default = 0, Accelerometer = 1 }

/// <summary>Steering by tilting the device, as the player's profile has it.</summary>
public sealed class BrakkaInputManager : InputManager
{
    /// <summary>The tilt for full steering at the highest and at the lowest sensitivity, in degrees.</summary>
    const float LeastAngle = 10, GreatestAngle = 90;

    public static event Action<SteerInputMode>? OnSteerInputModeChanged;

    public static new BrakkaInputManager Instance => (BrakkaInputManager)InputManager.Instance;

    public static SteerInputMode SteerInputMode => BrakkaPlayerProfile.Instance?.SteerInputMode ?? SteerInputMode.Default;

    /// <summary>0 to 1: the higher, the less tilt it takes.</summary>
    public static float AccelerometerSensitivity => BrakkaPlayerProfile.Instance?.AccelerometerSensitivity ?? BrakkaPlayerProfile.DefaultAccelerometerSensitivity;

    /// <summary>
    /// The flag governs only whether a save is requested; the loaded profile gets the mode either
    /// way.
    /// </summary>
    public static void SetSteerInputMode(SteerInputMode mode, bool saveToProfile = true)
    {
        if (BrakkaPlayerProfile.Instance is { } profile) profile.SteerInputMode = mode;
        if (saveToProfile) PlayerProfileManager.IsSavePending = true;
        Instance.AccelerometerInputProcessor.IsEnabled = mode == SteerInputMode.Accelerometer;
        OnSteerInputModeChanged.InvokeEach(mode);
    }

    public static void SetAccelerometerSensitivity(float sensitivity, bool save = true)
    {
        sensitivity = Math.Clamp(sensitivity, 0, 1);
        // Lerp runs from the great angle to the small one: sensitivity 0 needs 90 degrees, 0.25
        // needs 70 and 1 needs 10. The clamp before it keeps the angle within these limits.
        Instance.AccelerometerInputProcessor.Accelerometer.Profile?.SetMaxAxisAngle(0, Maths.Lerp(GreatestAngle, LeastAngle, sensitivity));
        if (BrakkaPlayerProfile.Instance is { } profile) profile.AccelerometerSensitivity = sensitivity;
        if (save) PlayerProfileManager.IsSavePending = true;
    }

    protected override void StartManager()
    {
        base.StartManager();
        PlayerProfileManager.BindProfileLoaded<PlayerProfile>(OnProfileLoaded);
    }

    protected override void OnRemoved()
    {
        PlayerProfileManager.UnbindProfileLoaded<PlayerProfile>(OnProfileLoaded);
        base.OnRemoved();
    }

    static void OnProfileLoaded(PlayerProfile profile)
    {
        // Reads what the profile holds and sets it again, to bring the device in line; saving
        // would only write back what was just read.
        SetSteerInputMode(SteerInputMode, saveToProfile: false);
        SetAccelerometerSensitivity(AccelerometerSensitivity, save: false);
    }
}
