/*
 * Checks lists that show one row for each item: reuse of rows, lookup by item, selection, rows
 * that fail, plus a plain counter of pictures and the volume controls. Two small types, WordList
 * and WordRow, show strings, and the constructor mounts their layouts before the start and fills
 * the list with a to e. Tests change the list and compare its items with what stands on the
 * screen.
 */
using Halcyra.Devices;
using Halcyra.Menus;
using Runtime.Ui;

namespace Tests.Menus;

public sealed class WordList : ObjectDisplay<string, WordRow, WordList>;

public sealed class WordRow : ObjectDisplayPanel<string, WordRow, WordList>
{
    public Label Word = null!;
    /// <summary>
    /// "bad" makes a row throw while drawing, for the test of failing rows; an empty row shows an
    /// empty text.
    /// </summary>
    protected override void UpdateUi() => Word.Text = Item == "bad" ? throw new FormatException() : Item ?? "";
}

public sealed class Stars : ObjectDisplaySimple<Image>;

public class ListTests : CoreTest
{
    readonly WordList list;

    public ListTests()
    {
        Mount(("Assets/UI/WordRow.xml", "<UI.RowButton> <WordRow /> <UI.Name name='Word' /> </UI.RowButton>"),
            ("Assets/Animations/Shrink.xml", "<PanelSelectionAnimation />"),
            ("Assets/UI/Words.xml", """
                <UI.List Width="400" Height="900">
                  <WordList PanelTemplate="UI/WordRow" PoolingSettings.EnablePooling="true"
                            SelectionSettings.AllowSelecting="true" SelectionSettings.SelectionHighlight="UI/ChosenRow" SelectionSettings.SelectionAnimation="Animations/Shrink" />
                </UI.List>
                """),
            ("Assets/UI/Stars.xml", "<Object> <Rect /> <Stars /> <Object name='PanelTemplate'> <Image /> </Object> </Object>"));
        HalcyraCore.KickStart();
        Pass(0.04);
        list = Show<WordList>("UI/Words");
        list.SetItems(["a", "b", "c", "d", "e"]);
        Pass(0.1);
    }

    static T Show<T>(string path) where T : Component => SceneObject.Instantiate(Assets.Find<T>(path)!, UiManager.Instance.UiRoot.HudRoot.Transform);

    /// <summary>
    /// Reads the rows from top to bottom by their position, not by their order in the list, so it
    /// notices a row that stands in the wrong place.
    /// </summary>
    string OnScreen => string.Concat(list.Panels.OrderByDescending(panel => panel.Transform.Position.Y).Select(panel => panel.Word.Text));

    [Fact]
    public void A_used_row_stands_where_its_item_does()
    {
        // Pooling is on, so f can get the row that a has left. That row stood first and must now
        // stand last.
        list.RemoveItem("a");
        list.AddItem("f");
        Pass(0.1);
        Assert.Equal("bcdef", OnScreen);
        Assert.Equal("bcdef", string.Concat(list.Items));
    }

    [Fact]
    public void Two_rows_can_show_the_same_and_an_empty_one_goes()
    {
        var second = list.AddItem("a")!;
        // Both rows are found under one item, in the order of the list. When the first goes, the
        // lookup must turn to the second.
        Assert.Equal([list.Panels[0], second], list.GetPanels("a")!);
        list.RemoveItem("a");
        Assert.Equal(second, list.GetPanel("a"));
        // Setting another item moves the row to that item in the lookup; setting null takes the
        // row out of the list, so z doesn't appear among the items.
        second.Item = "z";
        Assert.False(list.HasItem("a"));
        second.Item = null;
        Assert.Equal("bcde", string.Concat(list.Items));
    }

    [Fact]
    public void Losing_the_selection_leaves_no_trace()
    {
        var (first, second) = (list.Panels[0], list.Panels[1]);
        list.SelectPanel(first);
        Pass(0.08);
        // The animation is caught halfway, so the first row must get its full size back at once
        // when it loses the selection.
        Assert.True(first.Transform.LocalScale.X < 1);
        list.SelectPanel(second);
        Assert.Equal(1, first.Transform.LocalScale.X);
        // Deselected while the list is inactive and can't animate; the highlight must still be
        // gone when the list returns.
        list.Object.IsActive = false;
        list.DeselectPanel();
        list.Object.IsActive = true;
        Pass(0.04);
        Assert.Null(second.Object.Find("ChosenRow").OrNull());
    }

    [Fact]
    public void A_row_that_fails_to_draw_spoils_nothing()
    {
        list.AddItems(["bad", "g"]);
        // Five rows and two more: the exception is reported once and doesn't keep g from being
        // added.
        Assert.Equal(7, list.Panels.Count);
        Assert.Contains("FormatException", Assert.Single(Complaints));
    }

    [Fact]
    public void Things_are_shown_so_many_times()
    {
        var stars = Show<Stars>("UI/Stars");
        // The largest count, 4, decides how many pictures are made. Smaller counts hide the rest,
        // and -3 does no harm, so 2 of 4 end up visible.
        foreach (int count in (int[])[3, 1, 4, -3, 2]) stars.PanelCount = count;
        Assert.Equal([true, true, false, false], stars.Panels.Select(star => star.Object.IsActive));
        // Shows the first hidden picture again instead of making a new one. Three are in use then,
        // and trimming removes the fourth.
        Assert.Equal(stars.Panels[2], stars.AddPanel());
        stars.TrimCache();
        Assert.Equal(3, stars.Panels.Count);
    }

    [Fact]
    public void Volume_controls_follow_changes_made_elsewhere()
    {
        Mount(("Assets/UI/Volume.xml", """
            <UI.Slider> <AudioVolumeSlider AudioCategory="Music" Slider="#" />
              <Object name="Switch"> <AudioVolumeToggler AudioCategory="Music" /> <UI.Button name="EnableSoundButton" /> <UI.Button name="DisableSoundButton" /> </Object>
            </UI.Slider>
            """));
        var slider = Show<AudioVolumeSlider>("UI/Volume").Slider;
        var toggler = slider.Object.GetInChildren<AudioVolumeToggler>()!;
        AudioManager.MusicVolume = 0.3f;
        Assert.Equal(0.3f, slider.Value);
        toggler.DisableSoundButton.Press();
        Assert.Equal((0, true), (slider.Value, toggler.EnableSoundButton.Object.IsActive));
        toggler.EnableSoundButton.Press();
        // Switching the sound on sets full volume, not the 0.3 from before.
        Assert.Equal((1, false), (AudioManager.MusicVolume, toggler.EnableSoundButton.Object.IsActive));
        // The other direction: moving the slider changes the volume itself.
        slider.Value = 0.6f;
        Assert.Equal(0.6f, AudioManager.MusicVolume);
    }
}
