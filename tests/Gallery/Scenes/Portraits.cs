/*
 * Builds one driver after another from tinted meshes before a coloured wall, and saves each as a
 * PNG when the command line asks for it. Act turns the time into an index into the table of
 * people; when the index changes, it saves the face that has been on screen, clears the scene and
 * has Show build the next one. Show puts the body, the pieces of the head, the wall, a light and
 * the camera in place, and Wear makes each tinted mesh. Without writing, the scene lasts only two
 * exposures.
 */
using Runtime.Devices;

namespace Gallery.Scenes;

/// <summary>
/// The faces of drivers, put together from the pieces of Characters/People: "-- Portraits --size 256x256" writes them to
/// resources. Their order is that of saved games: add at the end.
/// </summary>
sealed class Portraits : GalleryScene
{
    /// <summary>
    /// Seconds that each face stays on screen. Act must run at least once in this time, or a person
    /// is passed over and gets no picture.
    /// </summary>
    const float Exposure = 0.2f;

    /// <summary>Colours: skin, hair, what is on the head, overalls, ground.</summary>
    sealed record Person(string Name, string Skin, string Hair, string Gear, string Coat, string Ground, params string[] Pieces);

    static readonly Person[] people =
    [
        new("Male1", "E8B48C", "5A3420", "E8502A", "E8502A", "2B5F78", "Helmet", "Moustache", "Grin"),
        new("Male2", "8A5436", "1E1714", "F2B01E", "3A4652", "C98A1E", "Cap", "Beard"),
        new("Male3", "F0C8A4", "E08A2E", "FFFFFF", "3F9A8C", "7A3B2A", "Mohawk", "Shades", "Grin"),
        new("Male4", "5E3A26", "17120F", "FFFFFF", "F0B020", "4F6B3A", "Curls", "Glasses", "Grin"),
        new("Male5", "E2A67C", "C9CDD2", "6D4A2E", "5B5E64", "8C9AA3", "Hat", "Moustache", "SternBrows"),
        new("Male6", "C98A5E", "2A1C14", "C93A26", "23252B", "D8C49A", "Bandana", "Patch", "Beard"),
        new("Male7", "F3D0B0", "D9B45A", "FFFFFF", "2F6F8F", "E2702A", "SideParting", "Grin"),
        new("Male8", "A86C46", "2A1C14", "2F8F5A", "E6DFD0", "34495E", "Beanie", "Grin", "Earrings"),
        new("Male9", "EDBE98", "8A3A1E", "FFFFFF", "7A4FA0", "5FB8A5", "Beard", "Shades"),
        new("Male10", "D9A078", "23252B", "FFFFFF", "C93A26", "F0D27A", "ShortHair", "Goggles", "Grin"),
        new("Male11", "6E4430", "D8D8D8", "FFFFFF", "1E9CC6", "A34B6A", "ShortHair", "Glasses", "Beard"),
        new("Male12", "F0C4A0", "5A3420", "2B4FA8", "F2E6C8", "6BA83A", "Helmet", "Shades", "SternBrows"),
        new("Female1", "EDBE98", "8A3A1E", "FFFFFF", "3F9A8C", "E2A23A", "Ponytail", "Goggles", "Grin"),
        new("Female2", "7A4A30", "1A1412", "FFFFFF", "F0B020", "7A4FA0", "Curls", "Earrings", "Grin"),
        new("Female3", "F3D0B0", "E6C46A", "FFFFFF", "C9447A", "2F6F8F", "LongHair", "Shades", "Grin"),
        new("Female4", "D9A078", "1E1714", "9357C9", "9357C9", "B8D8C8", "Helmet", "Grin"),
        new("Female5", "E8B48C", "D8D8D8", "FFFFFF", "5B5E64", "C93A26", "Bun", "Glasses", "SternBrows"),
        new("Female6", "5E3A26", "17120F", "E8502A", "E6DFD0", "2E7F73", "Bandana", "Earrings", "Grin"),
        new("Female7", "F0C8A4", "3DB9DC", "FFFFFF", "23252B", "F0B8C4", "Mohawk", "Earrings"),
        new("Female8", "C98A5E", "3A241A", "F2B01E", "2F6F8F", "8A5A36", "LongHair", "Cap", "Grin"),
        new("Female9", "F0C4A0", "B8442A", "3F9A8C", "F2E6C8", "4A5A9C", "LongHair", "Beanie", "Glasses"),
        new("Female10", "A86C46", "2A1C14", "FFFFFF", "C93A26", "8FB84A", "Ponytail", "Patch", "SternBrows"),
        new("Female11", "EDBE98", "6D4A2E", "B98A55", "6BA83A", "E8D8B0", "LongHair", "Hat", "Grin"),
        new("Female12", "E2A67C", "C9447A", "FFFFFF", "F0B020", "3A4652", "Bun", "Shades", "Earrings", "Grin"),
    ];

