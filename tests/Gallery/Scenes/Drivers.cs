/*
 * Shows three copies of one figure on a parking lot, which differ in how far physics may move
 * them. Each limb of the first is kinematic, so it stands as placed. The second is held by its
 * first child alone, and the third is free to fall.
 */
using System.Numerics;
using Runtime.Physics;

namespace Gallery.Scenes;

/// <summary>The driver out of his car: upright, and in a heap.</summary>
sealed class Drivers : GalleryScene
{
    public override float Seconds => 2.5f;

    public override void Build()
    {
        Model("Arenas/ParkingLot", default);
        // A centre at -0.5 and a height of 1 put the top of the ground at y = 0, where the first
        // two figures are placed.
        var ground = SceneObject.Create("Ground").Add<BoxCollider>();
        (ground.Transform.Position, ground.Size) = (new(0, -0.5f, -30), new(40, 1, 40));
        var upright = Figure(new(-1.2f, 0, -30), new(0, 200, 0));
        foreach (var limb in upright.Transform.Children) limb.Object.Get<RigidBody>()!.IsKinematic = true;
        Figure(new(0, 0, -29), new(0, 0, 0)).Transform.Children[0].Object.Get<RigidBody>()!.IsKinematic = true;
        Figure(new(1.3f, 0.6f, -30), new(40, 120, 0));
        Camera(new(0.4f, 1.4f, -34f), new(0.2f, 0.8f, -29), 43);
    }

    static SceneObject Figure(Vector3 position, Vector3 angles) =>
        SceneObject.Instantiate(Assets.Find<SceneObject>("Characters/Figure")!, position, Maths.Rotation(angles));
}
