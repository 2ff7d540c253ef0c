using System.Numerics;
using Halcyra.World;
using Runtime.Physics;

namespace Gallery.Scenes;

/// <summary>All cars side by side, in their own colours and on their own wheels: from ahead, from the side and from behind.</summary>
abstract class CarRow : GalleryScene
{
    static readonly string[] names = ["Crumb", "Skitter", "Strut", "GravyBoat", "Plank", "Hobnail", "Breadbin", "Auntie"];
    static readonly (float Heading, float Height)[] views = [(205, 2.4f), (250, 3.6f), (0, 2.4f)];

    readonly List<Car> cars = [];
    Camera? camera;

    public override int Pictures => views.Length;

    public override float Seconds => 0.4f;

    public override void Build() => Model("Stages/Yard", default).Add<ModelCollider>().Model = Assets.Find<Model>("Models/Stages/Yard");

    public override void Turn(int picture)
    {
        foreach (var car in cars)
        {
            car.Object.IsActive = false; // At once: the next ones stand in the same places.
            car.Object.Destroy();
        }
        cars.Clear();
        camera.OrNull()?.Object.Destroy();
        var (heading, height) = views[picture];
        for (int i = 0; i < names.Length; i++)
            cars.Add(SceneObject.Instantiate(Assets.Find<Car>("Cars/" + names[i])!, new(i % 4 * 5.4f - 8.1f, 0.05f, i / 4 * 7f - 2), Maths.Rotation(0, heading, 0)));
        camera = Camera(new(0, height, -14), new(0, 0.9f, 0), 54);
    }

    public override void Act(float time)
    {
        if (time > 0) cars.ForEach(car => Treat(car, time)); // Their parts come with the first frame.
    }

    protected virtual void Treat(Car car, float time) { }
}

sealed class Cars : CarRow;

/// <summary>Rammed from ahead, into the left door and from behind.</summary>
sealed class CarsHalfWrecked : CarRow
{
    static readonly (Vector3 At, float Kmh)[] hits = [(new(0.5f, 0.5f, 2.2f), 75), (new(-0.9f, 0.7f, 0), 60), (new(-0.3f, 0.5f, -2.2f), 50)];

    public override float Seconds => 3;

    protected override void Treat(Car car, float time)
    {
        const float interval = 0.3f;
        int done = (int)((time - 0.02f) / interval), due = (int)(time / interval);
        if (due == done || due > hits.Length) return;
        var (at, kmh) = hits[due - 1];
        var inwards = -Vector3.Normalize(at with { Y = 0 });
        car.VehicleDamage!.SimulateDamage(new CollisionDamageEvent { Point = car.Transform.ToWorld(at), Velocity = car.Transform.DirectionToWorld(inwards) * (kmh / 3.6f) });
    }
}

/// <summary>An engine below the bonnet, a seat behind the door.</summary>
sealed class CarsInPieces : CarRow
{
    protected override void Treat(Car car, float time)
    {
        foreach (var part in car.VehicleDamage!.VehicleParts.ToList())
            if (part is HangingPart) part.Object.Destroy();
    }
}
