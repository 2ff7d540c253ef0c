/*
 * Times a physics step over bare ground, then with one waving figure, then with five that have
 * come to rest. The ground stays throughout, which makes the first figure the base for the other
 * two. The waving one is destroyed before the five appear, so it doesn't count among them.
 */
using System.Numerics;
using Runtime.Physics;

namespace Benchmarks;

/// <summary>Figures of eleven limbs: one that waves, and five that have fallen and lie about.</summary>
static class Figures
{
    const float TimeToFall = 40;

    public static void Run()
    {
        var ground = SceneObject.Create("Ground");
        ground.Transform.Position = new(0, -0.5f, 0);
        ground.Add<BoxCollider>().Size = new(100, 1, 100);
        Measure.Milliseconds("A step with nobody there", 0.02, Step);

        var waving = SceneObject.Instantiate(Assets.Find<SceneObject>("Characters/Dummy")!, default(Vector3), Quaternion.Identity);
        Measure.Milliseconds("A step with a figure that waves", 0.25, Step);
        waving.Destroy();

        for (int i = 0; i < 5; i++) SceneObject.Instantiate(Assets.Find<SceneObject>("Characters/Figure")!, new Vector3(3 * i, 0.2f, 0), Maths.Rotation(20, 70 * i, 0));
        // These 40 simulated seconds aren't timed. Afterwards the five have to meet the same 0.02
        // ms as the bare ground.
        for (float time = 0; time < TimeToFall; time += Clock.PhysicsStep) Step();
        Measure.Milliseconds("A step with five figures that lie still", 0.02, Step);
    }

    static void Step() => FrameLoop.Step(Clock.PhysicsStep);
}