    /// <summary>
    /// Pieces that take the Gear colour. Someone who wears none of them, such as Male3 with his
    /// mohawk, has a Gear colour that nothing reads.
    /// </summary>
    static readonly string[] worn = ["Helmet", "Cap", "Beanie", "Bandana", "Hat"];

    readonly string folder = Path.Combine(App.FindResources(), "Assets/UI/Portraits");
    /// <summary>
    /// Both words must be on the command line, and --pictures must not be, so that an ordinary run
    /// of the gallery leaves the resources alone.
    /// </summary>
    readonly bool writes = Environment.GetCommandLineArgs() is var words && words.Contains("Portraits") && words.Contains("256x256") && !words.Contains("--pictures");
    /// <summary>
    /// Starts at -1 so that the first call of Act differs from index 0 and shows the first person
    /// without saving anything.
    /// </summary>
    int shown = -1;

    /// <summary>
    /// The 24 people take 4.8 seconds. The extra 0.1 lets Act reach index 24, which shows nobody
    /// but is the step that saves the last portrait.
    /// </summary>
    public override float Seconds => writes ? people.Length * Exposure + 0.1f : Exposure * 2;

    public override void Build() => Directory.CreateDirectory(folder);

    public override void Act(float time)
    {
        // At 0.5 seconds this is 2, so Male3 is on screen.
        int next = (int)(time / Exposure);
        if (next == shown) return;
        // Saves the previous person, and must come before the roots are destroyed, while that face
        // is still the one drawn. The name in the table becomes the name of the file.
        if (shown >= 0 && shown < people.Length && writes) GameWindow.SavePicture(Path.Combine(folder, people[shown].Name + ".png"), Screen.Height);
        shown = next;
        // Clears everything, with the old wall, light and camera, since Show makes them all anew.
        // The list is a copy, so destroying roots can't disturb the loop.
        foreach (var root in Runtime.Scenes.Active.Roots.ToList()) root.Destroy();
        if (shown < people.Length) Show(people[shown]);
    }

    static void Show(Person person)
    {
        // Only the trunk and the two arms are moved. The pieces of the head stay where their
        // meshes put them.
        Wear("Characters/Driver#SpineBone", person.Coat).Transform.Position = new(0, 0.9f, 0);
        Wear("Characters/Driver#UpperArm.l", person.Coat).Transform.Position = new(-0.265f, 1.33f, 0);
        Wear("Characters/Driver#UpperArm.r", person.Coat).Transform.Position = new(0.265f, 1.33f, 0);
        // SternBrows take the place of the plain Brows, so nobody gets both. The face takes the
        // skin colour, worn pieces the gear colour, and the rest, even eyes and glasses, the hair
        // colour.
        foreach (string piece in (string[])["Face", "Eyes", .. person.Pieces.Contains("SternBrows") ? [] : new[] { "Brows" }, .. person.Pieces])
            Wear("Characters/People#" + piece, piece == "Face" ? person.Skin : worn.Contains(piece) ? person.Gear : person.Hair);
        var wall = SceneObject.Create("Wall").Add<MeshRenderer>();
        wall.Mesh = Assets.Find<Mesh>("Models/Characters/People#Backdrop");
        wall.Material = new() { BaseColor = Color.Parse(person.Ground) };
        var sun = SceneObject.Create("Sun").Add<Light>();
        (sun.Transform.Angles, sun.Color) = (new(32, 205, 0), Color.Parse("A08C70"));
        Camera(new(0.16f, 1.65f, 1.9f), new(0, 1.585f, 0), 15.5f);
    }

    /// <summary>
    /// Each call makes a material of its own, so a colour stays with one piece. The object is
    /// returned so that the caller can move it.
    /// </summary>
    static SceneObject Wear(string mesh, string color)
    {
        var shown = SceneObject.Create(mesh);
        var renderer = shown.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = (Assets.Find<Mesh>("Models/" + mesh), new() { BaseColor = Color.Parse(color) });
        return shown;
    }
}
