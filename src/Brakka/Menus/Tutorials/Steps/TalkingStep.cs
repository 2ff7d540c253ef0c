using Brakka.Progression;

namespace Brakka.Menus;

/// <summary>Says something. "Next" leads on.</summary>
public abstract class TalkingStep(string id, Type? menuType) : TutorialStep(id, menuType)
{
    protected override void OnEnteredContext()
    {
        if (ShowMessage().OrNull() is not { } box) return;
        box.SetOptions(TutorialMessageBoxOptions.Ok);
        box.OnOkClicked += GoToNextStep;
        OnShown(box);
    }

    /// <summary>Here a step points at what it talks about.</summary>
    protected virtual void OnShown(TutorialMessageBox box) { }
}
