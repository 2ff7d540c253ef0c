using Brakka.Garage;
using Brakka.Progression;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>In the shop for the first car. What comes late stays away when the player has gone on meanwhile.</summary>
abstract class FirstCarPurchaseStep(string id) : TutorialStep(id, typeof(GarageMenu))
{
    protected static GarageMenu? Menu => GarageMenu.Instance.OrNull();

    protected void ShowLater(double seconds, Action show) => TutorialManager.Instance.StartRoutine(Wait(seconds, show));

    IEnumerator<Wait> Wait(double seconds, Action show)
    {
        yield return Runtime.Wait.Seconds(seconds);
        if (TutorialManager.Step == this && IsInCorrectContext) show();
    }
}

sealed class FirstCarPurchaseStepP1S1() : FirstCarPurchaseStep("FCP_P1S1")
{
    protected override void OnEnteredContext() => ShowLater(0.5, Greet);

    void Greet()
    {
        if (TutorialManager.GetTutorialMessage(Id) is not { } message)
        {
            TutorialManager.StopTutorial();
            return;
        }
        string name = TextTools.NameToRichText(PlayerProfile.Main?.PlayerName ?? PlayerProfile.DefaultPlayerName);
        var box = ShowMessage(message with { Text = string.Format(message.Text, name) })!;
        box.SetOptions(TutorialMessageBoxOptions.Ok);
        box.OnOkClicked += GoToNextStep;
    }
}

/// <summary>How to look through the cars, and what they cost.</summary>
sealed class FirstCarPurchaseStepP1S2() : FirstCarPurchaseStep("FCP_P1S2")
{
    protected override void OnEnteredContext()
    {
        var next = Menu.OrNull()?.CarSelector.Carousel.NextButton;
        var price = Menu.OrNull()?.MultiPriceBox.GetCurrencyBox(CurrencyType.Soft);
        if (!next.Exists() || !next.Object.IsActive || !price.Exists() || !price.Object.IsActive || ShowMessage().OrNull() is not { } box)
        {
            TutorialManager.StopTutorial();
            return;
        }
        box.SetOptions(TutorialMessageBoxOptions.Ok);
        box.CloseAfterSelection = true;
        box.OnOkClicked += GoToNextStep;
        TutorialManager.PointToObjects([next.Get<Rect>()!, price.Get<Rect>()!], box.ContentRoot);
    }
}

/// <summary>Lets the player choose, and congratulates him on his first car.</summary>
sealed class FirstCarPurchaseStepP1S3() : FirstCarPurchaseStep("FCP_P1S3")
{
    bool hasSeenCar;

    protected internal override void OnActivated()
    {
        base.OnActivated();
        if (!Menu.Exists()) TutorialManager.StopTutorial();
    }

    protected override void OnEnteredContext() => hasSeenCar = false;

    protected internal override void Update()
    {
        base.Update();
        if (hasSeenCar || !IsInCorrectContext || GarageModule.Instance is not { CarSlots.CarSlots.Count: > 0 }) return;
        hasSeenCar = true;
        ShowLater(1, Congratulate);
    }

    void Congratulate()
    {
        if (ShowMessage().OrNull() is not { } box) return;
        box.SetOptions(TutorialMessageBoxOptions.Ok);
        box.CloseAfterSelection = true;
        box.OnButtonClicked += () => ShowLater(0.5, TutorialManager.StopTutorial);
    }
}
