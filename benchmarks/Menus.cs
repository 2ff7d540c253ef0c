/*
 * Times three things about menus: reading 70 page files, opening a page, and refilling a pooled
 * list. Run writes the XML into a temporary folder, mounts it and loads every page, then works
 * with the first one as the template for the other two measurements. The small classes on top are
 * the row, list and menu which that XML names.
 */
using System.Diagnostics;
using Halcyra.Menus;
using Runtime.Ui;

namespace Benchmarks;

/// <summary>
/// The row's XML holds an element named like the Number field, as the page does for Numbers in
/// NumberMenu; keep the names in step.
/// </summary>
public sealed class NumberRow : ObjectDisplayPanel<int, NumberRow, NumberList>
{
    public Label Number = null!;
    protected override void UpdateUi() => Number.Text = $"{Item}";
}

public sealed class NumberList : ObjectDisplay<int, NumberRow, NumberList>;

public sealed class NumberMenu : Menu
{
    public NumberList Numbers = null!;
}

/// <summary>Menus of the game: read at the start, opened, and filled with rows.</summary>
static class Menus
{
    /// <summary>
    /// All 70 files get this same text. It names the row's template by its path under Assets,
    /// without the extension.
    /// </summary>
    const string Page = """
        <UI.Page>
          <NumberMenu />
          <Child name="Content">
            <UI.Box> <UI.Option What.Text="A"> <UI.Revolver /> </UI.Option> <UI.Option What.Text="B"> <UI.Slider /> </UI.Option> <UI.Toggle /> </UI.Box>
            <UI.Panel>
              <UI.List name="Numbers"> <NumberList PanelTemplate="UI/NumberRow" PoolingSettings.EnablePooling="true" /> </UI.List>
            </UI.Panel>
          </Child>
          <Child name="Actions"> <UI.Button Words.Text="One" /> <UI.PrimaryButton Words.Text="Two" /> </Child>
        </UI.Page>
        """;

    public static void Run()
    {
        HalcyraCore.KickStart();
        var folder = Directory.CreateTempSubdirectory("brakka-menus");
        // The row must be on disk before the folder is mounted and the pages that refer to it are
        // read.
        Write("Assets/UI/NumberRow.xml", "<UI.RowButton> <NumberRow /> <UI.Name name=\"Number\" /> </UI.RowButton>");
        for (int i = 0; i < 70; i++) Write($"Assets/UI/Menus/Many/Menu{i}.xml", Page);
        Assets.Mount(folder.FullName);
        var watch = Stopwatch.StartNew();
        var menus = ResourcesManager.LoadAll<Menu>("UI/Menus/Many");
        Measure.Print("70 menus read", watch.Elapsed.TotalMilliseconds, "ms", "under 200");
        // Everything later works from what is already loaded, so the files can go.
        folder.Delete(recursive: true);

        var template = (NumberMenu)menus[0];
        // Each run must close what it opened, or open pages would pile up over the 200 runs,
        // warm-up included. The frame in between belongs to the cost.
        Measure.Milliseconds("page opened", 2, () =>
        {
            var menu = MenuManager.ActivateMenu(template)!;
            FrameLoop.Step(0.02);
            menu.Object.Destroy();
            MenuManager.DeactivateMenus();
        }, runs: 100, warmUp: 50);
        MenuManager.DeactivateMenus();
        FrameLoop.Step(0.02);

        var numbers = MenuManager.ActivateMenu(template)!.Numbers;
        int start = 0;
        Measure.Milliseconds("100 pooled rows filled anew", 3, () =>
        {
            // The window moves by one each run, 0 to 99, then 1 to 100, so the number at every
            // position changes and no run repeats the list before it.
            numbers.SetItems(Enumerable.Range(start++, 100));
            FrameLoop.Step(0.02);
        });

        void Write(string path, string content)
        {
            string file = Path.Combine(folder.FullName, path);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, content);
        }
    }
}
