using System.Numerics;
using Runtime.Drawing;
using Runtime.Sound;

namespace Benchmarks;

static class Sound
{
    /// <summary>Leaves out what the library does on its own thread.</summary>
    sealed class Card : ISoundOutput
    {
        public int Voices => 64;
        public bool Prepare(SoundClip clip) => true;
        public void Forget(Predicate<SoundClip> isPlaying) { }
        public void Start(int voice, SoundClip clip, float position, in Heard heard) { }
        public void Set(int voice, in Heard heard) { }
        public void Stop(int voice) { }
    }

    /// <summary>Ten cars with engine, tyres, nitro and crashes.</summary>
    public static void Run()
    {
        Mixer.Output = new Card();
        SceneObject.Create("Camera").Add<Camera>().Object.Tag = "MainCamera";
        var clip = new SoundClip(new Samples(new short[44100], 1, 44100));
        for (int i = 0; i < 80; i++)
        {
            var source = SceneObject.Create("Source").Add<SoundSource>();
            (source.Clip, source.Loop, source.Spatial, source.Transform.Position) = (clip, true, 1, new Vector3(i, 0, i / 8));
            source.Play();
        }
        Measure.Milliseconds("A frame of 80 sounds", 0.05, () => FrameLoop.Step(0.001));
    }
}
