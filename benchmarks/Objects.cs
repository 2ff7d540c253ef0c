/*
 * Measures three basic costs of scene objects: ticking 10,000 components, copying a small tree,
 * and reading 1000 asset files. The three parts run in turn in one process, and the first two
 * destroy what they made and step a frame, so that their objects do not weigh on the next.
 * TickCounter and Data are the components they use, and Data also appears in the written XML.
 */
using System.Diagnostics;

namespace Benchmarks;

static class Objects
{
    public static void Run()
    {
        Tick();
        Copy();
        ReadAssets();
    }

    static void Tick()
    {
        var parent = SceneObject.Create("Many");
        for (int i = 0; i < 10_000; i++) SceneObject.Create("One", parent.Transform).Add<TickCounter>();
        Measure.Milliseconds("A frame of 10,000 components", 0.5, () => FrameLoop.Step(0.001));
        parent.Destroy();
        FrameLoop.Step(0.001);
    }

    /// <summary>
    /// The root is the first of the 30 objects and the other 29 hang directly under it; two
    /// components on each make 60.
    /// </summary>
    static void Copy()
    {
        var template = new SceneObject("Root");
        for (int i = 0; i < 30; i++)
        {
            var child = i == 0 ? template : new SceneObject("Part");
            child.Add<TickCounter>();
            child.Add<Data>();
            if (i > 0) child.Transform.SetParent(template.Transform);
        }
        // Keeps every copy, about 900 with the warm-up, so that destroying them stays out of the
        // measured time.
        var made = new List<SceneObject>();
        Measure.Milliseconds("Copying 30 objects with 60 components", 0.1, () => made.Add(SceneObject.Instantiate(template)));
        foreach (var one in made) one.Destroy();
        FrameLoop.Step(0.001);
    }

    static void ReadAssets()
    {
        var folder = Directory.CreateTempSubdirectory();
        var files = Directory.CreateDirectory(Path.Combine(folder.FullName, "Assets/Many"));
        // Even files hold a full object with eight children. Each odd file names the even one
        // before it as its element and sets only a few attributes: A1 builds on A0, A3 on A2. That
        // makes reading include resolving one file through another.
        for (int i = 0; i < 1000; i++)
            File.WriteAllText(Path.Combine(files.FullName, $"A{i}.xml"), i % 2 == 0
                ? $"""<Object name="A{i}"> <Data A="{i}" B="1 2 3" Text="some text" /> {string.Concat(Enumerable.Repeat("<Object name=\"Part\"><TickCounter /></Object>\n", 8))} </Object>"""
                : $"""<Many.A{i - 1} name="A{i}" A="7" />""");
        // The clock covers mounting as well as loading, but not the writing of the files.
        long start = Stopwatch.GetTimestamp();
        Assets.Mount(folder.FullName);
        int count = Assets.All<Data>("Many").Count;
        Measure.Print($"Reading {count} asset files", Stopwatch.GetElapsedTime(start).TotalSeconds, "s", "under 0.5");
        folder.Delete(recursive: true);
    }
}

sealed class TickCounter : Component
{
    /// <summary>
    /// The least work a tick can do, so the figure shows the cost of calling it.
    /// </summary>
    int count;
    protected override void Tick() => count++;
}

sealed class Data : Component
{
    public int A;
    public System.Numerics.Vector3 B;
    public string Text = "";
    public TickCounter? Other;
}
