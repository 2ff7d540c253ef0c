using Halcyra.Commerce;
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Asks who signs in on this machine for the first time: somebody new, or one who has a code.</summary>
public sealed class AccountMenu : Menu
{
    public HcButton NewAccountButton = null!, CodeButton = null!;

    readonly bool wasAsked = AccountClient.Instance.IsAsking;

    protected override void OnCreate()
    {
        base.OnCreate();
        NewAccountButton.OnClick.Add(_ => MenuManager.ActivateMenu<NewAccountMenu>());
        CodeButton.OnClick.Add(_ => MenuManager.ActivateMenu<AccountCodeMenu>());
    }

    /// <summary>Signed in, it is done, and what lies above it too.</summary>
    protected override void Tick()
    {
        base.Tick();
        if (wasAsked && !AccountClient.Instance.IsAsking) Close();
    }

    protected override void OnBackPressed()
    {
        base.OnBackPressed();
        AccountClient.Instance.Cancel();
    }
}
