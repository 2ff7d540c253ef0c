/*
 * Makes saving fail by putting a file where the profile folder belongs, and checks when the player
 * hears of it. The message must wait until the main menu is on top, come once for a row of
 * failures, and come again only after a save has succeeded in between.
 */
using Brakka.Menus;
using Halcyra.Menus;
using Halcyra.Storage;
using Halcyra.World;

namespace Tests.Menus;

public class SaveTroubleTests : RuntimeTest
{
    static readonly string folder = PlayerProfileManager.GetProfileDirectoryPath(0);

    [Fact]
    public void A_player_whose_saves_fail_is_told_once_until_one_succeeds()
    {
        HalcyraCore.KickStart();
        SceneManager.Instance.LoadMainMenuScene();
        Pass(1);
        while (MenuManager.TopMenu is not MainMenu) CloseTop();

        Block();
        MenuManager.ActivateMenu<PlayMenu>();
        Save();
        Assert.IsType<PlayMenu>(MenuManager.TopMenu);
        CloseTop();
        Assert.Contains(App.DataFolder, Assert.IsType<MessageBox>(MenuManager.TopMenu).Text);
        CloseTop();
        Save();
        Assert.IsType<MainMenu>(MenuManager.TopMenu);

        File.Delete(folder);
        // This save also has to make the folder anew, or the next Block would find nothing to
        // delete and throw.
        Save();
        Assert.IsType<MainMenu>(MenuManager.TopMenu);
        Block();
        Save();
        Assert.IsType<MessageBox>(MenuManager.TopMenu);
        File.Delete(folder);
    }

    static void CloseTop()
    {
        MenuManager.TopMenu!.Close();
        Pass(1);
    }

    /// <summary>A file lies where the folder should be.</summary>
    static void Block()
    {
        // A write still under way could bring the folder back or fail halfway, so it is finished
        // first.
        Files.FinishWriting();
        Directory.Delete(folder, recursive: true);
        File.WriteAllText(folder, "in the way");
    }

    /// <summary>One that failed is tried again after ten seconds.</summary>
    static void Save()
    {
        PlayerProfileManager.IsSavePending = true;
        Pass(11);
        Files.FinishWriting();
        Pass(0.1);
    }
}
