using System.Numerics;
using Runtime.Devices;
using Runtime.Ui;

namespace Brakka.Garage;

/// <summary>On a part of a menu: whoever drags there turns the view of the stage, and so does the right stick of a gamepad.</summary>
public sealed class CameraControllerEventForwarder : Component, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>How far the stick must lean, and how many pixels a second it drags then.</summary>
    const float StickThreshold = 0.25f, StickSpeed = 260;

    readonly PointerEvent stick = new();
    CarStageCameraController? dragged;
    bool isStickDragging;

    static CarStageCameraController? Active => CarStage.Instance.OrNull()?.CameraManager.OrNull()?.Controller.OrNull();

    public void OnBeginDrag(PointerEvent? pointer)
    {
        dragged = Active;
        dragged.OrNull()?.OnBeginDrag(pointer);
    }

    public void OnDrag(PointerEvent? pointer)
    {
        if (dragged != Active) OnEndDrag(pointer); // Another controller has taken the camera meanwhile.
        dragged.OrNull()?.OnDrag(pointer);
    }

    public void OnEndDrag(PointerEvent? pointer)
    {
        dragged.OrNull()?.OnEndDrag(pointer);
        dragged = null;
    }

    protected override void Tick()
    {
        var lean = FocusKeys.Area.OrNull() is { } menu && Transform.IsBelow(menu.Transform) ? FindLean() : default;
        bool leans = lean.Length() > StickThreshold;
        if (leans && !isStickDragging) OnBeginDrag(null);
        if (!leans && isStickDragging) OnEndDrag(null);
        isStickDragging = leans;
        if (!leans) return;
        stick.Delta = lean * (StickSpeed * Clock.UnscaledDelta);
        OnDrag(stick);
    }

    static Vector2 FindLean()
    {
        var lean = Vector2.Zero;
        for (int i = 0; i < Input.Pads.Count; i++) lean += new Vector2(Input.Pads[i].Axis(2), -Input.Pads[i].Axis(3));
        return lean;
    }

    protected override void OnRemoved()
    {
        if (!HalcyraCore.IsShuttingDown) OnEndDrag(null);
    }
}
