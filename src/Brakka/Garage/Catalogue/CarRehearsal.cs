using System.Numerics;
using Brakka.World;
using Halcyra.World;
using Runtime.Drawing;

namespace Brakka.Garage;

/// <summary>
/// Lets every car come on once with all that it can be fitted with, where nobody looks, while the first arena loads. Models
/// are read then, and code is compiled, instead of at the start of a round.
/// </summary>
static class CarRehearsal
{
    static readonly Vector3 backstage = new(0, -500, 0);

    public static void Plan()
    {
        if (!App.IsHeadless) SceneManager.OnPreparation += Run;
    }

    static IEnumerator<Wait> Run(SceneInfo scene)
    {
        if (scene.SceneType != SceneType.Level) yield break;
        SceneManager.OnPreparation -= Run;
        var cars = CarManager.Instance.Cars;
        for (int i = 0; i < cars.Count; i++)
        {
            var car = SceneObject.Instantiate(cars[i], backstage, Quaternion.Identity);
            CarDisplay.Isolate(car);
            for (int part = i; part < GarageManager.Instance.Modifications.Count; part += cars.Count) TryOn(car, GarageManager.Instance.Modifications[part]);
            yield return Wait.Frame; // The loading screen goes on.
            car.OrNull()?.Object.Destroy();
        }
    }

    static void TryOn(BrakkaCar car, Modification modification)
    {
        if (!modification.Compatibility.Fits(car) || car.Body.OrNull() is not { } body) return;
        body.AddModification(modification, useDemoMode: false);
        var renderers = new List<MeshRenderer>();
        car.Object.GetAll(renderers);
        foreach (var renderer in renderers) renderer.Mesh.OrNull()?.PrepareCopies();
    }
}
