using Halcyra.Menus;

namespace Tests.Menus;

public class ViewTests : MenuTest
{
    [Fact]
    public void A_menu_that_is_closed_uncovers_the_one_below_and_each_hears_of_it_in_order()
    {
        var first = MenuManager.ActivateMenu<TestMenu>()!;
        Assert.Equal("A stacked, A gained", Steps);
        Pass(0.04);
        var second = MenuManager.ActivateMenu<OtherMenu>()!;
        Assert.Equal("A shown, B stacked, A lost, B gained", Steps);
        Pass(0.04);
        Assert.Equal((false, true, "A hidden, B shown"), (first.Object.IsActive, second.HasFocus, Steps));

        second.View!.OnMenuUnstacked += menu => second.Note("told");
        second.Close();
        Assert.Equal("B unstacked, B told, B lost, A gained, B closed", Steps);
        Pass(0.04);
        Assert.Equal("A shown, B hidden, B removed", Steps);
        Assert.True(first.HasFocus);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Closing_the_lowest_menu_closes_those_above_and_the_window()
    {
        var first = MenuManager.ActivateMenu<TestMenu>()!;
        var menus = new[] { first, MenuManager.ActivateMenu<OtherMenu>()!, MenuManager.ActivateMenu<TestMenu>()! };
        Pass(0.1);
        first.Close();
        Pass(0.1);
        Assert.False(MenuManager.Instance.HasActiveWindows);
        Assert.All(menus, menu => Assert.False(menu.Exists()));
        Assert.Empty(Complaints);
    }
}
