/*
 * Checks the debug windows: the list of watched values and the live network numbers. Both tests
 * start the framework, toggle a window by console command and read the texts of its rows. The
 * watch test counts how often the value is read and compares row colours, to show that work is
 * done only while the window is open and a row lights up only when its text changes.
 */
using Halcyra.Menus;

namespace Tests.Menus;

public class WatchTests : CoreTest
{
    /// <summary>
    /// The watch reads speed through a delegate that raises looks, so looks tells how often the
    /// value was asked for.
    /// </summary>
    int speed = 5, looks;

    [Fact]
    public void Watches_are_followed_only_while_somebody_looks()
    {
        HalcyraCore.KickStart();
        Assert.Equal("", string.Join("\n", Complaints));
        var group = WatchModule.Instance.RootGroup.AddChild("Car");
        // Integer division cuts to tens: 42 / 10 * 10 gives 40, and 5 gives 0.
        var watch = new ValueWatch<int>("Speed", () => { looks++; return speed; }, value => $"{value / 10 * 10} km/h");
        Assert.True(group.AddWatch(watch));
        // The watch already belongs to the group Car, so a second group must refuse it.
        Assert.False(WatchModule.Instance.RootGroup.AddWatch(watch));
        speed = 42;
        Pass(0.1);
        // The single look was taken while speed was 5, which is why the text is 0 km/h and not 40.
        Assert.Equal((1, "0 km/h"), (looks, watch.ValueString));

        Console.Submit("debug_watch_toggle");
        Pass(0.1);
        var window = MenuManager.Instance.GetWindow("WATCHES")!;
        var row = window.Object.GetInChildren<WatchRow>()!;
        Assert.Equal("40 km/h", row.ValueText.Text);
        Pass(0.6);
        var calm = row.BackgroundImage.Color;
        // 44 still reads 40 km/h, so the row must keep its colour. 50 changes the text and has to
        // light it up.
        speed = 44;
        Pass(0.1);
        Assert.Equal(calm, row.BackgroundImage.Color);
        speed = 50;
        Pass(0.1);
        Assert.NotEqual(calm, row.BackgroundImage.Color);
        Assert.Equal("50 km/h", row.ValueText.Text);

        group.AddChild("Engine").AddWatch(new ValueWatch<int>("Gear") { Value = 3 });
        Console.Submit("pool_debug 1");
        Pass(0.1);
        List<WatchGroupRow> groups = [];
        window.Object.GetAll(groups);
        Assert.Equal("Root Car Engine Pooling", string.Join(' ', groups.Select(shown => shown.NameText.Text)));
        watch.Remove();
        Console.Submit("pool_debug 0");
        Pass(0.1);
        // With Speed removed and the pooling group switched off, Gear is the first row left.
        Assert.Equal("Gear:", window.Object.GetInChildren<WatchRow>()!.NameText.Text);
        Console.Submit("debug_watch_toggle");
        Pass(0.1);
        Assert.False(window.Exists() || MenuManager.Instance.HasActiveWindows);
        Assert.Equal("", string.Join("\n", Complaints));
    }

    [Fact]
    public void Live_numbers_lie_over_the_game_and_let_the_player_drive()
    {
        HalcyraCore.KickStart();
        Assert.Equal("", string.Join("\n", Complaints));
        Pass(0.1);
        Console.Submit("debug_hud_toggle");
        Pass(1);
        var numbers = MenuManager.Instance.GetWindow("DEBUG_HUD")!.Object.GetInChildren<NetworkProfilerDisplay>()!;
        Assert.Equal("0 ms, S0 / C0, 0, 0.00 k/s", string.Join(", ", numbers.PingText.Text, numbers.TickrateText.Text, numbers.PacketsInText.Text, numbers.PacketBytesOutText.Text));
        // Unlike a menu, this window must leave the player's input on while it is open.
        Assert.True(Halcyra.Controls.InputManager.ProcessPlayerInput);
        Console.Submit("debug_hud_toggle");
        Pass(0.1);
        Assert.False(MenuManager.Instance.HasActiveWindows);
        Assert.Equal("", string.Join("\n", Complaints));
    }
}
