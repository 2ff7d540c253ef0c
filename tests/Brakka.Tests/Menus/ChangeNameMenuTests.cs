/*
 * Boots the game, types a name into the menu that the main menu scene brings up, confirms it, and
 * checks whether the profile takes it or a message box refuses it.
 */
using Brakka.Menus;
using Halcyra.Menus;
using Halcyra.Storage;
using Halcyra.World;

namespace Tests.Menus;

public class ChangeNameMenuTests : RuntimeTest
{
    /// <summary>
    /// A null as second value stands for a refusal. Only the outer spaces go: "  Old  Rusty " keeps
    /// the two in its middle.
    /// </summary>
    [Theory]
    [InlineData("Rusty", "Rusty")]
    [InlineData("  Old  Rusty ", "Old  Rusty")]
    [InlineData("      ", null)]
    [InlineData("Al", null)]
    [InlineData("Player", null)]
    public void A_name_needs_three_letters_of_its_own_and_no_space_around_it(string written, string? taken)
    {
        HalcyraCore.KickStart();
        SceneManager.Instance.LoadMainMenuScene();
        Pass(1);
        var menu = Assert.IsType<ChangeNameMenu>(MenuManager.TopMenu);
        menu.NameInputField.Text = written;
        menu.ConfirmButton.Press();
        Pass(0.5);
        Assert.Equal(taken ?? PlayerProfile.DefaultPlayerName, PlayerProfile.Main!.PlayerName);
        Assert.Equal(taken is null, MenuManager.TopMenu is MessageBox);
    }
}
