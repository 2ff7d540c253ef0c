using Halcyra.Menus;
using Runtime.Devices;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The main part of a display: from here the player takes a break.</summary>
[InitialisedAtStart]
public abstract class MatchHudPart : HudPart
{
    /// <summary>For keys: an upright screen has the buttons folded away.</summary>
    static readonly ConCommand pause = new("pause", TogglePause, "Takes a break from a match, or ends it.");

    static MatchHudPart? shown;

    public Button PauseButton = null!;

    /// <summary>None while a menu is open.</summary>
    protected static MatchHudPart? InSight => shown.Exists() && shown.Object.IsActiveInTree && !MenuManager.TopMenu.Exists() ? shown : null;

    /// <summary>For buttons that stand elsewhere.</summary>
    public void Pause() => OnPauseButtonClicked();

    protected override void OnCreate()
    {
        base.OnCreate();
        PauseButton.OnClick.Add(_ => OnPauseButtonClicked());
    }

    protected override void OnActivated() => shown = this;

    protected override void Tick()
    {
        if (!MenuManager.UseHardwareBackButton || MenuManager.TopMenu.Exists()) return;
        if (Input.Keyboard.IsDown(Key.Escape) || FocusKeys.TakeBack()) OnPauseButtonClicked(); // While a guide speaks, all keys are his.
    }

    protected virtual void OnPauseButtonClicked() => MenuManager.ActivateMenu<PauseMenu>();

    /// <summary>Whoever is wrecked has no display, but a notice before him.</summary>
    static void TogglePause()
    {
        if (MenuManager.TopMenu is MatchNotice or PauseMenu) MenuManager.TopMenu!.PressBack();
        else InSight.OrNull()?.Pause();
    }
}
