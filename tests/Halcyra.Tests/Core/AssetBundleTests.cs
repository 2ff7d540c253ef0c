/*
 * Checks how asset bundles are listed, fetched, kept and replaced, with a folder as the server.
 * Prepare turns bundles on, points the manager at that folder and writes each of its events into
 * steps as a short text. Offer and OfferBundle fill the folder, Load runs one round of loading,
 * and the tests compare the steps. Those without a download test the manifest parser and the
 * version database directly.
 */
using System.IO.Compression;
using System.Text;

namespace Tests.Core;

/// <summary>Bundles from a folder, which stands in for the server.</summary>
public class AssetBundleTests : CoreTest
{
    readonly string server = NewFolder().FullName;
    readonly List<string> steps = [];

    public AssetBundleTests() => Prepare();

    /// <summary>
    /// Has to be called again after BeginAnotherRun, as the new run starts without these handlers
    /// and settings.
    /// </summary>
    void Prepare()
    {
        Mount(("Assets/BuildInfo.txt", "<Build><UseAssetBundles>1</UseAssetBundles></Build>"));
        AssetBundleManager.OnDatabaseLoadFailed += result => steps.Add($"no list {result.GetErrorCodeString()}");
        AssetBundleManager.OnDatabaseLoadSucceeded += (_, result) => steps.Add($"list {result.GetErrorCodeString()}");
        AssetBundleManager.OnAssetBundleLoadSucceeded += (bundle, _) => steps.Add($"got {bundle.Name}");
        AssetBundleManager.OnAssetBundleLoadFailed += (bundle, result) => steps.Add($"no {bundle.Name} {result.GetErrorCodeString()}");
        AssetBundleManager.OnAssetBundlesFinishedLoading += () => steps.Add("all");
        Console.Submit("ab_test_enabled 1");
        // The doubled braces leave {1} in the address, where the manager puts the platform; that
        // is why the files lie in a folder of that name.
        Console.Submit($"ab_test_manifesturi {new Uri(server).AbsoluteUri}/{{1}}/manifest.xml");
        Directory.CreateDirectory(Path.Combine(server, Device.Platform));
    }

    void Offer(string name, string content) => File.WriteAllText(Path.Combine(server, Device.Platform, name), content);

    void OfferBundle(string name, string text)
    {
        // The entry is closed before the archive, as these are disposed in reverse order; the
        // archive then writes its directory and closes the file.
        using var archive = new ZipArchive(File.Create(Path.Combine(server, Device.Platform, name)), ZipArchiveMode.Create);
        using var entry = archive.CreateEntry($"Assets/{name}/Hello.txt").Open();
        entry.Write(Encoding.UTF8.GetBytes(text));
    }

    /// <summary>
    /// Returns as soon as the expected number of steps is there, so what would come later isn't
    /// seen. If fewer come, it gives up after 6000 rounds, at least 30 seconds of real time, and
    /// returns what there is.
    /// </summary>
    string Load(int expected)
    {
        steps.Clear();
        AssetBundleManager.Instance.LoadAssetBundles();
        for (int i = 0; i < 6000 && steps.Count < expected; i++)
        {
            FrameLoop.Step(0.02);
            Thread.Sleep(5);
        }
        return string.Join(", ", steps);
    }

    [Fact]
    public void Bundles_add_resources_and_what_failed_is_tried_again()
    {
        Offer("manifest.xml", """
            <list> <meta /> <bundles>
              <bundle id="1" name="Sea" version="3"> <uri>sea</uri> </bundle>
              <bundle id="2" name="Sky"> <uri>sky</uri> <crc>17</crc> </bundle>
              <bundle id="3" name="Lost" />
            </bundles> </list>
            """);
        OfferBundle("sea", "waves");
        OfferBundle("sky", "clouds");
        HalcyraCore.KickStart();
        // The four are the list and one outcome for each bundle. Sky is refused because its
        // checksum isn't 17, and Lost has no address.
        string first = Load(expected: 4);
        Assert.StartsWith("list ", first);
        Assert.All(["got Sea", "no Sky 32", "no Lost 30"], step => Assert.Contains(step, first));
        // A bundle's files are found by their path in the archive, without "Assets" and the
        // extension.
        Assert.Equal("waves", Assets.Find<TextAsset>("sea/Hello")!.Text);
        // Sea is there already, so a second round only deals with those that failed.
        Assert.DoesNotContain("Sea", Load(expected: 2));
    }

