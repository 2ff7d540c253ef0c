using System.Numerics;
using Brakka.World;
using Halcyra.World;
using Runtime.Drawing;

namespace Brakka.Garage;

/// <summary>
/// Lets every car come on once with all that it can be fitted with, where nobody looks, while the game starts. Models are
/// read then, and code is compiled, instead of on the way into the first match.
/// </summary>
static class CarRehearsal
{
    static readonly Vector3 backstage = new(0, -500, 0);

    static Routine? rehearsal;

    public static void Plan()
    {
        if (App.IsHeadless) return;
        SceneManager.OnActiveSceneChanged += scene =>
        {
            if (scene.SceneType == SceneType.Splash) Begin();
        };
        SceneManager.OnPreparation += FinishBefore;
    }

    static Routine Begin() => rehearsal ??= GarageManager.Instance.StartRoutine(Run());

    /// <summary>For whoever is in an arena sooner, or begins there.</summary>
    static IEnumerator<Wait> FinishBefore(SceneInfo scene)
    {
        while (scene.SceneType == SceneType.Level && !Begin().IsDone) yield return Wait.Frame; // The loading screen goes on.
    }

    static IEnumerator<Wait> Run()
    {
        yield return Wait.Frame; // The first picture doesn't wait for it.
        var cars = CarManager.Instance.Cars;
        for (int i = 0; i < cars.Count; i++)
        {
            var car = SceneObject.Instantiate(cars[i], backstage, Quaternion.Identity);
            CarDisplay.Isolate(car);
            for (int part = i; part < GarageManager.Instance.Modifications.Count; part += cars.Count) TryOn(car, GarageManager.Instance.Modifications[part]);
            yield return Wait.Frame;
            car.OrNull()?.Object.Destroy();
        }
    }

    static void TryOn(BrakkaCar car, Modification modification)
    {
        if (!modification.Compatibility.Fits(car) || !car.Body.Exists()) return;
        modification.Category!.ApplyDemoModification(car, null, modification, DemoMode.Preview);
        var renderers = new List<MeshRenderer>();
        car.Object.GetAll(renderers);
        foreach (var renderer in renderers) renderer.Mesh.OrNull()?.PrepareCopies();
    }
}
