/*
 * Fills the league page with made-up results over the chase scene. Build writes the heading, the
 * next match and its picture, then adds a row for each team and a cell for each week. The texts,
 * the table and the results are separate literals that have to agree: five matches played out of
 * 14, with the player's team in second place.
 */
using Runtime.Ui;

namespace Gallery.Scenes;

/// <summary>The championship between two matches.</summary>
sealed class League : MenuScene
{
    /// <summary>
    /// Listed by rank, as the index becomes the place. Won, drawn and lost add up to the 5 that
    /// AddTeam writes as played, and points are three for a win and one for a draw: 4 won and 1
    /// drawn make 13.
    /// </summary>
    static readonly (string Name, string Sign, string Color, int Won, int Drawn, int Lost, int Points)[] teams =
    [
        ("Crash Club", "Wreck", "1E9CC6", 4, 1, 0, 13), ("Scrap Dogs", "Wrench", "E8502A", 4, 0, 1, 12), ("Axle Aces", "Star", "C9447A", 3, 1, 1, 10), ("Piston Pack", "Bolt", "F0B020", 2, 1, 2, 7),
        ("Fender Benders", "Bumper", "6BA83A", 1, 1, 3, 4), ("Motor Mouths", "Flame", "9357C9", 1, 0, 4, 3), ("Gear Heads", "Gear", "7A8894", 0, 2, 3, 2), ("Total Loss", "Heart", "4A6FD0", 0, 2, 3, 2),
    ];

    public override void Build()
    {
        new Chase().Build();
        var menu = Show("UI/League");
        ShowProfile(menu);
        Write(menu, ("Season/Words", "Season 3"), ("OwnTeam", "Scrap Dogs"), ("GradeLetter/Letter", "R"), ("ArenaName", "Factory Lot"), ("Played", "5/14"),
            ("Home/Team", "Scrap Dogs"), ("Home/Rank", "Your team"), ("Guest/Team", "Crash Club"), ("Guest/Rank", "Leader"));
        menu.Find("GradeLetter")!.Get<Dye>()!.Hue = Palette.Get("Rare");
        SetIcon(menu.Find("OwnLogo")!, "Wrench");
        SetIcon(menu.Find("Home/TeamLogo")!, "Wrench");
        SetIcon(menu.Find("Guest/TeamLogo")!, "Wreck");
        menu.Find("Picture")!.Get<RawImage>()!.Texture = TakePicture();
        for (int i = 0; i < teams.Length; i++) AddTeam(menu, i);
        for (int i = 0; i < 14; i++) AddWeek(menu, i, "WWLWW");
    }

    /// <summary>The arena from above, drawn by a camera of its own.</summary>
    static PictureTexture TakePicture()
    {
        var eye = SceneObject.Create("Eye").Add<Camera>();
        eye.Transform.Position = new(-9, 5, -44);
        eye.Transform.LookAt(new(0, 1, -18));
        // The new texture becomes the camera's target and is also what the method returns, so the
        // page shows what this camera draws.
        return eye.Target = new(864, 480);
    }

    static void AddTeam(SceneObject menu, int place)
    {
        var team = teams[place];
        // Index 1 is the Scrap Dogs, named as the player's own team in Build, so only they get the
        // other row.
        var row = AddLine(menu, "Teams", place == 1 ? "OwnTeamRow" : "TeamRow", ("Place", $"#{place + 1}"), ("Name", team.Name), ("Played", 5), ("Won", team.Won),
            ("Drawn", team.Drawn), ("Lost", team.Lost), ("Points", team.Points));
        SetIcon(row.Find("SmallTeamLogo")!, team.Sign);
        row.Find("SmallTeamLogo")!.Get<Dye>()!.Hue = Palette.Get(team.Color);
    }

    static void AddWeek(SceneObject menu, int week, string results)
    {
        // With "WWLWW", weeks 0 to 4 show a letter, and later ones their number counted from 1:
        // week 5 shows 6.
        var cell = AddLine(menu, "Weeks/Season", "WeekCell", ("Result", week < results.Length ? $"{results[week]}" : week + 1));
        if (week > results.Length) return;
        // Week 5 is the next to be played and gets the accent and a border. It is tested first,
        // since results[5] would be out of range.
        cell.Get<Dye>()!.Hue = Palette.Get(week == results.Length ? "Accent" : results[week] == 'W' ? "Good" : "Bad");
        cell.Get<Shape>()!.Border = week == results.Length ? 3 : 0;
        cell.Find("Result")!.Get<Label>()!.Color = Palette.Get("Ink");
    }
}
