/*
 * Floats six tilted containers in a wide sheet of water. The water is a single square of 600 by
 * 600 at height -1, and the containers are set from their index, so that the picture is the same
 * each time.
 */
using System.Numerics;

namespace Gallery.Scenes;

/// <summary>Lost cargo.</summary>
sealed class Water : GalleryScene
{
    public override float Seconds => 1;

    public override void Build()
    {
        var water = SceneObject.Create("Water").Add<MeshRenderer>();
        var corner = new Vertex { Normal = Vector3.UnitY, Color = Vector4.One, Gloss = 0.95f, Painted = 1 };
        // Two triangles share the diagonal from corner 0 to corner 2.
        water.Mesh = new([corner with { Position = new(-300, -1, -300) }, corner with { Position = new(-300, -1, 300) }, corner with { Position = new(300, -1, 300) }, corner with { Position = new(300, -1, -300) }], [0, 2, 1, 0, 3, 2]);
        water.Material = Assets.Find<Material>("Arenas/Paints/Water");
        string[] paints = ["Amber", "Teal", "Rust", "Blue"];
        for (int i = 0; i < 6; i++)
        {
            // The origins lie 0.8 below the surface. Odd containers stand 9 further back, at z =
            // 19 instead of 10.
            var container = SceneObject.Instantiate(Assets.Find<SceneObject>("Arenas/Container")!, new(-9 + i * 3.4f, -1.8f, 10 + i % 2 * 9), Maths.Rotation(i * 5 - 9, i * 37, 12 - i * 4));
            // With four paints, the last two containers are Amber and Teal again.
            container.GetInChildren<Renderer>()!.Material = Assets.Find<Material>("Arenas/Paints/" + paints[i % 4]);
        }
        Camera(new(0, 2.5f, -6), new(0, 0, 14));
    }
}
