/*
 * Checks that the examples of the designers' page work as printed. Mount writes them into a new
 * folder and makes them available as assets, so it must run before anything is looked up or
 * started. The tests then own the car, play the mode and use the menu.
 */
using Brakka;
using Brakka.Garage;
using Brakka.World;
using Halcyra.Sessions;
using Halcyra.Menus;

namespace Tests;

public class DesignerPageTests : MatchTest
{
    [Fact]
    public void Every_example_loads_from_the_place_it_names()
    {
        var paths = DesignerPage.Mount(NewFolder().FullName);
        // Splitting gives one piece more than there are marks, so this is the number of XML
        // examples.
        Assert.Equal(DesignerPage.Text.Split("```xml").Length - 1, paths.Count);
        foreach (string path in paths) Assert.True(Assets.Find<Entity>(path).Exists());
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_car_of_the_page_can_be_owned()
    {
        DesignerPage.Mount(NewFolder().FullName);
        HalcyraCore.KickStart();
        Pass(0.02);
        var slot = GarageModule.Instance!.AddCarSlot(Assets.Find<BrakkaCar>("Cars/Rustler")!);
        Assert.NotEmpty(slot.Modifications);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_mode_of_the_page_has_the_code_of_the_page_and_ends_with_the_first_wreck()
    {
        // The page must hold the compiled source word for word, or it would show code that nobody
        // has tested.
        Assert.Contains(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "QuickGameMode.cs")), DesignerPage.Text);
        DesignerPage.Mount(NewFolder().FullName);
        var database = Assets.Find<GameModeDatabase>("GameModes/Database")!;
        // Mounting alone doesn't list the mode in the database, where the start looks for it.
        database.GameModes = [.. database.GameModes, Assets.Find<GameMode>("GameModes/Quick")!];
        Start("Quick", bots: 1);
        PassUntilGo();
        Wreck(Bots[0].Car!, by: Me.Car);
        Assert.True(Round.HasRoundEnded);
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
        // Panels count from 0, so the tenth song is at 9.
        Assert.Equal("Radio Rust, song 10", menu.Songs.Panels[9].Song.Text);
        menu.PlayButton.Press();
        Pass(1);
        Assert.False(MenuManager.Instance.HasActiveWindows);
        Assert.Empty(Complaints);
    }
}
