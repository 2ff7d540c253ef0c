using Brakka.Progression;
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Sells a new player his first car.</summary>
sealed class FirstCarPurchaseTutorial() : Tutorial("FIRST_CAR_PURCHASE", "FirstCarPurchaseMessages", GarageSteps)
{
    static readonly TutorialStep[] GarageSteps = [new FirstCarPurchaseStepP1S1(), new FirstCarPurchaseStepP1S2(), new FirstCarPurchaseStepP1S3()];

    /// <summary>Who has found another way out of the shop isn't brought back.</summary>
    protected internal override void Update()
    {
        if (MenuManager.TopMenu is MainMenu) TutorialManager.StopTutorial();
    }

    protected internal override void OnEnded(bool isCompleted)
    {
        base.OnEnded(isCompleted);
        if (GarageMenu.Instance.OrNull() is { IsStacked: true } garage) garage.Close();
        else MenuManager.ActivateMenu<MainMenu>();
    }
}
