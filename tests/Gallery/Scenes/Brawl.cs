/*
 * Stages a crowded moment of a match that comes together in the last frame. Build places the cars
 * and their effects and notes for each moving car where it must be at the end, and how fast it
 * moves and turns. Act works backwards from there in every frame, without physics deciding the
 * paths. The wreck isn't among the drivers and stays where it is.
 */
using System.Numerics;

namespace Gallery.Scenes;

/// <summary>The game in one picture: everybody against everybody, below the start lights.</summary>
sealed class Brawl : GalleryScene
{
    /// <param name="Place">Where it is when the picture is taken.</param>
    /// <param name="Speed">In the world, in metres a second.</param>
    /// <param name="Turn">Degrees a second.</param>
    sealed record Driver(SceneObject Car, Vector3 Place, Vector3 Angles, Vector3 Speed, float Turn);

    /// <summary>
    /// Shared by the burnt-out car and the explosion above it, so both move together.
    /// </summary>
    static readonly Vector3 wreck = new(11.8f, 0, -14.5f);

    readonly List<Driver> drivers = [];

    public override float Seconds => 1.2f;

    public override void Build()
    {
        SceneObject.Instantiate(Assets.Find<SceneObject>("Levels/ParkingLot1-Day")!);
        var drifter = Drive(Car("Strut", "Street", default, default, "F0541E", 26), new(0.5f, 0, -28.6f), new(0, 243, -3), new(-12, 0, -3.4f), -55);
        AddSmoke(drifter, -1.45f, 0.9f);
        foreach (float side in new[] { -0.46f, 0.46f }) Show("Nitro", drifter, new(side, 0.42f, -2.3f), new(0, 180, 0)).Play();

        Drive(Car("Plank", "Truck", new(0, 1, 0), default, "8A45B5", 0), new(-1.5f, 3.9f, -15.5f), new(-9, 168, 13), new(0, 0, -14), 0);

        var rammer = Drive(Car("Auntie", "Steel", default, default, "C9302B", -6), new(-7.6f, 0, -20.5f), new(1.5f, 118, 1), new(8, 0, -4), 0);
        AddSmoke(rammer, -1.6f, 0.9f);
        Drive(Car("Crumb", "Dish", default, default, "5FC8B0", 20), new(-4.1f, 0.3f, -22.4f), new(0, 196, 13), new(3, 0, -3), 70);

        var smoking = Drive(Car("Breadbin", "Van", default, default, "4F93C0", 10), new(5.2f, 0, -13), new(0, 212, 2), new(-5, 0, -6), 0);
        Show("car_smoke", smoking, new(0, 1.5f, 2), new(-90, 0, 0)).Play();
        Car("GravyBoat", "Street", wreck, new(0, 20, 6), "2B2B2E", 0);
        Model("Arenas/Pieces/Cone", new(-2.75f, 0.3f, -30.2f)).Transform.Angles = new(-38, 20, 48);
        // The extra turn comes after the camera has been aimed, and tilts the picture by 2
        // degrees.
        Camera(new(-1.9f, 0.75f, -34.2f), new(0.4f, 2.3f, -22), 47).Transform.Rotation *= Maths.Rotation(0, 0, 2);
    }

    public override void Act(float time)
    {
        foreach (var (car, place, angles, speed, turn) in drivers)
        {
            // Time left until the last frame, which is at 1.18 with steps of 0.02. At time 0 the
            // drifter is 1.18 seconds away: x is 0.5 + 12 * 1.18 = 14.66, and its heading 243 + 55
            // * 1.18 = 307.9.
            float left = Seconds - 0.02f - time;
            car.Transform.SetPose(place - speed * left, Maths.Rotation(angles.X, angles.Y - turn * left, angles.Z));
        }
        // The tolerance is half a step of 0.02, so one frame matches. The explosion is then 0.28
        // seconds old in the last frame, the impact 0.12. With the long steps of a check, 1.06 is
        // passed over.
        if (MathF.Abs(time - 0.9f) < 0.01f) SceneObject.Instantiate(Assets.Find<SceneObject>("FX/Explosion")!, wreck + Vector3.UnitY, Quaternion.Identity);
        if (MathF.Abs(time - 1.06f) < 0.01f) SceneObject.Instantiate(Assets.Find<SceneObject>("FX/Impact")!, new(-5, 0.8f, -23.2f), Maths.Rotation(-60, 0, 0));
    }

    SceneObject Drive(SceneObject car, Vector3 place, Vector3 angles, Vector3 speed, float turn)
    {
        // Act sets the pose from these values, so the place and angles given to Car last only
        // until the first frame.
        drivers.Add(new(car, place, angles, speed, turn));
        return car;
    }

    /// <summary>
    /// axle is the offset along the car, track the distance from its middle to either side: 0.9
    /// puts smoke and a skid mark at -0.9 and at 0.9.
    /// </summary>
    static void AddSmoke(SceneObject car, float axle, float track)
    {
        foreach (float side in new[] { -track, track })
        {
            Show("TyreSmoke", car, new(side, 0.1f, axle), new(-90, 0, 0)).Play();
            SceneObject.Instantiate(Assets.Find<TrailRenderer>("FX/SkidTrail")!, car.Transform).Transform.LocalPosition = new(side, 0.03f, axle);
        }
    }
}
