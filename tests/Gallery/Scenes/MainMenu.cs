namespace Gallery.Scenes;

/// <summary>The main menu over the arena, laid out for the shape of the screen.</summary>
sealed class MainMenu : MenuScene
{
    public override void Build()
    {
        Model("Arenas/ParkingLot", default);
        Chase.Car("Strut", "Street", new(0.3f, 0, -30), new(0, 212, 0), "E2461A", 22);
        if (IsUpright) Camera(new(-0.35f, 1.1f, -39.8f), new(-0.35f, 0.15f, -30), 57);
        else Camera(new(-0.35f, 1.45f, -37.2f), new(-0.35f, 1.05f, -30), 38);
        ShowProfile(Show("UI/MainMenu"));
    }
}
