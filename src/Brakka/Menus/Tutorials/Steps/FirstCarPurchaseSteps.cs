using Brakka.Garage;
using Brakka.Progression;
using Halcyra.Economy;
using Runtime.Ui;

namespace Brakka.Menus;

// In the shop for the first car.

sealed class FirstCarPurchaseStepP1S1() : TutorialStep("FCP_P1S1", typeof(GarageMenu))
{
    protected override void OnEnteredContext()
    {
        if (ShowGreeting().OrNull() is not { } box) return;
        box.SetOptions(TutorialMessageBoxOptions.Ok);
        box.OnOkClicked += GoToNextStep;
    }
}

/// <summary>How to look through the cars, and what they cost. Who can pay for one only has no pages to turn.</summary>
sealed class FirstCarPurchaseStepP1S2() : TutorialStep("FCP_P1S2", typeof(GarageMenu))
{
    protected override void OnEnteredContext()
    {
        if (GetMenu<GarageMenu>().OrNull() is not { } menu || ShowMessage().OrNull() is not { } box) return;
        box.SetOptions(TutorialMessageBoxOptions.Ok);
        box.CloseAfterSelection = true;
        box.OnOkClicked += GoToNextStep;
        foreach (var control in (Component?[])[menu.CarSelector.Carousel.NextButton, menu.MultiPriceBox.GetCurrencyBox(CurrencyType.Soft)])
            if (control.Exists() && control.Object.IsActive) TutorialManager.PointToObject(control.Get<Rect>()!, box.ContentRoot);
    }
}

/// <summary>Lets the player choose, and congratulates him on his first car once he has seen it.</summary>
sealed class FirstCarPurchaseStepP1S3() : TutorialStep("FCP_P1S3", typeof(GarageMenu))
{
    /// <summary>As long as the garage says which car was taken.</summary>
    const double LookingTime = 1.6;

    double seen;

    protected internal override void OnActivated()
    {
        base.OnActivated();
        seen = 0;
        if (!GarageMenu.Instance.Exists()) TutorialManager.StopTutorial();
    }

    protected internal override void Update()
    {
        base.Update();
        if (!IsInCorrectContext || MessageBox.Exists() || GarageModule.Instance is not { CarSlots.CarSlots.Count: > 0 }) return;
        seen += Clock.UnscaledDelta;
        if (seen < LookingTime || ShowMessage().OrNull() is not { } box) return;
        box.SetOptions(TutorialMessageBoxOptions.Ok);
        box.CloseAfterSelection = true;
        box.OnButtonClicked += TutorialManager.StopTutorial;
    }
}
