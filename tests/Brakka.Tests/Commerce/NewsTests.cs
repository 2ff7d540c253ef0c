/*
 * Checks how the game takes up news from outside its build: a newer version and one more arena.
 * Announce writes a settings file into the services folder, which has to be there before
 * HalcyraCore.KickStart. The bundle test builds a server out of a folder, with a manifest and a
 * zip archive, and steps frames until the levels are reported as loaded.
 */
using System.IO.Compression;
using System.Text;
using Brakka.Commerce;
using Brakka.Menus;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.Storage;
using Halcyra.World;

namespace Tests.Commerce;

/// <summary>What the game hears of without a new build: a newer version, more arenas.</summary>
public class NewsTests : CoreTest
{
    static void Announce(string version)
    {
        Directory.CreateDirectory(App.ServicesFolder);
        File.WriteAllText(Path.Combine(App.ServicesFolder, "Remote.xml"), $"""
            <RemoteSettingsDefaults> <Settings>
              <SettingEntry Key="update_version" Type="String" Value="{version}" />
              <SettingEntry Key="update_url" Type="String" Value="https://example.org/brakka" />
            </Settings> </RemoteSettingsDefaults>
            """);
    }

    /// <summary>
    /// The cases fit a running version of 1.2.0. 1.10 is newer because 10 is more than 2 as a
    /// number, and 1.1.99 is older because the second part decides before the 99 counts. The last
    /// is no version and costs one complaint.
    /// </summary>
    [Theory]
    [InlineData("1.2.1", true)]
    [InlineData("1.10", true)]
    [InlineData("1.1.99", false)]
    [InlineData("1.2.0", false)]
    [InlineData("soon", false)]
    public void Versions_are_compared_part_by_part(string announced, bool isNewer)
    {
        Announce(announced);
        HalcyraCore.KickStart();
        Pass(0.2);
        File.Delete(Path.Combine(App.ServicesFolder, "Remote.xml"));
        Assert.Equal(isNewer, BrakkaManager.IsUpdateAvailable);
        Assert.Equal(announced == "soon" ? 1 : 0, Complaints.Count);
    }

    [Fact]
    public void A_newer_version_is_told_once()
    {
        Announce("9.0");
        HalcyraCore.KickStart();
        PlayerProfile.Main?.Save();
        Pass(0.2);
        File.Delete(Path.Combine(App.ServicesFolder, "Remote.xml"));
        PlayerProfile.Main!.PlayerName = "Ada";
        for (int visit = 0; visit < 2; visit++)
        {
            SceneManager.Instance.LoadMainMenuScene();
            Pass(2);
            // The version is still newer at the second visit, but the player has been told.
            Assert.Equal(visit == 0, MenuManager.TopMenu is UpdateNotificationMenu);
        }
    }

    [Fact]
    public void A_bundle_brings_one_more_arena()
    {
        string server = NewFolder().FullName, platform = Directory.CreateDirectory(Path.Combine(server, Device.Platform)).FullName;
        File.WriteAllText(Path.Combine(platform, "manifest.xml"), """<list> <meta /> <bundles> <bundle id="LEVELS" name="Levels"> <uri>levels</uri> </bundle> </bundles> </list>""");
        // A zip archive gets its table of contents when it is disposed, so this block has to end
        // before the game reads the file.
        using (var archive = new ZipArchive(File.Create(Path.Combine(platform, "levels")), ZipArchiveMode.Create))
        {
            Add("Assets/Scenes/Moon.xml", """<SceneInfo NumId="77" FileName="Moon" DisplayName="The moon" SupportedGameModeIds="1" />""");
            Add("Assets/Levels/Moon.xml", "<Object />");

            void Add(string path, string content)
            {
                // An archive being created allows one open entry at a time, so each is closed
                // before the next begins.
                using var entry = archive.CreateEntry(path).Open();
                entry.Write(Encoding.UTF8.GetBytes(content));
            }
        }
        Mount(("Assets/BuildInfo.txt", "<Build><Version>1.2.0</Version><UseAssetBundles>1</UseAssetBundles></Build>"));
        Console.Submit("ab_test_enabled 1");
        // The doubled braces leave {1} in the address for the game to fill in; the manifest lies
        // in a folder named after Device.Platform.
        Console.Submit($"ab_test_manifesturi {new Uri(server).AbsoluteUri}/{{1}}/manifest.xml");
        bool isTold = false;
        BrakkaAssetBundleManager.OnLevelsLoaded += () => isTold = true;
        HalcyraCore.KickStart();
        // The sleep gives real time to work outside the frame loop. After 3000 rounds without news
        // the loop gives up, and the missing arena fails the test.
        for (int i = 0; i < 3000 && !isTold; i++)
        {
            FrameLoop.Step(0.02);
            Thread.Sleep(1);
        }
        Assert.Contains(GameTypeManager.GetLevels(GameTypeManager.Instance.GetGameMode(1)!), level => level.DisplayName == "The moon");
    }
}
