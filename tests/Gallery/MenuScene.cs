using Halcyra.Menus;
using Runtime.Devices;
using Runtime.Ui;

namespace Gallery;

/// <summary>A scene with a menu over it. Menus that only the gallery has lie in the folder Menus.</summary>
abstract class MenuScene : GalleryScene
{
    /// <summary>Those of the designers' page are there, too.</summary>
    static MenuScene()
    {
        Assets.Mount(Path.Combine(AppContext.BaseDirectory, "Menus"));
        Tests.DesignerPage.Mount(Path.Combine(AppContext.BaseDirectory, "Examples"));
    }

    protected static bool IsUpright => Screen.Height > Screen.Width;

    /// <summary>A real menu is opened; of others, an upright screen takes the upright variant if there is one.</summary>
    protected static SceneObject Show(string path)
    {
        if (Assets.Find<Menu>(path).OrNull() is { } template)
        {
            var menu = MenuManager.ActivateMenu(template)!;
            menu.ShowSample();
            return menu.Object;
        }
        var upright = IsUpright ? Assets.Find<SceneObject>(path.Replace("UI/", "UI/Upright")) : null;
        var shown = upright.OrNull() ?? Assets.Find<SceneObject>(path).OrNull() ?? throw new ArgumentException("There is no menu " + path);
        return SceneObject.Instantiate(shown, UiManager.Instance.UiRoot.MenuRoot.Transform);
    }

    protected static void Write(SceneObject menu, params (string Label, object Text)[] texts)
    {
        foreach (var (label, text) in texts) menu.Find(label)!.Get<Label>()!.Text = $"{text}";
    }

    protected static SceneObject AddLine(SceneObject menu, string list, string template, params (string Label, object Text)[] texts)
    {
        var line = SceneObject.Instantiate(Assets.Find<SceneObject>("UI/" + template)!, menu.Find(list)!.Transform);
        Write(line, texts);
        return line;
    }
}
