/*
 * Lines up eight cars, each with its own wheels, colour and heading, in the main menu's level, and
 * looks at them with a camera of the scene's own.
 */
namespace Gallery.Scenes;

/// <summary>All eight cars in front of the workshop.</summary>
sealed class Fleet : GalleryScene
{
    public override void Build()
    {
        // The level brings a camera, which is switched off in the copy so that it doesn't compete
        // with the one placed last.
        SceneObject.Instantiate(Assets.Find<SceneObject>("Levels/MainMenu")!).GetInChildren<Camera>()!.IsEnabled = false;
        Car("Skitter", "Sand", new(-3.6f, 0, -2.4f), new(0, 150, 0), "D9481F", 0);
        Car("Crumb", "Dish", new(0.1f, 0, -2.2f), new(0, 200, 0), "5FB8A5", 14);
        Car("Strut", "Street", new(3.9f, 0, -1), new(0, 212, 0), "E2871A", 10);
        Car("Auntie", "Steel", new(-5.6f, 0, 3.4f), new(0, 160, 0), "C0392B", 0);
        Car("Breadbin", "Van", new(-1.6f, 0, 4.8f), new(0, 174, 0), "5B8FB0", 0);
        Car("Hobnail", "Boot", new(2.5f, 0, 5.6f), new(0, 186, 0), "6F8F3A", 0);
        Car("GravyBoat", "Street", new(7, 0, 4.4f), new(0, 212, 0), "7A2F2A", 0);
        Car("Plank", "Truck", new(-10.2f, 0, 5.4f), new(0, 145, 0), "35617C", 0);
        Camera(new(0, 2.5f, -11.5f), new(0, 1.9f, 0), 46);
    }
}
