/*
 * Checks settings from code, from mounted XML and from the remote service, along with build
 * information and languages. Most tests mount a small text, start the core or load a language, and
 * then read the value back; callbacks are collected in heard so that their number and order can be
 * compared.
 */
using Runtime.Ui;

namespace Tests.Core;

public class SettingsTests : CoreTest
{
    readonly List<string> heard = [];

    [Fact]
    public void A_listener_hears_the_present_value_and_every_one_after_it()
    {
        var settings = new SettingsContainer();
        // Subscribing calls the listener at once, even before the setting exists; old and new
        // value are then both empty.
        settings.Subscribe("link", (old, now) => heard.Add($"{old}>{now}"));
        settings.AddSetting("link", "a");
        // Setting the same value again is announced too, unlike with a console variable.
        settings.AddSetting("link", "a");
        Assert.Equal([">", ">a", "a>a"], heard);
    }

    /// <summary>
    /// The last of two equal names wins, and an entry without a value does no harm. The root must
    /// be written in lower case, and a text with a DOCTYPE is refused.
    /// </summary>
    [Theory]
    [InlineData("<settings><properties><prop name='a' value='1'/><prop name='b'/><prop name='a' value='2'/></properties></settings>", "2", "")]
    [InlineData("<Settings><properties><prop name='a' value='1'/></properties></Settings>", "none", "Failed to load offline settings")]
    [InlineData("<settings />", "none", "\"properties\" could not be found")]
    [InlineData("<!DOCTYPE settings [<!ENTITY a 'b'>]><settings />", "none", "Could not parse settings")]
    public void Settings_come_from_a_text(string text, string value, string complaint)
    {
        Mount(("Assets/Settings.txt", text));
        SettingsManager.OnFinishedLoading += () => heard.Add("finished");
        HalcyraCore.KickStart();
        Assert.Equal(value, SettingsManager.Settings.GetSetting("a", "none"));
        Assert.Contains(complaint, Complaints.FirstOrDefault(""));
        // The end of loading is announced once, also when the text was refused.
        Assert.Single(heard);
    }

    /// <summary>
    /// The empty case shows the defaults, billing on and bundles off. The first case turns both
    /// around, so its values must come from the text. The name of the root element doesn't matter.
    /// </summary>
    [Theory]
    [InlineData("<UseBilling>0</UseBilling><UseAssetBundles>1</UseAssetBundles>", false, true)]
    [InlineData("<UseBilling>true</UseBilling><UseAssetBundles>2</UseAssetBundles>", true, false)]
    [InlineData("", true, false)]
    public void Build_information_that_is_missing_keeps_its_default(string content, bool usesBilling, bool usesBundles)
    {
        Mount(("Assets/BuildInfo.txt", $"<Any>{content}</Any>"));
        HalcyraCore.KickStart();
        Assert.Equal((usesBilling, usesBundles), (BuildInfo.Instance.UseBilling, BuildInfo.Instance.UseAssetBundles));
    }

    [Fact]
    public void A_language_replaces_all_texts_of_the_one_before()
    {
        // The later of two equal ids wins, and tags inside a text are dropped while their content
        // stays: "Big title".
        Mount(("Assets/Languages/aa.txt", "<strings><string id='title'>x</string><string id='title'>Big <b>title</b></string><string id='old'>y</string></strings>"),
            ("Assets/Languages/bb.txt", "<strings><string id='title'>Other</string></strings>"));
        Assert.True(LocalizationManager.LoadLocalization("aa"));
        var sign = SceneObject.Create("Sign").Add<Label>();
        sign.Object.Add<TextLocalizer>().TextId = "title";
        Pass(0.02);
        Assert.Equal("Big title", sign.Text);
        // A name that leads out of the folder is refused, although the file it points to exists.
        Assert.False(LocalizationManager.LoadLocalization("../Languages/bb"));
        Assert.True(LocalizationManager.LoadLocalization("bb"));
        // An id the new language lacks adds nothing here, so the "y" of the old language is gone.
        Assert.Equal("Other", LocalizationManager.GetString("title") + LocalizationManager.GetString("old"));
    }

    [Fact]
    public void Remote_settings_arrive_once_the_service_answers()
    {
        Mount(("Assets/Settings/Test.xml", """
            <RemoteSettingsDefaults>
              <Settings>
                <SettingEntry Key="on" Type="Boolean" Value="1" /> <SettingEntry Key="wrong" Type="Boolean" Value="true" />
                <SettingEntry Key="rate" Type="Float" Value="-2.9" /> <SettingEntry Key="comma" Type="Float" Value="1,5" />
              </Settings>
            </RemoteSettingsDefaults>
            """));
        HalcyraCore.KickStart();
        var remote = RemoteSettingsManager.Instance;
        remote.BindBool("on", value => heard.Add($"on {value}"));
        // The fraction is cut off towards zero: -2.9 becomes -2, where rounding would give -3.
        remote.BindInt("rate", value => heard.Add($"rate {value}"));
        remote.BindFloat("comma", value => heard.Add($"comma {value}"));
        remote.BindBool("on", NeverAgain);
        // Unbinding finds the callback because two delegates made from the same static method are
        // equal; two separate lambdas would not be.
        remote.UnbindBool("on", NeverAgain);
        Assert.Empty(heard);
        Pass(0.1);
        // The comma binding is never called, as "1,5" isn't accepted as a Float.
        Assert.Equal(["on True", "rate -2"], heard);
        // Once the values are there, binding calls back at once. As a string the setting keeps its
        // written form, "1" and not "True".
        remote.BindString("on", value => heard.Add(value));
        Assert.Equal("1", heard[^1]);
        Assert.Equal(2, Complaints.Count);
    }

    static void NeverAgain(bool value) => Assert.Fail();
}
