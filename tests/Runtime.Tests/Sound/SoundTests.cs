/*
 * Drives the mixer frame by frame and checks what it tells a sound output. Listen creates the main
 * camera and puts a Card in Mixer.Output; the tests then play sources, let time pass and read the
 * clips, start positions and Heard values that the card has noted. The card doesn't end a clip by
 * itself, so a voice falls silent there just when the mixer stops it. Most checks need clips of a
 * known length, not real sound, so Clip makes them out of zeros.
 */
using System.Numerics;
using Runtime.Drawing;
using Runtime.Sound;

namespace Tests;

public class SoundTests : RuntimeTest
{
    /// <summary>A sound card with two voices that notes what it is told.</summary>
    sealed class Card : ISoundOutput
    {
        /// <summary>
        /// Indexed by voice, like Starts and Heard; null means that the voice is silent.
        /// </summary>
        public readonly SoundClip?[] Clips = new SoundClip?[2];
        public readonly float[] Starts = new float[2];
        public readonly Heard[] Heard = new Heard[2];
        public readonly HashSet<SoundClip> Kept = [];
        /// <summary>
        /// While false, Prepare still notes the clip but reports that it can't be started yet.
        /// </summary>
        public bool IsReady = true;
        public Card? Successor;

        public int Voices => Clips.Length;

        public bool Prepare(SoundClip clip)
        {
            Kept.Add(clip);
            return IsReady;
        }

        public void Forget(Predicate<SoundClip> isPlaying) => Kept.RemoveWhere(clip => !isPlaying(clip));
        public void Start(int voice, SoundClip clip, float position, in Heard heard) => (Clips[voice], Starts[voice], Heard[voice]) = (clip, position, heard);
        public void Set(int voice, in Heard heard) => Heard[voice] = heard;
        public void Stop(int voice) => Clips[voice] = null;
        public ISoundOutput? FindSuccessor() => Successor;
    }

    /// <summary>
    /// At 1000 samples a second, Clip(0.5f) holds 500 samples.
    /// </summary>
    static SoundClip Clip(float seconds) => new(new Samples(new short[(int)(seconds * 1000)], 1, 1000));

    static SoundSource Source(SoundClip? clip = null, Vector3 at = default)
    {
        // With Spatial at 1, the distance and direction from the camera count in full.
        var source = SceneObject.Create("Source").Add<SoundSource>();
        (source.Clip, source.Spatial, source.Transform.Position) = (clip, 1, at);
        return source;
    }

    static Card Listen()
    {
        SceneObject.Create("Camera").Add<Camera>().Object.Tag = "MainCamera";
        var card = new Card();
        Mixer.Output = card;
        return card;
    }

