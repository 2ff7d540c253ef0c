/*
 * Takes one picture for each entry of views. Turn does all the work, so Build is empty: it clears
 * the scene, loads the arena, sets two cars into it and moves the level's own camera behind the
 * first.
 */
using System.Numerics;

namespace Gallery.Scenes;

/// <summary>Each arena as its players see it, from behind a car: light, ground and skyline side by side.</summary>
sealed class Arenas : GalleryScene
{
    static readonly (string Level, Vector3 Car, float Heading)[] views =
    [
        ("ParkingLot1-Day", new(-15, 0, -46), 17), ("ScrapYard1-Day", new(-20, 0, -56), 25), ("Quarry1-Day", new(-12, 1.2f, -46), 20), ("Sumo1-Day", new(-6, 0.3f, -26), 12),
        ("Race1-Day", new(-60, 0, -84), 88),
    ];

    public override int Pictures => views.Length;

    public override void Build() { }

    public override void Turn(int picture)
    {
        // The list is a copy, so destroying roots can't disturb the loop.
        foreach (var root in Runtime.Scenes.Active.Roots.ToList()) root.Destroy();
        var (arena, car, heading) = views[picture];
        var level = SceneObject.Instantiate(Assets.Find<SceneObject>("Levels/" + arena)!);
        var eye = level.GetInChildren<Camera>()!;
        var turn = Maths.Rotation(0, heading, 0);
        // Turns an offset by the car's heading and adds its place: with heading 0, At(0, 2.9f,
        // -7.2f) lies 7.2 behind the car and 2.9 above it.
        Vector3 At(float aside, float up, float ahead) => car + Vector3.Transform(new(aside, up, ahead), turn);
        Car("Strut", "Street", At(0, 0.02f, 0), new(0, heading, 0), "F0541E", 0);
        Car("Hobnail", "Boot", At(4.5f, 0.02f, 11), new(0, heading + 200, 0), "5FC8B0", 0);
        eye.Transform.Position = At(0, 2.9f, -7.2f);
        eye.Transform.LookAt(At(0, 1.1f, 4));
    }
}
