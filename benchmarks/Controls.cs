/*
 * Times 100 frames of input from pads and a key into two controllers, and a frame in which ten
 * sound clips are played. The input part calls processors and controllers directly, so the rest of
 * a frame stays out of its figure. The sound part times an empty frame first, as the base for
 * reading the second figure.
 */
using System.Numerics;
using Halcyra.Controls;
using Halcyra.Devices;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Sound;

namespace Benchmarks;

static class Controls
{
    const int Frames = 100;

    public static void Run()
    {
        MeasureInput();
        MeasureClips();
    }

    /// <summary>Two players drive, with a hand on everything.</summary>
    static void MeasureInput()
    {
        InputProcessor[] processors = [.. InputManager.Instance.InputProcessors];
        Controller[] players = [SceneObject.Create("One").Add<Controller>(), SceneObject.Create("Other").Add<Controller>()];
        for (int i = 0; i < Pad.Places; i++)
        {
            Input.Pads[i].Connect($"Pad {i}");
            Input.Pads[i].MoveAxis(0, 0.5f);
            Input.Pads[i].MoveAxis(5, 1);
        }
        Input.Keyboard.Press(Key.W);
        Measure.Milliseconds($"{Frames} frames of input from eight pads to two players", Frames * 0.02, () =>
        {
            for (int frame = 0; frame < Frames; frame++)
            {
                // The order matters: processors read the devices first, then all of them fill a
                // controller, and only then does it finish its input.
                foreach (var processor in processors) processor.Update();
                for (int player = 0; player < players.Length; player++)
                {
                    foreach (var processor in processors) processor.UpdateControllerInput(players[player], player);
                    players[player].LateUpdateInput();
                }
            }
        });
        // Lets go of the held axes and the key, so that the frames of MeasureClips run without
        // them.
        foreach (var pad in Input.Pads) pad.Disconnect();
        Input.ReleaseAll();
    }

    static void MeasureClips()
    {
        // 4410 samples at 44100 a second last 0.1 s, well within the step of 1 s below.
        var clip = new SoundClip(new Samples(new short[4410], 1, 44100));
        Measure.Milliseconds("An empty frame", 0.1, () => FrameLoop.Step(1));
        Measure.Milliseconds("A frame with ten clips played somewhere", 0.2, () =>
        {
            for (int i = 0; i < 10; i++) AudioManager.PlayClip3D(clip, Vector3.One);
            FrameLoop.Step(1); // By then they have ended.
        });
    }
}
