using Brakka.Progression;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>
/// Shows the one thing that is to be pressed now, and goes on when it was. It may still be on its way in, or be made anew
/// meanwhile. What doesn't come at all is left out: nobody is kept waiting for it.
/// </summary>
public abstract class PointingStep<T>(string id) : TutorialStep(id, typeof(T)) where T : Menu
{
    /// <summary>Seconds.</summary>
    const double Patience = 2;

    Button? shown;
    bool isPointing;
    double missingSince;

    /// <summary>None while it isn't there.</summary>
    protected abstract Button? FindTarget(T menu);

    /// <summary>There is nothing left to do here.</summary>
    protected virtual bool IsDone(T menu) => false;

    /// <summary>Each time the menu comes up.</summary>
    protected virtual void Prepare(T menu) { }

    protected virtual void OnPressed(T menu, Button target)
    {
        target.Press();
        GoToNextStep();
    }

    protected override void OnEnteredContext()
    {
        (isPointing, missingSince) = (false, Clock.UnscaledTime);
        if (GetMenu<T>().OrNull() is { } menu && !IsDone(menu)) Prepare(menu);
    }

    protected internal override void Update()
    {
        base.Update();
        if (!IsInCorrectContext || GetMenu<T>().OrNull() is not { } menu) return;
        if (IsDone(menu)) GoToNextStep();
        else if (FindTarget(menu).OrNull() is not { } target || !target.Object.IsActiveInTree) Miss();
        else if (!isPointing || target != shown) Show(menu, target);
    }

    void Show(T menu, Button target)
    {
        if (ShowMessage().OrNull() is not { } box) return;
        (shown, isPointing) = (target, true);
        box.SetOptions(TutorialMessageBoxOptions.None);
        TutorialManager.DestroyPointers();
        TutorialManager.PointToButton(target, makeSelectable: true, () =>
        {
            if (target.IsUsable && target.IsRunning) OnPressed(menu, target); // It may still slide in.
        });
    }

    void Miss()
    {
        if (isPointing)
        {
            CloseMessageBox();
            (isPointing, missingSince) = (false, Clock.UnscaledTime);
        }
        if (Clock.UnscaledTime > missingSince + Patience) LeaveOut();
    }
}
