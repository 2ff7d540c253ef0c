/*
 * Arranges one still scene for each game mode, out of an arena, cars and props. Turn empties the
 * active scene and runs the method that belongs to the picture. Each of these sets up the arena
 * with its view first and then places things by fixed coordinates, so they fit only that arena and
 * that view. Driver builds the flying figure for bowling by turning its limbs by hand.
 */
using System.Numerics;
using Runtime.Physics;

namespace Gallery.Scenes;

/// <summary>What each game mode is about, in one picture. The album keeps them for the menus.</summary>
sealed class Modes : GalleryScene
{
    /// <summary>
    /// Public, so that other code can pair a mode's name with its picture: the index here is the
    /// picture's number.
    /// </summary>
    public static readonly (string Mode, Action Show)[] All =
        [("Deathmatch", ShowDeathmatch), ("TeamDeathmatch", ShowTeams), ("Sumo", ShowSumo), ("FlagHunt", ShowFlagHunt), ("Race", ShowRace), ("Bowling", ShowBowling)];

    const string Orange = "E8502A", Blue = "1E9CC6", Yellow = "F0B020", Violet = "8A45B5", Mint = "5FB8A5";

    public override float Seconds => 0.3f;
    public override int Pictures => All.Length;

    /// <summary>
    /// Stays empty because Turn clears the scene before each picture, and would destroy whatever
    /// was built here.
    /// </summary>
    public override void Build() { }

    public override void Turn(int picture)
    {
        // The roots are copied to a list first, as destroying them changes the collection being
        // walked.
        foreach (var root in Runtime.Scenes.Active.Roots.ToList()) root.Destroy();
        All[picture].Show();
    }

    static void ShowDeathmatch()
    {
        Arena("ParkingLot1-Day", new(-1.2f, 1.1f, -31), new(0.1f, 1.5f, -21), 42);
        Car("Strut", "Street", new(-2.4f, 0.25f, -24), new(-4, 62, 7), Orange, 20);
        Car("Plank", "Truck", new(2.6f, 0.5f, -22.6f), new(-9, 236, -9), Violet, 0);
        Car("Auntie", "Steel", new(-6.4f, 0, -17), new(0, 128, 0), Yellow, -12);
        // Seen from z = -31, the explosion at z = -21 lies behind the two tilted cars, and the
        // impact at -23.4 lies between them.
        SceneObject.Instantiate(Assets.Find<SceneObject>("FX/Explosion")!, new(0.5f, 1, -21), Quaternion.Identity);
        SceneObject.Instantiate(Assets.Find<SceneObject>("FX/Impact")!, new(0.1f, 1, -23.4f), Maths.Rotation(-60, 0, 0));
    }

    static void ShowTeams()
    {
        Arena("Quarry1-Day", new(0, 3, -36), new(0, 1.2f, -23), 46);
        // The numbers are relative to a centre at z = -24, so -2.4 becomes -26.4. The teams stand
        // on either side of x = 0 and are turned to each other by 100 and -100 degrees.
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
        // Once the flag is a child of the car, its local position puts it 1.5 above and 0.6 behind
        // the car's origin, whichever way the car is turned.
        flag.Transform.SetParent(carrier.Transform);
        flag.Transform.LocalPosition = new(0, 1.5f, -0.6f);
        Car("Strut", "Street", new(5, 0, -36.5f), new(0, 222, 0), Orange, 8);
        Car("Hobnail", "Boot", new(0.4f, 0, -33.5f), new(0, 196, 0), Violet, -6);
    }

    static void ShowRace()
    {
        Arena("Race1-Day", new(-42.5f, 1.3f, -91.4f), new(-56, 1.9f, -87.8f), 44);
        // At a yaw of 90 degrees the cars head along +x, towards the view at x = -42.5, so the one
        // at -50 leads and the one at -60 comes last.
        Car("Strut", "Street", new(-50, 0, -90.4f), new(0, 90, 0), Orange, 0);
        Car("GravyBoat", "Wagon", new(-52.5f, 0, -86.4f), new(0, 90, 0), Blue, 0);
        Car("Skitter", "Sand", new(-57, 0, -91.6f), new(0, 90, 0), Yellow, 0);
        Car("Plank", "Truck", new(-60, 0, -86), new(0, 90, 0), Violet, 0);
    }

    static void ShowBowling()
    {
        Arena("Bowling1-Day", new(-3.4f, 1.1f, 57.4f), new(0.5f, 1.75f, 63), 52);
        // One lean for each pin, in the order of the spawn points; default leaves a pin upright.
        // Zip stops at the shorter side, so there are never more than ten pins.
        Vector3[] leans = [new(38, 0, 24), new(10, 20, 14), new(22, 0, -26), default, new(6, 0, -4), default, default, default, default, default];
        // The spawn points come with the arena, which must therefore be there already. A leaning
        // pin is raised by the length of its lean / 150: (38, 0, 24) is about 45 long and lifts it
        // by 0.3, an upright one stays where it is.
        foreach (var (place, lean) in Runtime.Scenes.Active.Roots.Select(root => root.Find("PinSpawnPoints")).First(found => found.Exists())!.Transform.Children.Zip(leans)) Model("Stages/Pin", place.Position + new Vector3(0, lean.Length() / 150, 0)).Transform.Angles = lean;
        Driver(new(-2.1f, 1.3f, 60.5f), new(70, 62, -10), overalls: Yellow, helmet: Orange);
    }

    /// <summary>In the air, with his arms ahead.</summary>
    static void Driver(Vector3 position, Vector3 angles, string overalls, string helmet)
    {
        var driver = SceneObject.Instantiate(Assets.Find<SceneObject>("Characters/Figure")!);
        var (cloth, shell) = (new Material { BaseColor = Color.Parse(overalls) }, new Material { BaseColor = Color.Parse(helmet) });
        foreach (var limb in driver.Transform.Children)
        {
            // Kinematic limbs keep the pose given below; physics would let them drop.
            limb.Object.Get<RigidBody>()!.IsKinematic = true;
            limb.Object.Get<MeshRenderer>()!.Material = limb.Name == "Head" ? shell : cloth;
        }
        // Each entry holds a limb, the height of the joint it turns about, and the degrees. Upper
        // and lower arm share the joint at 1.33 and the same turn, so an arm swings as one stiff
        // piece, as does the right leg from 0.86. The left leg bends only below 0.46.
        foreach (var (limb, joint, turn) in new[] { ("UpperArm.l", 1.33f, -150f), ("LowerArm.l", 1.33f, -150), ("UpperArm.r", 1.33f, -110), ("LowerArm.r", 1.33f, -110), ("LowerLeg.l", 0.46f, 55), ("UpperLeg.r", 0.86f, -30), ("LowerLeg.r", 0.86f, -30) })
        {
            var bent = driver.Find(limb)!.Transform;
            var pivot = bent.LocalPosition with { Y = joint };
            // Turns the limb's place about the joint, and the next line turns the limb itself by
            // as much, so it stays attached. With -110 degrees, a centre 0.2 below the joint moves
            // to about 0.07 above and 0.19 ahead of it.
            bent.LocalPosition = pivot + Vector3.Transform(bent.LocalPosition - pivot, Maths.Rotation(turn, 0, 0));
            bent.LocalRotation = Maths.Rotation(turn, 0, 0);
        }
        // Comes last and moves the figure as a whole; the limbs were bent in its own space, where
        // the joint heights hold.
        driver.Transform.SetPose(position, Maths.Rotation(angles));
    }
}
