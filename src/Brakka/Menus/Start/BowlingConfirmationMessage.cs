using Halcyra.Menus;
using Runtime.Animation;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Asks beside the bowling button whether the player wants to go there.</summary>
[FindsParts]
public sealed class BowlingConfirmationMessage : Component
{
    public Animator Animator = null!;
    public HcButton YesButton = null!, NoButton = null!;
    public string ShowParameterName = "Show";

    public bool IsShowing { get; private set; }

    public void SetShow(bool show)
    {
        IsShowing = show;
        Animator.SetBool(ShowParameterName, show);
        YesButton.Interactable = NoButton.Interactable = show;
    }

    /// <summary>Whoever plays by keys is taken to the answers.</summary>
    public void Toggle()
    {
        SetShow(!IsShowing);
        if (IsShowing) Object.GetInParents<FocusArea>().OrNull()?.Focus(YesButton);
    }

    protected override void OnCreate()
    {
        SetShow(false);
        YesButton.OnClick.Add(_ => PlayMinigamesMenu.StartBowlingMinigame());
        NoButton.OnClick.Add(_ => SetShow(false));
    }
}
