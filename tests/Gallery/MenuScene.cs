using Runtime.Ui;

namespace Gallery;

/// <summary>A scene with a menu over it. The menus lie in the folder Menus.</summary>
abstract class MenuScene : GalleryScene
{
    static readonly string menus = Path.Combine(AppContext.BaseDirectory, "Menus");

    protected static SceneObject Show(string menu)
    {
        if (!Assets.Paths.Contains(menu)) Assets.Mount(menus);
        var events = SceneObject.Create("Events");
        events.Add<EventSystem>();
        events.Add<PointerModule>();
        var canvas = SceneObject.Instantiate(Assets.Find<SceneObject>("UI/Canvas")!);
        return SceneObject.Instantiate(Assets.Find<SceneObject>(menu)!, canvas.Transform);
    }
}
