/*
 * Lets the player choose a radio station, set or silence the music and close the menu. A change of
 * station refills the song list, whose rows show their string as it is.
 */
using Halcyra.Devices;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka;

public sealed class RadioMenu : Menu
{
    static readonly string[] stations = ["Scrap FM", "Radio Rust", "Classic Dents"];

    public OptionRevolver Station = null!;
    public Slider Volume = null!;
    public SongList Songs = null!;
    public HcButton PlayButton = null!, SilenceButton = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        // The index picks the name: station 1 lists "Radio Rust, song 1" to "Radio Rust, song 10".
        Station.OnSelectionChanged += station => Songs.SetItems(Enumerable.Range(1, 10).Select(number => $"{stations[station]}, song {number}"));
        Station.Options = stations;
        // Set before the handler is added, so this first value isn't written back.
        Volume.Value = AudioManager.MusicVolume;
        Volume.OnChanged.Add(volume => AudioManager.MusicVolume = (float)volume!);
        SilenceButton.OnClick.Add(_ => Volume.Value = 0);
        PlayButton.OnClick.Add(_ => Close());
    }
}

public sealed class SongList : ObjectDisplay<string, SongRow, SongList>;

public sealed class SongRow : ObjectDisplayPanel<string, SongRow, SongList>
{
    public Label Song = null!;

    protected override void UpdateUi() => Song.Text = Item!;
}
