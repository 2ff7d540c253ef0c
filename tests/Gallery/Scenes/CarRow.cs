using Runtime.Drawing;
using Runtime.Physics;

namespace Gallery.Scenes;

/// <summary>All cars side by side, in their own colours and on their own wheels.</summary>
abstract class CarRow(float heading, float height = 2.4f) : GalleryScene
{
    static readonly string[] cars = ["Crumb", "Skitter", "Strut", "GravyBoat", "Plank", "Hobnail", "Breadbin", "Auntie"];

    protected virtual string[] Missing => [];

    public override float Seconds => 0.4f;

    public override void Build()
    {
        Model("Stages/Yard", default).Add<ModelCollider>().Model = Assets.Find<Model>("Models/Stages/Yard");
        for (int i = 0; i < cars.Length; i++)
        {
            var car = SceneObject.Instantiate(Assets.Find<SceneObject>("Cars/" + cars[i])!);
            car.Transform.SetPose(new(i % 4 * 4.4f - 6.6f, 0.05f, i / 4 * 7f - 2), Maths.Rotation(0, heading, 0));
            foreach (string part in Missing) car.Find(part).OrNull()?.Destroy();
        }
        Camera(new(0, height, -14), new(0, 0.9f, 0), 46);
    }
}

sealed class CarsFromBehind() : CarRow(0);
sealed class CarsFromFront() : CarRow(205);
sealed class CarsFromTheSide() : CarRow(250, 3.6f);

/// <summary>An engine below the bonnet, a seat behind the door.</summary>
sealed class CarsInPieces() : CarRow(235, 4.5f)
{
    protected override string[] Missing => ["Bonnet", "DoorL", "DoorR", "BumperFront", "WindowL", "WindowR"];
}