    [Fact]
    public void Bundles_of_the_last_run_need_no_download()
    {
        Offer("manifest.xml", """
            <list> <meta /> <bundles>
              <bundle id="1" name="Sea"> <uri>sea</uri> </bundle> <bundle id="2" name="Sky"> <uri>sky</uri> </bundle>
            </bundles> </list>
            """);
        OfferBundle("sea", "waves");
        OfferBundle("sky", "clouds");
        HalcyraCore.KickStart();
        // Only the end is compared here; the exact order is checked in the second run.
        Assert.EndsWith("all", Load(expected: 4));
        BeginAnotherRun();
        Prepare();
        // The list stays on the server, but the bundles are gone, so they can only come from what
        // the first run kept.
        File.Delete(Path.Combine(server, Device.Platform, "sea"));
        File.Delete(Path.Combine(server, Device.Platform, "sky"));
        HalcyraCore.KickStart();
        Assert.Equal("list , got Sea, got Sky, all", Load(expected: 4));
    }

    [Fact]
    public void Without_a_server_the_last_list_serves_as_long_as_its_bundles_are_good()
    {
        // Without a version for the bundles on this machine, the last list isn't even tried, and
        // only the failed download is reported.
        GameVersionDatabase.SetAssetBundleGameVersion("");
        HalcyraCore.KickStart();
        Assert.Equal("no list 12", Load(expected: 1));
        GameVersionDatabase.SetAssetBundleGameVersion(App.Version);
        // With the running version it is tried, but there is none yet, so its own code follows
        // that of the download.
        Assert.Equal("no list 12.15", Load(expected: 1));
        Directory.CreateDirectory(Path.Combine(App.DataFolder, "Cache"));
        File.WriteAllText(Path.Combine(App.DataFolder, "Cache", "AssetBundleManifest.xml"), "<list><meta /><bundles /></list>");
        // This list arrives but lacks its meta element, so the stored one serves. Loading
        // succeeds, and the code 14 tells why the new one wasn't used.
        Offer("manifest.xml", "<list><bundles /></list>");
        Assert.Equal("list 14", Load(expected: 1));
    }

    [Theory]
    [InlineData("<b />", "Example Bundle, True, 0, 0, ")]
    [InlineData("<b name='Sea' use-caching='True' version='x' />", "Sea, False, 0, 0, ")]
    [InlineData("<b version='7'> <uri>../a b/{1}/sea</uri> <crc>-1</crc> <size>5000000000</size> </b>", "Example Bundle, True, 7, 5000000000, https://x.org/a%20b/")]
    public void What_a_manifest_leaves_out_has_its_default(string bundle, string expected)
    {
        string text = $"<list><meta><matchmaking-domain>3</matchmaking-domain></meta><bundles>{bundle}</bundles></list>";
        Assert.True(AssetBundleManifestParser.TryParse(text, new("https://x.org/v1/manifest.xml"), out var manifest, out _));
        Assert.Equal(3, manifest.MatchmakingDomain);
        // The element is named b here and is still read as a bundle.
        var made = Assert.Single(manifest.BundleDatabase.Bundles);
        var location = made.GetLocation()!;
        // Only the beginning is compared, as the rest of the address depends on the platform.
        Assert.StartsWith(expected, $"{made.Name}, {location.UseCaching}, {location.Version}, {location.SizeBytes}, {location.GetUri()?.AbsoluteUri}");
        // This holds for the checksum of -1 as well, which can't be an unsigned number and so
        // counts as none.
        Assert.Equal(0u, location.Crc);
    }

    /// <summary>
    /// A mark (!) asks for new bundles if its version is later than the downloaded one and not
    /// later than the running one. From 1.0 to 1.2 the marked 1.1 counts; from 1.1 it doesn't, and
    /// neither does 1.3 while 1.2 runs. A downloaded version that is empty or not in the list needs
    /// new ones too.
    /// </summary>
    [Theory]
    [InlineData("1.0", "", true)]
    [InlineData("1.0", "1.0", false)]
    [InlineData("1.0 1.1! 1.2", "1.0", true)]
    [InlineData("1.0 1.1! 1.2", "1.1", false)]
    [InlineData("1.0 1.1! 1.2", "0.9", true)]
    [InlineData("1.0 1.2 1.3!", "1.0", false)]
    public void An_update_may_need_new_bundles(string versions, string downloaded, bool isNeeded)
    {
        var database = new GameVersionDatabase
        {
            // The last one without a mark is the one that runs.
            GameVersions = [.. versions.Split(' ').Select(version => new GameVersionMetadata
            {
                Version = version == versions.Split(' ').Last(other => !other.EndsWith('!')) ? App.Version : version.TrimEnd('!'),
                RequiresAssetBundleRedownload = version.EndsWith('!'),
            })],
        };
        // In the row where both texts are "1.0", that version is listed as App.Version, so it must
        // be stored under that name to be found.
        GameVersionDatabase.SetAssetBundleGameVersion(versions == downloaded ? App.Version : downloaded);
        Assert.Equal(isNeeded, database.RequiresAssetBundleRedownload(out _));
    }
}
