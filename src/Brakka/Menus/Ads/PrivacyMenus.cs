using Halcyra.Commerce;
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>What becomes of the player's data. He goes on when he agrees.</summary>
[InitialisedAtStart]
public sealed class PrivacyPolicyMenu : Menu
{
    public Checkbox AgreeCheckbox = null!;
    public HcButton ContinueButton = null!, OpenPolicyButton = null!;

    /// <summary>The whole policy; its button hides while there is no such page.</summary>
    public string PolicyAddress = "";

    /// <summary>For whoever opened the menu.</summary>
    public Action? ContinueButtonClick { get; set; }

    static PrivacyPolicyMenu() => PrivacyPolicyOption.OnPromptWanted += onAgreed =>
    {
        if (MenuManager.ActivateMenu<PrivacyPolicyMenu>().OrNull() is { } menu) menu.ContinueButtonClick = onAgreed;
    };

    protected override void OnCreate()
    {
        base.OnCreate();
        OpenPolicyButton.Object.IsActive = PolicyAddress != "";
        OpenPolicyButton.OnClick.Add(_ => Web.Open(PolicyAddress));
        AgreeCheckbox.OnValueChanged += _ => UpdateContinueButton();
        ContinueButton.OnClick.Add(_ => Continue());
        UpdateContinueButton();
    }

    void UpdateContinueButton() => ContinueButton.Interactable = AgreeCheckbox.IsChecked;

    void Continue()
    {
        Close();
        ContinueButtonClick.SafeInvoke();
    }
}

/// <summary>Explains a question that the system itself is about to ask.</summary>
public sealed class AttMenu : Menu
{
    public HcButton NextButton = null!;

    public Action? NextButtonClicked { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        SupportsBackButton = false;
        NextButton.OnClick.Add(_ => ShowPrompt());
    }

    void ShowPrompt()
    {
        NextButton.Interactable = false;
        Close();
        NextButtonClicked.SafeInvoke();
    }
}
