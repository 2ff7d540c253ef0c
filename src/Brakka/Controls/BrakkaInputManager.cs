using Halcyra.Controls;
using Halcyra.Storage;

namespace Brakka.Controls;

/// <summary>The numbers are saved.</summary>
public enum SteerInputMode { Default = 0, Accelerometer = 1 }

/// <summary>Steering by tilting the device, as the player's profile has it.</summary>
public sealed class BrakkaInputManager : InputManager
{
    const string ModeKey = "STEER_INPUT_MODE", SensitivityKey = "ACCELEROMETER_SENSITIVITY";
    const float DefaultSensitivity = 0.5f;

    /// <summary>The tilt for full steering at the highest and at the lowest sensitivity, in degrees.</summary>
    const float LeastAngle = 10, GreatestAngle = 90;

    public static event Action<SteerInputMode>? OnSteerInputModeChanged;

    public static new BrakkaInputManager Instance => (BrakkaInputManager)InputManager.Instance;

    public static SteerInputMode SteerInputMode => (SteerInputMode)(Properties?.GetInt32(ModeKey, 0) ?? 0);

    /// <summary>0 to 1: the higher, the less tilt it takes.</summary>
    public static float AccelerometerSensitivity => Properties?.GetFloat(SensitivityKey, DefaultSensitivity) ?? DefaultSensitivity;

    static StringKeyValueFile? Properties => PlayerProfile.Main?.Properties;

    public static void SetSteerInputMode(SteerInputMode mode, bool saveToProfile = true)
    {
        Properties?.SetInt32(ModeKey, (int)mode);
        if (saveToProfile) PlayerProfileManager.IsSavePending = true;
        Instance.AccelerometerInputProcessor.IsEnabled = mode == SteerInputMode.Accelerometer;
        OnSteerInputModeChanged.InvokeEach(mode);
    }

    public static void SetAccelerometerSensitivity(float sensitivity, bool save = true)
    {
        sensitivity = Math.Clamp(sensitivity, 0, 1);
        Instance.AccelerometerInputProcessor.Accelerometer.Profile?.SetMaxAxisAngle(0, Maths.Lerp(GreatestAngle, LeastAngle, sensitivity));
        Properties?.SetFloat(SensitivityKey, sensitivity);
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
        SetSteerInputMode(SteerInputMode, saveToProfile: false);
        SetAccelerometerSensitivity(AccelerometerSensitivity, save: false);
    }
}
