/*
 * Shows the base templates on one page over the Chase scene. Build makes a row of buttons for each
 * kind, fills the ranking and then gives the hand its clicks, drags and typing. Act lets the hand
 * take a step in every frame, so the controls change while the scene runs.
 */
using Runtime.Ui;

namespace Gallery.Scenes;

/// <summary>Every base template, with the buttons in all their states. The others are worked by the mouse and the keyboard.</summary>
sealed class Controls : MenuScene
{
    static readonly (string Template, string Words)[] kinds =
        [("Button", "Garage"), ("PrimaryButton", "Play"), ("BuyButton", "Claim"), ("DangerButton", "Quit"), ("QuietButton", "Skip")];
    static readonly string[] players = ["Dora Dent", "Gus Gasket", "Olga Torque", "Rusty Rita", "Ölaf Ørn Żuk", "Bolt Benny"];

    readonly Hand hand = new();

    public override float Seconds => 0.9f;

    public override void Act(float time) => hand.Step();

    public override void Build()
    {
        new Chase().Build();
        var page = Show("UI/Controls");
        foreach (var (template, words) in kinds) AddStates(page.Find("Kinds")!.Transform, template, words);
        for (int i = 0; i < players.Length; i++)
        {
            // Made-up values that fall with the rank: from level 35 and 940 points for the first
            // to 15 and 340 for the sixth. With a ninth player the points would drop below zero.
            var row = AddLine(page, "Ranking/Content", "Player", ("Name", players[i]), ("Level", 35 - 4 * i), ("Points", 940 - 120 * i));
            // Marks the player's own row, and turns the mark off in the others.
            row.Find("Own")!.IsActive = players[i] == "Rusty Rita";
        }

        int items = 2;
        // Counts up before it writes, so the first click shows 3. The handler is added before the
        // hand is told to click.
        page.Find("Items")!.Get<Button>()!.OnClick.Add(_ => Write(page, ("Items/Badge/Words", ++items)));
        hand.Click(page.Find("Items")!).Click(page.Find("TurnedOn")!).Click(page.Find("TurnedOff")!);
        hand.Drag(page.Find("Volume")!, new(0.2f, 0.5f), new(0.7f, 0.5f)).Drag(page.Find("Ranking")!, new(0.5f, 0.3f), new(0.5f, 0.9f));
        hand.Click(page.Find("PlayerName")!).Type("Rusty Rita");
    }

    static void AddStates(Transform parent, string template, string words)
    {
        var row = SceneObject.Instantiate(Assets.Find<SceneObject>("UI/Line")!, parent);
        row.Get<Rect>()!.Height = 97;
        (row.Get<HorizontalGroup>()!.Gap, row.Get<HorizontalGroup>()!.StretchesWidth) = (24, true);
        // The states are brought about by calling the button's own pointer handlers, as no real
        // pointer rests on it.
        foreach (string state in (string[])["Normal", "Hovered", "Pressed", "Disabled", "Focused"])
        {
            var button = SceneObject.Instantiate(Assets.Find<Button>("UI/" + template)!, row.Transform);
            button.Get<Rect>()!.Height = 97;
            Write(button.Object, ("Words", words));
            button.Interactable = state != "Disabled";
            // A pressed button is entered first, as with a real mouse, and then gets the press as
            // well.
            if (state is "Hovered" or "Pressed") button.OnPointerEnter(null);
            if (state == "Pressed") button.OnPointerDown(null);
            // The ring is a child laid on the button; the focus itself isn't moved.
            if (state == "Focused") SceneObject.Instantiate(Assets.Find<SceneObject>("UI/FocusRing")!, button.Transform);
        }
    }
}
