namespace Gallery.Scenes;

/// <summary>Cars in the arena under the sun, as the player sees them.</summary>
sealed class Chase : GalleryScene
{
    public override void Build()
    {
        SceneObject.Instantiate(Assets.Find<SceneObject>("Levels/ParkingLot1-Day")!);
        Car("Auntie", "Steel", new(0.6f, 0, -39), new(0, 3, 1), "C0392B", 8);
        Car("Crumb", "Dish", new(-4.4f, 0, -27), new(0, 24, -2), "5FB8A5", -14);
        Car("Strut", "Street", new(6.2f, 0, -24), new(0, -24, 0), "F0B020", 14);
        Car("Plank", "Truck", new(0.2f, 3.3f, -4), new(-12, 4, 4), "7D3FA0", 0);
        Camera(new(-0.6f, 2.75f, -46.5f), new(0.5f, 1.75f, -36));
    }
}
