using Runtime.Ui;

namespace Halcyra.Controls;

/// <summary>Lets keys and gamepads press what is on the screen: "bind R 'click RespawnButton'".</summary>
[InitialisedAtStart]
static class ButtonClick
{
    static readonly ConCommand click = new("click", Click, "<button name>", "Clicks a button on the screen, if a click could reach it now.");

    static void Click(string[] arguments)
    {
        if (arguments is not [var name])
        {
            click.PrintSyntaxError();
            return;
        }
        var buttons = new List<Button>();
        Scenes.Active.FindAll(buttons);
        Scenes.Lasting.FindAll(buttons);
        if (buttons.Find(button => button.Name == name && IsReachable(button)).OrNull() is { } found) UiEvents.Send(found.Object, UiEventKind.PointerClick);
    }

    /// <summary>It is there, it works, and nothing lies over its middle.</summary>
    static bool IsReachable(Button button)
    {
        if (!button.IsRunning || !button.IsUsable || EventSystem.Current.OrNull() is not { } events || button.Get<Rect>().OrNull() is not { } rect) return false;
        var hit = events.FindHit(new() { Position = rect.ToScreen(rect.Area.Min + rect.Size / 2) });
        return UiEvents.FindHandler(hit.Object, UiEventKind.PointerClick) == button.Object;
    }
}
