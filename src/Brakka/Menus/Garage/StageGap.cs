using Brakka.Garage;
using Halcyra.Menus;
using Runtime.Devices;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The part of a menu that is free for the car on the stage.</summary>
public sealed class StageGap : Component
{
    Menu menu = null!;

    static CarStageCameraManager? Cameras => CarStage.Instance.OrNull()?.CameraManager;

    protected override void OnCreate() => menu = Object.GetInParents<Menu>()!;

    /// <summary>Panels may slide, and players change the size of their window.</summary>
    protected override void Tick()
    {
        if (!menu.HasFocus || Cameras.OrNull() is not { } cameras) return;
        var rect = Get<Rect>()!;
        var (low, high) = (rect.ToScreen(rect.Area.Min), rect.ToScreen(rect.Area.Max));
        cameras.Gap = new(low.X / Screen.Width, low.Y / Screen.Height, (high.X - low.X) / Screen.Width, (high.Y - low.Y) / Screen.Height);
    }

    protected override void OnDeactivated()
    {
        if (Cameras.OrNull() is { } cameras) cameras.Gap = Rectangle.Whole;
    }
}
