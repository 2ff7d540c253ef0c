using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Stands for the moment in which a store asks for a review. Nothing opens it yet.</summary>
public sealed class AskForReviewMenu : Menu
{
    const float Time = 0.5f;

    protected override void OnCreate()
    {
        base.OnCreate();
        HidePreviousMenu = false;
    }

    protected override void OnStart()
    {
        base.OnStart();
        StartRoutine(CloseSoon());
    }

    IEnumerator<Wait> CloseSoon()
    {
        yield return Wait.Seconds(Time);
        Close();
    }
}
