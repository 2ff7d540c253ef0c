/*
 * Tests the volume commands, how choices last from run to run, and how category and global volumes
 * combine with that of a source. For the last, Ear takes the place of the mixer's output and keeps
 * the gain of each voice until it is stopped, so Gains holds just the voices that sound.
 */
using Halcyra.Devices;
using Runtime.Sound;

namespace Tests.Devices;

public class VolumeTests : CoreTest
{
    static readonly SoundClip beep = new(new Samples(new short[44100], 1, 44100));

    [Fact]
    public void Chosen_volumes_stay_and_others_follow_their_defaults()
    {
        HalcyraCore.KickStart();
        // Neither "abc" nor NaN is taken as a choice, so music has only its default, and that
        // isn't carried into the next run: it is back at 1. The speech volume of 1 equals the
        // usual default but was chosen, so the later default of 0.2 doesn't touch it.
        Run("volume fx 0.3", "volume speech 1", "volume music abc", "volume music NaN", "volume_default music 0.5");
        App.ShutDown();
        BeginAnotherRun();
        HalcyraCore.KickStart();
        Run("volume_default speech 0.2", "volume_default fx 0.2");
        Assert.Equal((0.3f, 1, 1), (AudioManager.FxVolume, AudioManager.SpeechVolume, AudioManager.MusicVolume));
    }

    [Fact]
    public void A_damaged_volume_counts_as_none()
    {
        // Stored directly, since the command wouldn't accept it.
        Preferences.Set("Volume_Fx", float.NaN);
        HalcyraCore.KickStart();
        Assert.Equal(1, AudioManager.FxVolume);
    }

    /// <summary>Also when its own volume is set after that, as cars do in every frame.</summary>
    [Fact]
    public void A_category_lies_over_the_volume_of_its_sources()
    {
        HalcyraCore.KickStart();
        var output = new Ear();
        Mixer.Output = output;
        var source = AudioManager.PlayClip2D(beep, loop: true)!;
        var music = AudioManager.PlayClip2D(beep, loop: true)!;
        music.Get<AudioCategorizer>()!.Category = AudioCategory.Music;
        Run("volume fx 0.5", "volume global 0.5");
        source.Volume = 0.6f;
        var uncategorised = SceneObject.Create("Engine").Add<SoundSource>();
        uncategorised.PlayOnce(beep, 0.8f);
        Pass(0.1);
        // The gains are products: 0.6 * 0.5 * 0.5 = 0.15 for the source, 0.8 * 0.5 * 0.5 = 0.2 for
        // the one without a category, which thus counts as fx, and 1 * 0.5 for music. They are
        // sorted because the order of voices doesn't matter.
        Assert.Equal([0.15f, 0.2f, 0.5f], output.Gains.Order());
        Run("volume fx 0");
        Pass(0.1);
        // Voices at zero volume are given up rather than played silently, so only music is left.
        Assert.Equal([0.5f], output.Gains);
    }

    static void Run(params string[] lines)
    {
        foreach (string line in lines) Console.Submit(line);
    }

    /// <summary>Hears how loud each voice is.</summary>
    sealed class Ear : ISoundOutput
    {
        readonly Dictionary<int, float> gains = [];

        public IEnumerable<float> Gains => gains.Values;
        public int Voices => 8;
        public bool Prepare(SoundClip clip) => true;
        public void Forget(Predicate<SoundClip> isPlaying) { }
        public void Start(int voice, SoundClip clip, float position, in Heard heard) => Set(voice, heard);
        public void Set(int voice, in Heard heard) => gains[voice] = heard.Gain;
        public void Stop(int voice) => gains.Remove(voice);
    }
}
