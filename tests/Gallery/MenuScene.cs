using Runtime.Devices;
using Runtime.Ui;

namespace Gallery;

/// <summary>A scene with a menu over it. The menus lie in the folder Menus.</summary>
abstract class MenuScene : GalleryScene
{
    static readonly string menus = Path.Combine(AppContext.BaseDirectory, "Menus");

    protected static void Write(SceneObject menu, string label, string text) => menu.Find(label)!.Get<Label>()!.Text = text;

    protected static SceneObject Show(string menu)
    {
        if (!Assets.Paths.Contains(menu)) Assets.Mount(menus);
        var events = SceneObject.Create("Events");
        events.Add<EventSystem>();
        events.Add<PointerModule>();
        var canvas = SceneObject.Instantiate(Assets.Find<SceneObject>("UI/Canvas")!);
        if (Screen.Height > Screen.Width) (canvas.Get<CanvasScaler>()!.ReferenceSize, canvas.Get<CanvasScaler>()!.Match) = (new(1080, 1920), 0);
        return SceneObject.Instantiate(Assets.Find<SceneObject>(menu)!, canvas.Transform);
    }
}
