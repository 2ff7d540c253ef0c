using Halcyra.QuickLogic;

namespace Benchmarks;

/// <summary>What designers wire together in a level.</summary>
static class QuickLogic
{
    const int Gates = 100, Resting = 300;

    public static void Run()
    {
        var plate = SceneObject.Create("Plate").Add<Button>();
        Halcyra.QuickLogic.Device last = plate;
        for (int i = 0; i < Gates; i++)
        {
            var gate = SceneObject.Create("Gate").Add<AndGate>();
            foreach (string input in (string[])["In1", "In2"]) gate.AddBinding("Out", input, last);
            last = gate;
        }
        FrameLoop.Step(0.02);
        Measure.Milliseconds("A change through 100 gates that hear the one before twice", 0.02, plate.TestToggle);
        for (int i = Gates; i < Resting; i++) SceneObject.Create("Gate").Add<AndGate>();
        FrameLoop.Step(0.02);
        Measure.Milliseconds("A frame with 300 devices at rest", 0.02, () => FrameLoop.Step(0.001));
    }
}
