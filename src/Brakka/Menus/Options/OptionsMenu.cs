/*
 * Connects the controls to the managers that own the settings. OnCreate copies the current values
 * into the controls, then subscribes to their changes, which go straight to the managers.
 * Sensitivity and steering are passed on with saving turned off; OnUnstackedInternal saves volumes
 * and profile once the menu leaves the stack. Removing the frame limit is the exception to
 * immediate effect: it waits for a Yes. Rows for tilting and for restoring purchases appear where
 * they apply.
 */
using System.Numerics;
using Brakka.Commerce;
using Brakka.Controls;
using Brakka.Storage;
using Halcyra.Commerce;
using Halcyra.Devices;
using Halcyra.Menus;
using Halcyra.Storage;
using Runtime.Devices;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Sound, size of the display and steering. Everything counts at once, and is saved when the menu closes.</summary>
public sealed class OptionsMenu : BrakkaMenu
{
    /// <summary>
    /// The limiter has no flag of its own here: it counts as on while the maximum is exactly
    /// LimitedFps.
    /// </summary>
    const int LimitedFps = 30, UnlimitedFps = 60;

    /// <summary>The size of the match display at the two ends of its slider.</summary>
    public Vector2 HudScaleRange = new(0.5f, 1.25f);

    public Slider HudScaleSlider = null!, AccelerometerSensitivitySlider = null!;
    public Checkbox FramerateLimiterCheckbox = null!, NotificationsCheckbox = null!;
    public HcButton ToggleInputMethodButton = null!, RestorePurchasesButton = null!;

    /// <summary>Only for devices that can be tilted.</summary>
    public SceneObject InputMethodRow = null!, SensitivityRow = null!;

    /// <summary>Only where stores want such a button, and until it has been of use.</summary>
    public SceneObject RestoreRow = null!;

    static bool IsFrameLimiterEnabled => GraphicsManager.MaxFps == LimitedFps;
    static bool UsesTilt => BrakkaInputManager.SteerInputMode == SteerInputMode.Accelerometer;

    protected override void OnCreate()
    {
        base.OnCreate();
        (HudScaleSlider.Min, HudScaleSlider.Max, HudScaleSlider.Value) = (HudScaleRange.X, HudScaleRange.Y, HudManager.Instance.HudScale);
        HudScaleSlider.OnChanged.Add(scale => HudManager.Instance.HudScale = (float)scale!);
        // Set before the handler is added, so that opening the menu can't count as a change by the
        // player.
        FramerateLimiterCheckbox.IsChecked = IsFrameLimiterEnabled;
        FramerateLimiterCheckbox.OnValueChanged += OnFrameLimiterChanged;
        AccelerometerSensitivitySlider.Value = BrakkaInputManager.AccelerometerSensitivity;
        // The slider reports many values while it is dragged; the profile is saved once, on
        // leaving.
        AccelerometerSensitivitySlider.OnChanged.Add(sensitivity => BrakkaInputManager.SetAccelerometerSensitivity((float)sensitivity!, save: false));
        ToggleInputMethodButton.OnClick.Add(_ => ToggleInputMethod());
        ShowInputMethod();
        RestorePurchasesButton.OnClick.Add(_ => BillingManager.Instance.RestorePurchases());
        BillingManager.OnPurchasesRestored += OnPurchasesRestored;
        ShowRestoring();
        NotificationsCheckbox.IsChecked = BrakkaNotificationManager.Instance.AreNotificationsEnabled;
        NotificationsCheckbox.OnValueChanged += isWanted => BrakkaNotificationManager.Instance.AreNotificationsEnabled = isWanted;
    }

    /// <summary>
    /// The event is static and would go on calling a menu that is gone.
    /// </summary>
    protected override void OnRemoved() => BillingManager.OnPurchasesRestored -= OnPurchasesRestored;

    /// <summary>
    /// Without a profile the comparison is null == false, which is false, and the row stays hidden.
    /// </summary>
    void ShowRestoring() => RestoreRow.IsActive = BillingManager.Instance.CanRestorePurchases && BrakkaPlayerProfile.Instance?.HavePurchasesBeenRestored == false;

    void OnPurchasesRestored(bool wasSuccessful)
    {
        // Comes first because a successful restore can make the row unnecessary.
        ShowRestoring();
        if (wasSuccessful) MessageBox.Show("Purchases restored", "Your purchases have been restored.", MessageBox.MessageBoxOptions.Ok);
        else MessageBox.Show("Restore failed", "Failed to restore purchases.", MessageBox.MessageBoxOptions.Ok);
    }

    void ToggleInputMethod()
    {
        BrakkaInputManager.SetSteerInputMode(UsesTilt ? SteerInputMode.Default : SteerInputMode.Accelerometer, saveToProfile: false);
        // UsesTilt is read anew after the switch, so the event is tracked for turning tilt on, not
        // for turning it off.
        if (UsesTilt) AnalyticsManager.TrackEvent("options.accelerometeractivated");
        ShowInputMethod();
    }

    void ShowInputMethod()
    {
        // A sensor reports gravity even at rest, so a reading of exactly zero is taken to mean
        // that there is none.
        InputMethodRow.IsActive = Input.Acceleration != default;
        // Sensitivity needs both: a device that tilts, and tilt as the chosen steering.
        SensitivityRow.IsActive = InputMethodRow.IsActive && UsesTilt;
        ToggleInputMethodButton.Text!.Text = UsesTilt ? "Tilt" : "Arrows";
    }

    /// <summary>Smoother pictures drain batteries: that has to be confirmed.</summary>
    void OnFrameLimiterChanged(bool isLimited)
    {
        // The box already agrees with the limiter. This also ends calls that the handlers' own
        // changes to the box may cause, so no second question is asked.
        if (isLimited == IsFrameLimiterEnabled) return;
        if (isLimited)
        {
            GraphicsManager.MaxFps = LimitedFps;
            return;
        }
        // The limit is still on until the player says Yes, so the box goes back to checked. Any
        // other answer then needs no handling.
        FramerateLimiterCheckbox.IsChecked = true;
        MessageBox.Show("Frame limiter", "Are you sure you want to disable the frame limiter? Graphics will look smoother but your battery may drain faster.",
            MessageBox.MessageBoxOptions.YesNo)!.OnYesClicked += RemoveFrameLimit;
    }

    void RemoveFrameLimit()
    {
        // Before the box is cleared: OnFrameLimiterChanged would otherwise still find the limiter
        // on and ask again.
        GraphicsManager.MaxFps = UnlimitedFps;
        FramerateLimiterCheckbox.IsChecked = false;
        AnalyticsManager.TrackEvent("options.framerateunlocked");
    }

    protected override void OnUnstackedInternal()
    {
        base.OnUnstackedInternal();
        AudioManager.SaveVolumes(savePlayerPrefs: true);
        PlayerProfile.Main?.Save();
    }
}
