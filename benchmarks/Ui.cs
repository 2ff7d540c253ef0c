using Runtime.Drawing;
using Runtime.Ui;

namespace Benchmarks;

/// <summary>Menus as the player sees them: one at rest, and a screen full of elements of which many change in every frame.</summary>
static class Ui
{
    static readonly string[] figures = [.. Enumerable.Range(0, 100).Select(i => $"{i}")];

    public static void Run()
    {
        GameWindow.OpenBlank();
        var screen = SceneObject.Instantiate(Assets.Find<SceneObject>("UI/Canvas")!);
        SceneObject.Create("Camera").Add<Camera>().Layers = LayerMask.None;
        screen.IsActive = false;
        Measure.Milliseconds("frame without a menu", 0.1, () => FrameLoop.Step(0.02));
        screen.IsActive = true;

        var menu = SceneObject.Instantiate(Assets.Find<SceneObject>("UI/MainMenu")!, screen.Transform);
        Measure.Milliseconds("unchanged main menu", 0.1, () => FrameLoop.Step(0.02));
        menu.Destroy();

        for (int i = 0; i < 7; i++) SceneObject.Instantiate(Assets.Find<SceneObject>("UI/Hud")!, screen.Transform);
        FrameLoop.Step(0.02);
        List<Graphic> elements = [];
        screen.GetAll(elements);
        var texts = elements.OfType<Label>().ToList();
        int frame = 0;
        Measure.Milliseconds($"{elements.Count} elements, {texts.Count} of them texts that change", 1, () =>
        {
            frame++;
            for (int i = 0; i < texts.Count; i++) texts[i].Text = figures[(frame + i) % 100];
            FrameLoop.Step(0.02);
        });
        GameWindow.Close();
        screen.Destroy();
        FrameLoop.Step(0.02);
    }
}
