using Halcyra.Menus;
using Runtime.Devices;
using Runtime.Ui;

namespace Tests.Menus;

public class FocusTests : MenuTest
{
    static string Focus => EventSystem.Current!.Selected.OrNull()?.Name ?? "";

    static void Strike(Key key)
    {
        Input.Keyboard.Press(key);
        Pass(0.02);
        Input.Keyboard.Release(key);
        Pass(0.02);
    }

    [Fact]
    public void Return_answers_a_question_and_nothing_else()
    {
        var menu = MenuManager.ActivateMenu<TestMenu>()!;
        var box = MessageBox.Show("Ready?", "Press a key.", MessageBox.MessageBoxOptions.YesNo)!;
        List<string> answers = [];
        box.OnYesClicked += () => answers.Add("yes");
        box.OnNoClicked += () => answers.Add("no");
        Pass(0.02);
        Strike(Key.Return);
        Assert.Equal(["no"], answers);
        Pass(0.5);
        Assert.True(menu.HasFocus && !box.Exists());
        Assert.Empty(Complaints);
    }
}
