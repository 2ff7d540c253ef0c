/*
 * Puts two cars into the parking lot and gives the paint of both the texture of one reflection
 * probe that stands between them.
 */
namespace Gallery.Scenes;

/// <summary>Two cars from close by, whose paint mirrors the arena.</summary>
sealed class Showroom : GalleryScene
{
    public override void Build()
    {
        Model("Arenas/ParkingLot", default);
        var probe = SceneObject.Create("Probe").Add<ReflectionProbe>();
        probe.Transform.Position = new(0, 1.5f, -29);
        // One frame passes before the cars are made, so the probe can take in the arena without
        // them.
        FrameLoop.Step(0.02);
        foreach (var car in new[] { Car("Strut", "Street", new(-1.7f, 0, -30), new(0, 205, 0), "E2461A", 20), Car("Plank", "Truck", new(2.4f, 0, -27.5f), new(0, 160, 0), "1F8F86", -15) })
            car.Get<ModelRenderer>()!.Material!.SetTexture("_ReflectionMap", probe.Texture);
        Camera(new(0.2f, 1.7f, -37.5f), new(0.4f, 0.75f, -29), 43);
    }
}
