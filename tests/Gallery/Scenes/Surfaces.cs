/*
 * Lines up four copies of one car in an arena, each with another material: chrome, a flame
 * pattern, dented paint and glass. Build first lets a probe take in the arena, then Show builds
 * each car from separate parts, Dent bends the third, and a second camera looks down on them all.
 * Flames paints the pattern pixel by pixel.
 */
using System.Numerics;

namespace Gallery.Scenes;

/// <summary>What materials and meshes can do: chrome, patterns, dents, glass; and a second camera in a corner of the picture.</summary>
sealed class Surfaces : GalleryScene
{
    public override void Build()
    {
        SceneObject.Instantiate(Assets.Find<SceneObject>("Levels/ParkingLot1-Day")!);
        var probe = SceneObject.Create("Probe").Add<ReflectionProbe>();
        probe.Transform.Position = new(0, 1.5f, -33);
        // The probe gets a frame before the cars exist, so its texture can show the arena alone.
        FrameLoop.Step(0.02);

        var pattern = new TextureSlot { Texture = Flames(), Tiling = new(1, 1) };
        Show(-6.4f, new() { BaseColor = Color.White, Metal = 1, Gloss = 2, ReflectionMap = { Texture = probe.Texture } });
        Show(-2f, new() { BaseColor = Color.Parse("FFB31A"), DiffuseMap = pattern, ReflectionMap = { Texture = probe.Texture } });
        Dent(Show(2.2f, new() { BaseColor = Color.Parse("1E9CC6"), ReflectionMap = { Texture = probe.Texture } }));
        Show(6.5f, new() { BaseColor = Color.Parse("E8502A").WithAlpha(0.4f), Blend = Blend.Alpha });
        Camera(new(0.3f, 2.5f, -44.8f), new(0.2f, 0.9f, -33), 50);

        // Looks almost straight down; the target is 0.1 further along z, which keeps the line of
        // sight just off the vertical. The higher Depth and the small Viewport, from 0.72 to 0.98
        // across, make it an inset in the main picture.
        var above = Camera(new(0, 22, -34), new(0, 0, -33.9f), 50);
        (above.Depth, above.Viewport, above.Object.Tag) = (1, new(0.72f, 0.68f, 0.26f, 0.29f), "");
    }

    /// <summary>Each part is an object of its own, so that each can have dents of its own.</summary>
    static SceneObject Show(float x, Material material)
    {
        var car = Car("Strut", "Street", new(x, 0, -33), new(0, 155, 0), "FFFFFF", 15);
        // The renderer of the whole car goes, as the parts made below take its place. They share
        // the one material.
        car.Get<ModelRenderer>()!.Destroy();
        foreach (var part in Assets.Find<Model>("Models/Cars/Strut")!.Parts)
        {
            if (!part.IsVisible) continue;
            var shown = SceneObject.Create(part.Name, car.Transform).Add<MeshRenderer>();
            // Only turn and place are used; the scale of the part is dropped.
            Matrix4x4.Decompose(part.Place, out _, out var turn, out var place);
            (shown.Transform.LocalPosition, shown.Transform.LocalRotation, shown.Mesh, shown.Material) = (place, turn, part.Mesh, material);
        }
        return car;
    }

    /// <summary>
    /// Pushes in the vertices within 1.1 of a point on the car. The push fades with distance: at
    /// 0.55 the depth is 0.5, which moves a vertex by (-0.125, -0.06, -0.225), plus a small random
    /// jitter that crumples the surface.
    /// </summary>
    static void Dent(SceneObject car)
    {
        var hit = new Vector3(0.7f, 0.7f, 2);
        foreach (var child in car.Transform.Children)
        {
            if (child.Object.Get<MeshRenderer>().OrNull() is not { } renderer || child.Name == "Shade") continue;
            // The vertices are changed in place, so the mesh must belong to this renderer alone
            // and not to the other cars.
            var mesh = renderer.OwnMesh()!;
            foreach (ref var vertex in mesh.Vertices.AsSpan())
            {
                // The hit is given in the space of the car, so the offset of the part is added
                // before measuring.
                var place = vertex.Position + renderer.Transform.LocalPosition;
                float depth = 1 - Vector3.Distance(place, hit) / 1.1f;
                if (depth > 0) vertex.Position += new Vector3(-0.25f, -0.12f, -0.45f) * depth + Chance.Direction() * 0.02f;
            }
            mesh.Changed();
            // The old normals would light the dents as if the surface were still smooth.
            mesh.RecomputeNormals();
        }
    }

    static Texture Flames()
    {
        var texture = new Texture(256, 256);
        for (int y = 0; y < 256; y++)
            for (int x = 0; x < 256; x++)
            {
                // The bar rises from 20 at y = 0 to 224 at y = 255, so white grows rarer with y
                // and ends in tongues. Noise is stretched more along y, which makes them long.
                bool isHot = Maths.Noise(x / 32f, y / 90f) * 256 > y * 0.8f + 20;
                ReadOnlySpan<byte> color = isHot ? [255, 255, 255, 255] : [150, 20, 20, 255];
                // Four bytes a pixel, row by row: x = 3, y = 1 begins at byte 1036.
                color.CopyTo(texture.Pixels.AsSpan((y * 256 + x) * 4));
            }
        texture.Changed();
        return texture;
    }
}
