using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>The profile is on its way. Who has waited long enough goes on without it.</summary>
public sealed class LoadingProfileMenu : Menu
{
    public HcButton ContinueButton = null!;

    /// <summary>Seconds until the player may go on.</summary>
    public float Patience = 7;

    protected override void OnCreate()
    {
        base.OnCreate();
        SupportsBackButton = UseBackToClose = ContinueButton.Object.IsActive = false;
        StartRoutine(OfferToContinue());
    }

    IEnumerator<Wait> OfferToContinue()
    {
        yield return Wait.RealSeconds(Patience);
        ContinueButton.Object.IsActive = true;
    }
}
