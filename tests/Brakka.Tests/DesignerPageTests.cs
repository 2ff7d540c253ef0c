using Brakka;
using Halcyra.Menus;

namespace Tests;

public class DesignerPageTests : RuntimeTest
{
    [Fact]
    public void Every_example_loads_from_the_place_it_names()
    {
        var paths = DesignerPage.Mount(NewFolder().FullName);
        Assert.Equal(DesignerPage.Text.Split("```xml").Length - 1, paths.Count);
        foreach (string path in paths) Assert.True(Assets.Find<Entity>(path).Exists());
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_menu_of_the_page_has_the_code_of_the_page_and_works()
    {
        Assert.Contains(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "RadioMenu.cs")), DesignerPage.Text);
        DesignerPage.Mount(NewFolder().FullName);
        HalcyraCore.KickStart();
        var menu = MenuManager.ActivateMenu<RadioMenu>()!;
        Pass(0.1);
        menu.Station.SelectNext();
        Assert.Equal("Radio Rust, song 10", menu.Songs.Panels[9].Song.Text);
        menu.PlayButton.Press();
        Pass(1);
        Assert.False(MenuManager.Instance.HasActiveWindows);
        Assert.Empty(Complaints);
    }
}
