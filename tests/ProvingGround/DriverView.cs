using Halcyra.World;
using Runtime.Drawing;

namespace ProvingGround;

/// <summary>Shows a car as its player sees it in a match, whoever steers it here.</summary>
static class DriverView
{
    public static void Show(Car car, Camera camera)
    {
        car.InputSetup = null; // The player only looks.
        var player = Scenes.Active.Find<PlayerController>().OrNull() ?? SceneObject.Instantiate(Assets.Find<PlayerController>("Netplay/PlayerController")!);
        player.PlayerCameraManager!.Camera = camera;
        player.PlayerCameraManager.TakeControl();
        player.Possess(car);
    }
}
