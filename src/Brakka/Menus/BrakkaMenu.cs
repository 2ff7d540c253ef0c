using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A menu below the bar that shows who plays, and what he owns.</summary>
public abstract class BrakkaMenu : Menu
{
    public bool UsePlayerProfileBar = true;

    protected override void OnGainedFocus()
    {
        base.OnGainedFocus();
        if (UsePlayerProfileBar)
        {
            BrakkaMenuManager.Instance.ShowPlayerProfileBar();
            Object.GetOrAdd<FocusArea>().Beside = PlayerProfileBar.Instance!.Object;
        }
        else if (PlayerProfileBar.Instance.OrNull() is { } bar) bar.Show = false;
    }

    /// <summary>Whoever presses Enter while he waits doesn't want to leave.</summary>
    protected void SetWaiting(bool isWaiting) => BackButton!.FocusRank = isWaiting ? FocusRank.Never : FocusRank.Last;
}