    [Fact]
    public void Without_a_sound_card_a_clip_ends_when_it_would()
    {
        // Sound has to run on while game time stands still.
        Clock.TimeScale = 0;
        var source = Source(Clip(1));
        source.Pitch = 2;
        source.Play();
        Pass(0.4);
        Assert.True(source.IsPlaying);
        Assert.Equal(0.72f, source.PlayPosition, 0.01f); // Two frames behind, at twice the pitch.
        // Now 0.56 s have passed. Less two frames of 0.02 s, and at twice the pitch, that is 1.04
        // s, just beyond the end of the clip.
        Pass(0.16);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void A_sound_is_heard_from_its_start_however_long_its_frame_takes()
    {
        var card = Listen();
        var crash = Clip(0.3f);
        FrameLoop.Step(0.1);
        Source().PlayOnce(crash);
        FrameLoop.Step(0.1);
        // This frame outlasts the 0.3 s clip. If its time counted against the sound, the clip
        // would be over before anyone heard it; instead it must start at 0 and still be playing.
        FrameLoop.Step(1);
        Assert.Equal((crash, 0), (card.Clips[0], card.Starts[0]));
        Pass(0.32);
        Assert.Null(card.Clips[0]);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(8, 0.5f)]
    public void The_more_sounds_begin_together_the_quieter_is_each(int crashes, float gain)
    {
        var card = Listen();
        for (int i = 0; i < crashes; i++) Source().PlayOnce(Clip(1));
        FrameLoop.Step(0.02);
        Assert.Equal(gain, card.Heard[0].Gain, 0.001f);
        // No sound begins in this frame, yet the gain must stay as it was set at the start and not
        // climb back to 1.
        FrameLoop.Step(0.02);
        Assert.Equal(gain, card.Heard[0].Gain, 0.001f);
    }

    [Fact]
    public void Sounds_that_play_once_overlap_a_loop()
    {
        var card = Listen();
        var (engine, crash) = (Clip(1), Clip(0.5f));
        var source = Source(engine);
        source.Loop = true;
        source.PlayPosition = 0.9f;
        source.Play();
        source.PlayOnce(crash, 0.5f);
        // Changed after PlayOnce, the pitch reaches the loop but not the crash, which stays at 1.
        source.Pitch = 1.01f;
        Pass(0.2);
        Assert.Equal([engine, crash], card.Clips);
        Assert.Equal([1.01f, 1], card.Heard.Select(heard => heard.Pitch));
        // The loop began at 0.9. Of the 0.2 s passed, 0.16 s count after two frames of lag; at
        // pitch 1.01 that leads to 1.06, which wraps round to 0.06.
        Assert.Equal(0.06f, source.PlayPosition, 0.01f);
        Pass(0.4);
        Assert.Equal([engine, null], card.Clips);
        // Switching the object off must silence its voices at once, with no frame in between.
        source.Object.IsActive = false;
        Assert.Equal([null, null], card.Clips);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void The_nearest_are_heard_and_the_others_keep_time()
    {
        var card = Listen();
        var clips = Enumerable.Range(0, 3).Select(_ => Clip(9)).ToArray();
        // The sources stand 10, 30 and 50 away from the camera, one more than the card has voices.
        for (int i = 0; i < 3; i++) Source(clips[i], new(0, 0, 10 + 20 * i)).Play();
        Pass(1);
        // Which voice holds which clip doesn't matter here, so the clips are sorted by Id before
        // comparing.
        Assert.Equal([clips[0], clips[1]], card.Clips.Order(Comparer<SoundClip?>.Create((a, b) => a!.Id - b!.Id)));
        // From here the distances are 50, 30 and 10. The third clip takes over the voice of the
        // first, and starts near 1 s because its time ran on unheard.
        Camera.Main!.Transform.Position = new(0, 0, 60);
        Pass(0.1);
        Assert.DoesNotContain(clips[0], card.Clips);
        Assert.Equal(1, card.Starts[Array.IndexOf(card.Clips, clips[2])], 0.03f);
    }

    [Fact]
    public void Memory_is_given_back_for_what_has_ended()
    {
        var card = Listen();
        var (engine, crash) = (Clip(9), Clip(0.1f));
        Source(engine).Play();
        Source(crash).Play();
        Pass(0.2);
        // The crash ended after 0.1 s. FreeUnused has to reach the card's Forget, which drops the
        // clips that no longer play.
        Assets.FreeUnused();
        Assert.Equal([engine], card.Kept);
    }

    [Fact]
    public void What_is_under_way_goes_on_at_its_place_when_another_device_takes_over()
    {
        var lost = Listen();
        var (music, crash) = (Clip(9), Clip(1.8f));
        Source(music).Play();
        Source(crash).Play();
        Pass(0.5);
        // The new card takes over although it isn't ready, and no voice starts on it until it is.
        var next = lost.Successor = new() { IsReady = false };
        Pass(1);
        Assert.Same(next, Mixer.Output);
        Assert.Equal([null, null], next.Clips);
        Pass(0.5);
        next.IsReady = true;
        Pass(0.1);
        Assert.Equal([music, null], next.Clips);
        // About 2 s have gone by when the card becomes ready. The music goes on from there, while
        // the crash of 1.8 s ended during the silence and must not be started again.
        Assert.Equal(2, next.Starts[0], 0.05f);
    }

    [Theory]
    [InlineData(3, 1, 1)]       // nearer than the nearest distance
    [InlineData(10, 1, 0.495)]  // half at twice the distance
    [InlineData(10, 0.5, 0.747)]
    [InlineData(900, 0, 1)]     // flat
    public void Loudness_falls_with_the_distance(float distance, float spatial, float gain)
    {
        var card = Listen();
        var source = Source(Clip(1), new(distance, 0, 0));
        (source.MinDistance, source.Spatial) = (5, spatial);
        source.Play();
        Pass(0.02);
        Assert.Equal(gain, card.Heard[0].Gain, 0.005f);
        Assert.Equal(spatial, card.Heard[0].Direction.X, 0.001f);
    }

    [Fact]
    public void What_comes_nearer_sounds_higher_but_a_cut_to_another_camera_changes_nothing()
    {
        var card = Listen();
        var source = Source(Clip(9), new(0, 0, 100));
        source.Play();
        for (int i = 0; i < 50; i++)
        {
            // 0.6 units in a frame of 0.02 s is a speed of 30, which raises the pitch to 343 /
            // 313, about 1.096.
            source.Transform.Position -= new Vector3(0, 0, 30 * 0.02f);
            Pass(0.02);
        }
        Assert.Equal(343f / (343 - 30), card.Heard[0].Pitch, 0.002f);
        // A jump of 230 units within one frame would mean a speed of 11,500. It must be taken for
        // a cut, so the pitch stays as it was.
        source.Transform.Position = new(0, 0, 300);
        Pass(0.02);
        Assert.Equal(343f / (343 - 30), card.Heard[0].Pitch, 0.002f);
    }

    [Fact]
    public void Loops_of_files_close_without_a_click()
    {
        var clip = Assets.Find<SoundClip>("Audio/Car/Engine/LowLoad")!;
        // The samples arrive some time after Find returns, so the test waits for them.
        Assert.True(SpinWait.SpinUntil(() => clip.Samples is not null, TimeSpan.FromSeconds(30)));
        short[] data = clip.Samples!.Data;
        Assert.Equal(clip.Length, clip.Samples.Seconds, 0.0001f);
        // Measures how sharply the wave turns over three neighbouring samples, wrapping round at
        // the end: 0, 10, 20 gives 0, but 0, 10, 0 gives 20.
        int Bend(int at) => Math.Abs(data[(at + 2) % data.Length] - 2 * data[(at + 1) % data.Length] + data[at % data.Length]);
        int usual = Enumerable.Range(0, data.Length - 2).Max(Bend);
        // These two positions are the ones whose three samples span the seam. A click would show
        // as a sharper turn than any within the clip.
        Assert.True(Bend(data.Length - 2) <= usual && Bend(data.Length - 1) <= usual);
    }
}
