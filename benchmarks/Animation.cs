/*
 * Times a frame in which 200 objects play one shared looping clip of three tracks, 200 x 3 = 600
 * values; the third track addresses Weighed.Weight by name, so the field and the string must stay
 * alike.
 */
using Runtime.Animation;

namespace Benchmarks;

static class Animation
{
    public static void Run()
    {
        var clip = new AnimationClip { Name = "Wave", Loops = true };
        foreach (string field in new[] { "position", "scale", "Weight" }) clip.Tracks.Add(new() { Field = field, Keys = ["0:0", "0.4:1", "1:0"] });
        for (int i = 0; i < 200; i++)
        {
            var shown = SceneObject.Create("One");
            shown.Add<Weighed>();
            var player = shown.Add<ClipPlayer>();
            player.Clips.Add(clip);
            player.Play(clip.Name);
        }
        Measure.Milliseconds("A frame of 200 clips that move 600 values", 0.2, () => FrameLoop.Step(0.001));
    }
}

sealed class Weighed : Component
{
    public float Weight;
}
