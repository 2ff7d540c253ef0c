using Runtime.Ui;

namespace Gallery.Scenes;

/// <summary>Every base template, with the buttons in all their states.</summary>
sealed class Controls : MenuScene
{
    static readonly (string Template, string Words)[] kinds =
        [("Button", "Garage"), ("PrimaryButton", "Play"), ("BuyButton", "Claim"), ("DangerButton", "Quit"), ("QuietButton", "Skip")];

    readonly Hand hand = new();

    public override float Seconds => 1.2f;

    public override void Act(float time) => hand.Step();

    public override void Build()
    {
        new Chase().Build();
        var page = Show("Controls");
        foreach (var (template, words) in kinds) AddStates(page.Find("Kinds")!.Transform, template, words);
        hand.Click(page.Find("TurnedOn")!).Click(page.Find("TurnedOn")!);
        hand.Drag(page.Find("Volume")!, new(0.5f), new(0.7f, 0.5f)).Click(page.Find("PlayerName")!).Type("Rusty Rita");
    }

    static void AddStates(Transform parent, string template, string words)
    {
        var row = SceneObject.Create(template, parent);
        row.Add<Rect>().Height = 97;
        row.Add<HorizontalGroup>().Gap = 24;
        foreach (string state in (string[])["Normal", "Hovered", "Pressed", "Disabled", "Focused"])
        {
            var button = SceneObject.Instantiate(Assets.Find<Button>("UI/" + template)!, row.Transform);
            button.Get<Rect>()!.Size = new(258, 97);
            button.Object.Find("Words")!.Get<Label>()!.Text = words;
            button.Interactable = state != "Disabled";
            if (state is "Hovered" or "Pressed") button.OnPointerEnter(null);
            if (state == "Pressed") button.OnPointerDown(null);
            if (state == "Focused") SceneObject.Instantiate(Assets.Find<SceneObject>("UI/FocusRing")!, button.Transform);
        }
    }
}
