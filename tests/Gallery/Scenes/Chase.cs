using System.Numerics;

namespace Gallery.Scenes;

/// <summary>Cars in the arena under the sun, as the player sees them.</summary>
sealed class Chase : GalleryScene
{
    public override void Build()
    {
        Model("Arenas/ParkingLot", default);
        Car("Strut", "Street", new(0.6f, 0, -24), new(0, 4, 1.5f), "E2461A", 8);
        Car("Plank", "Truck", new(-5.2f, 0, -11), new(0, 28, -2), "1F8F86", -12);
        Car("Strut", "Street", new(6.4f, 0, -8), new(0, -22, 0), "F0B020", 14);
        Car("Plank", "Truck", new(0.2f, 2.6f, 7.5f), new(-14, 3, 4), "7D3FA0", 0);
        Camera(new(-0.2f, 2.35f, -31), new(0.9f, 1.25f, -20));
    }
}
