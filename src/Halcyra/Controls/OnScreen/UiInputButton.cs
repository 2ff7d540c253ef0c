using Runtime.Ui;

namespace Halcyra.Controls;

/// <summary>Makes a control on the screen an input: "touchbind" and "ui_action_map" know it by its name.</summary>
public sealed class UiInputButton : Component, IUiInputComponent, IPointerDown, IPointerUp
{
    /// <summary>Without one it goes by the name of its object.</summary>
    public new string Id = "";

    bool wentDown, wentUp;

    public bool IsDown { get; private set; }
    public bool IsDownFrame { get; private set; }
    public bool IsUpFrame { get; private set; }

    public string GetName() => Id == "" ? Name : Id;
    public float GetValue() => IsDown ? 1 : 0;

    public void UpdateInput()
    {
        (IsDownFrame, IsUpFrame) = (wentDown, wentUp);
        wentDown = wentUp = false;
    }

    public void OnPointerDown(PointerEvent? pointer)
    {
        wentDown |= !IsDown;
        IsDown = true;
    }

    public void OnPointerUp(PointerEvent? pointer) => Release();

    protected override void OnCreate() => InputManager.Instance.OrNull()?.UiInputProcessor.AddComponent(this);

    /// <summary>Hidden under the finger, it lets go.</summary>
    protected override void OnDeactivated() => Release();

    void Release()
    {
        wentUp |= IsDown;
        IsDown = false;
    }
}
