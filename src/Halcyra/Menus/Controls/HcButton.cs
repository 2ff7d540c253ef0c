using Halcyra.Devices;
using Runtime.Sound;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>The button of every menu: it has words on it, and a sound of its kind.</summary>
public class HcButton : Button
{
    public Label? Text;
    public bool PlayClickSound = true;
    public SoundClip? ClickSoundClip;

    bool wasInteractable;

    protected override void OnCreate()
    {
        base.OnCreate();
        wasInteractable = Interactable;
        OnClick.Add(_ => OnClicked());
    }

    protected override void OnLookUpdated(ControlState state, bool atOnce)
    {
        base.OnLookUpdated(state, atOnce);
        if (Interactable == wasInteractable) return;
        wasInteractable = Interactable;
        OnInteractableChanged();
    }

    protected virtual void OnClicked()
    {
        if (!PlayClickSound || !AudioManager.Instance.Exists()) return;
        AudioManager.PlayClip2D(ClickSoundClip.OrNull() ?? AudioManager.Instance.ButtonClickClip, volumeScale: 1);
    }

    /// <summary>The words become as clear as the button does.</summary>
    protected virtual void OnInteractableChanged() => Text.OrNull()?.FadeAlpha(Interactable ? 1 : Tints.Disabled.A, Tints.FadeTime);
}
