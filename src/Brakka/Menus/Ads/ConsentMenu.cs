using Brakka.Commerce;
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Asks whether ads may look at how one plays. Both answers are alike, and the first press says no.</summary>
[InitialisedAtStart]
public sealed class ConsentMenu : Menu
{
    public HcButton YesButton = null!, NoButton = null!;

    HouseConsentForm? form;

    static ConsentMenu() => HouseConsentForm.OnQuestionWanted += Ask;

    protected override void OnCreate()
    {
        base.OnCreate();
        SupportsBackButton = false;
        YesButton.OnClick.Add(_ => Answer(true));
        NoButton.OnClick.Add(_ => Answer(false));
    }

    static void Ask(HouseConsentForm form)
    {
        if (MenuManager.ActivateMenu<ConsentMenu>().OrNull() is not { } menu) return;
        menu.form = form;
        form.OnDismissed += () => { if (menu.Exists()) menu.Close(); };
    }

    void Answer(bool hasConsented)
    {
        form.OrNull()?.Answer(hasConsented);
        Close();
    }
}
