using System.Diagnostics;
using Runtime.Devices;
using Runtime.Drawing;
using Runtime.Ui;

namespace Benchmarks;

/// <summary>Menus as the player sees them: at rest, with badges that pulse, and a screen full of texts that all change.</summary>
static class Ui
{
    const string FullMenu = "UI/Menus/Summary/MatchSummaryMenu";

    static readonly string[] figures = [.. Enumerable.Range(0, 100).Select(i => $"{i}")];

    public static void Run()
    {
        GameWindow.OpenBlank();
        var canvas = SceneObject.Instantiate(Assets.Find<SceneObject>("UI/Canvas")!).Transform;
        SceneObject.Create("Camera").Add<Camera>().Layers = LayerMask.None;

        var events = SceneObject.Create("Events");
        events.Add<EventSystem>();
        events.Add<PointerModule>();

        ShowMenu(FullMenu, "unchanged menu", 0.1, canvas);
        ShowMenu("UI/Menus/Start/MainMenu", "main menu with pulsing badges", 0.2, canvas);
        float x = 0;
        ShowMenu(FullMenu, "menu under a moving mouse", 0.2, canvas, () => Input.Mouse.MoveTo(new(x = (x + 37) % 1920, 100 + x / 2)));
        OpenMenu(FullMenu, canvas);
        ChangeOne(canvas);
        PopUp(canvas);
        ChangeTexts(canvas);
        GameWindow.Close();
    }

    static void ShowMenu(string path, string name, double goal, Transform canvas, Action? act = null)
    {
        var menu = SceneObject.Instantiate(Assets.Find<SceneObject>(path)!, canvas);
        Measure.Milliseconds(name, goal, () =>
        {
            act?.Invoke();
            FrameLoop.Step(0.02);
        });
        menu.Destroy();
    }

    static void OpenMenu(string path, Transform canvas)
    {
        var template = Assets.Find<SceneObject>(path)!;
        Measure.Milliseconds("menu opened and closed", 2, () =>
        {
            var menu = SceneObject.Instantiate(template, canvas);
            FrameLoop.Step(0.02);
            menu.Destroy();
            FrameLoop.Step(0.02);
        }, runs: 100, warmUp: 50);
    }

    /// <summary>A clock beside a full menu: only its own canvas is painted anew.</summary>
    static void ChangeOne(Transform canvas)
    {
        var menu = SceneObject.Instantiate(Assets.Find<SceneObject>(FullMenu)!, canvas);
        var clock = SceneObject.Instantiate(Assets.Find<Label>("UI/Number")!, canvas);
        clock.Object.Add<Canvas>();
        int frame = 0;
        Measure.Milliseconds("menu beside a running clock", 0.1, () =>
        {
            clock.Text = figures[++frame % 100];
            FrameLoop.Step(0.02);
        });
        menu.Destroy();
        clock.Object.Destroy();
    }

    /// <summary>In the middle of a match, with letters that nobody has seen in this size.</summary>
    static void PopUp(Transform canvas)
    {
        var word = SceneObject.Instantiate(Assets.Find<Label>("UI/Number")!, canvas);
        (word.Text, word.Outline) = ("Wrecked!", 12);
        double time = 0;
        foreach (float size in (float[])[127, 128]) // The first one compiles the code.
        {
            word.Size = size;
            long start = Stopwatch.GetTimestamp();
            FrameLoop.Step(0.02);
            time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Measure.Print("a large word with a thick outline pops up", time, "ms", "under 8");
        word.Object.Destroy();
    }

    static void ChangeTexts(Transform canvas)
    {
        for (int i = 0; i < 7; i++) SceneObject.Instantiate(Assets.Find<SceneObject>(FullMenu)!, canvas);
        FrameLoop.Step(0.02);
        List<Graphic> elements = [];
        canvas.Object.GetAll(elements);
        var texts = elements.OfType<Label>().ToList();
        var spark = SceneObject.Create("Spark"); // In a match something comes or goes in nearly every frame.
        int frame = 0;
        Measure.Milliseconds($"{elements.Count} elements, {texts.Count} of them texts that change", 1, () =>
        {
            spark.IsActive = ++frame % 2 == 0;
            for (int i = 0; i < texts.Count; i++) texts[i].Text = figures[(frame + i) % 100];
            FrameLoop.Step(0.02);
        });
    }
}
