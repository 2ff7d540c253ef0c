using Runtime.Ui;

namespace Brakka.Garage;

/// <summary>On a part of a menu: whoever drags there turns the view of the stage.</summary>
public sealed class CameraControllerEventForwarder : Component, IBeginDrag, IDrag, IEndDrag
{
    CarStageCameraController? dragged;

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

    protected override void OnRemoved()
    {
        if (!HalcyraCore.IsShuttingDown) OnEndDrag(null);
    }
}
