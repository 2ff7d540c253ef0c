using System.Numerics;

namespace Gallery.Scenes;

/// <summary>What each game mode is about, in one picture. The album keeps them for the menus.</summary>
sealed class Modes : GalleryScene
{
    public static readonly (string Mode, Action Show)[] All =
        [("Deathmatch", ShowDeathmatch), ("TeamDeathmatch", ShowTeams), ("Sumo", ShowSumo), ("FlagHunt", ShowFlagHunt), ("Race", ShowRace)];

    const string Orange = "E8502A", Blue = "1E9CC6", Yellow = "F0B020", Violet = "8A45B5", Mint = "5FB8A5";

    public override float Seconds => 0.3f;
    public override int Pictures => All.Length;

    public override void Build() { }

    public override void Turn(int picture)
    {
        foreach (var root in Runtime.Scenes.Active.Roots.ToList()) root.Destroy();
        All[picture].Show();
    }

    static void ShowDeathmatch()
    {
        Arena("ParkingLot1-Day", new(-1.2f, 1.1f, -31), new(0.1f, 1.5f, -21), 42);
        Car("Strut", "Street", new(-2.4f, 0.25f, -24), new(-4, 62, 7), Orange, 20);
        Car("Plank", "Truck", new(2.6f, 0.5f, -22.6f), new(-9, 236, -9), Violet, 0);
        Car("Auntie", "Steel", new(-6.4f, 0, -17), new(0, 128, 0), Yellow, -12);
        SceneObject.Instantiate(Assets.Find<SceneObject>("FX/Explosion")!, new(0.5f, 1, -21), Quaternion.Identity);
        SceneObject.Instantiate(Assets.Find<SceneObject>("FX/Impact")!, new(0.1f, 1, -23.4f), Maths.Rotation(-60, 0, 0));
    }

    static void ShowTeams()
    {
        Arena("Quarry1-Day", new(0, 3, -36), new(0, 1.2f, -23), 46);
        foreach (var (body, wheel, x, z) in new[] { ("Plank", "Truck", -3.5f, -2.4f), ("Strut", "Street", -7.6f, 1.8f), ("Crumb", "Dish", -4, 4.4f) })
            Car(body, wheel, new(x, 0.1f, z - 24), new(0, 100, 0), Orange, 0);
        foreach (var (body, wheel, x, z) in new[] { ("Hobnail", "Boot", 3.5f, -2.4f), ("Breadbin", "Van", 8, 2), ("Skitter", "Sand", 4.2f, 4.6f) })
            Car(body, wheel, new(x, 0.1f, z - 24), new(0, -100, 0), Blue, 0);
    }

    static void ShowSumo()
    {
        Arena("Sumo1-Day", new(-7.6f, 2.2f, -40.5f), new(0.2f, 0, -33.2f), 42);
        Car("Auntie", "Steel", new(0, 0, -30.4f), new(0, 180, 0), Yellow, 0);
        Car("Crumb", "Dish", new(0.3f, 0.1f, -35.6f), new(24, 196, 6), Mint, 0);
    }

    static void ShowFlagHunt()
    {
        Arena("ScrapYard1-Day", new(-3.8f, 1.1f, -48), new(0.5f, 2.1f, -39), 46);
        var carrier = Car("GravyBoat", "Wagon", new(0, 0, -41), new(0, 204, 0), Mint, -14);
        var flag = Model("Stages/Flag", default);
        flag.Transform.SetParent(carrier.Transform);
        flag.Transform.LocalPosition = new(0, 1.5f, -0.6f);
        Car("Strut", "Street", new(5, 0, -36.5f), new(0, 222, 0), Orange, 8);
        Car("Hobnail", "Boot", new(0.4f, 0, -33.5f), new(0, 196, 0), Violet, -6);
    }

    static void ShowRace()
    {
        Arena("Race1-Day", new(-42.5f, 1.3f, -91.4f), new(-56, 1.9f, -87.8f), 44);
        Car("Strut", "Street", new(-50, 0, -90.4f), new(0, 90, 0), Orange, 0);
        Car("GravyBoat", "Wagon", new(-52.5f, 0, -86.4f), new(0, 90, 0), Blue, 0);
        Car("Skitter", "Sand", new(-57, 0, -91.6f), new(0, 90, 0), Yellow, 0);
        Car("Plank", "Truck", new(-60, 0, -86), new(0, 90, 0), Violet, 0);
    }
}
