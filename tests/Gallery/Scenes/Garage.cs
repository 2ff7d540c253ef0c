using Runtime.Ui;

namespace Gallery.Scenes;

/// <summary>Choosing new wheels for a car that stands between the panels.</summary>
sealed class Garage : MenuScene
{
    static readonly (string Name, float Level, string Value, int Difference)[] stats =
        [("Top speed", 0.52f, "168", 0), ("Acceleration", 0.44f, "61", 8), ("Handling", 0.47f, "70", 16), ("Health", 0.74f, "148", 0), ("Weight", 0.61f, "1,840", -190), ("Nitro", 0.35f, "35", 0)];
    static readonly (string Name, string Icon, int New)[] groups =
        [("Back", "Left", 0), ("Remove", "Cross", 0), ("Paint", "Spray", 1), ("Wheels", "Wheel", 0), ("Wings", "Wing", 2), ("Bumpers", "Bumper", 0), ("Flames", "Flame", 0), ("Decals", "Star", 1)];
    static readonly (string Name, int Spokes, string Mark)[] rims =
        [("Steely", 5, "Chosen"), ("Niner", 9, "Fitted"), ("Hexer", 6, ""), ("Sawblade", 10, "Waiting"), ("Trident", 7, "New"), ("Old Faithful", 6, "Owned"), ("Goldie", 5, ""), ("Dish Served", 8, ""),
         ("Octane", 9, ""), ("Spinner", 7, ""), ("Rustler", 10, ""), ("Big Ben", 8, ""), ("Lugnut", 5, "")];

    public override void Build()
    {
        Model("Arenas/ParkingLot", default);
        Chase.Car("Plank", "Truck", new(0, 0, -30), new(0, 145, 0), "12B5A5", -18);
        if (IsUpright) Camera(new(-0.2f, 1.8f, -42), new(-0.2f, -2.4f, -30), 60);
        else Camera(new(0.5f, 2, -40.5f), new(0.5f, 0.55f, -30), 38);

        var menu = Show("UI/Garage");
        ShowProfile(menu);
        Write(menu, ("Path/Group/Words", "Wheels"), ("Bonus", "+25% XP"), ("Price/Part", "Steely 17\""), ("BuyForDollars/Words", "3,200"), ("BuyForGears/Words", 45));
        Fill(menu, ("Freshness/Bar/Value", 0.4f));
        foreach (var stat in stats) AddStat(menu, stat);
        foreach (var (name, icon, count) in groups)
        {
            var button = AddLine(menu, "Groups", name == "Wheels" ? "OpenGroupButton" : "GroupButton", ("Caption", name));
            SetIcon(button, icon);
            if (count > 0) AddLine(button, "Plate", "Badge", ("Words", count));
        }
        SetIcon(AddLine(menu, "Parts/Content", "Cell", ("Caption", "None")), "Cross");
        foreach (var (name, spokes, mark) in rims)
        {
            var cell = AddLine(menu, "Parts/Content", "RimCell", ("Caption", name));
            SetIcon(cell, "Rim" + spokes, "Rim");
            if (mark != "") cell.Find(mark)!.IsActive = true;
        }
    }

    static void AddStat(SceneObject menu, (string Name, float Level, string Value, int Difference) stat)
    {
        bool isWorse = stat.Difference < 0;
        var line = AddLine(menu, "Stats", "StatLine", ("What", stat.Name), ("Value", stat.Value), ("Difference", stat.Difference == 0 ? "" : $"{stat.Difference:+0;−0}"));
        line.Find("Difference")!.Get<Label>()!.Color = line.Find("Change")!.Get<Shape>()!.Color = Palette.Get(isWorse ? "Bad" : "Good");
        Fill(line, ("Bar/Value", stat.Level), ("Bar/Change", stat.Level + Math.Abs(stat.Difference) * (isWorse ? 0.0004f : 0.007f)));
    }
}
