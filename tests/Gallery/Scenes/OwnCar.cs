/*
 * Shows each car from behind in a yard, with the distance and heights taken from the settings of
 * the car's own camera controller. The yard is built once and stays, while Turn replaces the car
 * and the camera.
 */
using System.Numerics;
using Brakka.World;
using Halcyra.World;
using Runtime.Physics;

namespace Gallery.Scenes;

/// <summary>What each driver looks at all the time: his own car from behind, in a slight bend, as its own camera shows it.</summary>
sealed class OwnCar : GalleryScene
{
    static readonly string[] cars = ["Crumb", "Skitter", "Strut", "GravyBoat", "Plank", "Hobnail", "Breadbin", "Auntie"];

    public override int Pictures => cars.Length;
    public override float Seconds => 0.4f;

    /// <summary>
    /// The collider gets the same model as the picture, so the car has ground where the yard is
    /// seen.
    /// </summary>
    public override void Build() => Model("Stages/Yard", default).Add<ModelCollider>().Model = Assets.Find<Model>("Models/Stages/Yard");

    public override void Turn(int picture)
    {
        // Removes only the last picture's car and camera. The list is made first because
        // destroying changes the roots.
        foreach (var root in Runtime.Scenes.Active.Roots.Where(root => root.Get<Car>().Exists() || root.Get<Camera>().Exists()).ToList()) root.Destroy();
        var car = SceneObject.Instantiate(Assets.Find<SceneObject>("Cars/" + cars[picture])!);
        car.Transform.SetPose(new(0, 0.05f, -6), Maths.Rotation(0, 14, 0));
        var view = car.Get<BrakkaThirdPersonCameraController>()!.Preset!.Settings;
        var place = car.Transform.Position;
        // The camera sits straight behind along the world's z, not the car's, so the car's yaw of
        // 14 degrees shows as a bend. It aims at a fraction of its own height above the car's
        // origin.
        Camera(place + new Vector3(0, view.Height, -view.Distance), place + Vector3.UnitY * (view.Height * view.TargetHeightRatio), 60);
    }
}
