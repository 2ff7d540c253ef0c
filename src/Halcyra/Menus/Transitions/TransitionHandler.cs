/*
 * Drives one show or hide of a menu at a time. StartTransition ends the transition under way,
 * records the new one, tells the menu and the listeners, and calls PrepareForTransition. Tick then
 * waits out the delay, calls StartTransitionInternal once and UpdateTransition each frame. A
 * subclass has to call StopTransition when its animation is done; that sets the final state,
 * reports the end and, if asked to, switches the menu off.
 */
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>A show or a hide of a menu.</summary>
public readonly record struct TransitionEventArgs(TransitionHandler TransitionHandler, bool IsOpening);

/// <summary>Shows and hides the menu on its object, in real time: also while the game is paused.</summary>
public abstract class TransitionHandler : Component
{
    /// <summary>Seconds before the animation begins.</summary>
    public float ShowDelay, HideDelay;

    double startTime;
    bool isStartPending, isUpdating;

    public event Action? OnTransitionStarted;
    public event Action? OnTransitionStopped;

    public Menu Menu { get; private set; } = null!;
    protected Rect RectTransform => Menu.RectTransform;
    public TransitionEventArgs EventArgs { get; set; }

    /// <summary>The menu is switched off when the transition ends.</summary>
    public bool HideOnFinish { get; private set; }
    public bool IsTransitioning { get; private set; }

    /// <summary>Shown, or on the way there.</summary>
    public bool IsShowing { get; private set; }

    protected override void OnCreate() => Menu = Get<Menu>()!;

    public void StartTransition(bool show, bool shouldHideOnFinish)
    {
        // IsShowing changes as soon as a transition starts, so asking again for the direction
        // already under way does nothing, and HideOnFinish keeps its value.
        if (IsShowing == show) return;
        // Must come before the new values are set: the old transition ends with its own EventArgs
        // and HideOnFinish. That may switch the menu off, which is why it is activated only
        // afterwards.
        StopTransition();
        HideOnFinish = shouldHideOnFinish;
        ActivateMenu();
        EventArgs = new(this, show);
        ActionExtensions.SafeInvoke(show ? Menu.OnGainedFocus : Menu.OnLostFocus);
        ActionExtensions.SafeInvoke(Menu.OnTransitionStartedInternal, EventArgs);
        (isStartPending, isUpdating, IsTransitioning, IsShowing, startTime) = (true, false, true, show, Clock.UnscaledTime);
        OnTransitionStarted.InvokeEach();
        PrepareForTransition();
    }

    /// <summary>Ends the transition under way at once.</summary>
    public void StopTransition()
    {
        if (!IsTransitioning) return;
        StopTransitionInternal(EventArgs);
        (isStartPending, isUpdating, IsTransitioning) = (false, false, false);
        // The flags are cleared by now, so a listener that calls StopTransition again returns at
        // once.
        ActionExtensions.SafeInvoke(Menu.OnTransitionEndedInternal, EventArgs);
        OnTransitionStopped.InvokeEach();
        // A menu still in the stack is only switched off, to be shown again later; one that has
        // left it is destroyed.
        if (HideOnFinish) DeactivateMenu(destroyMenu: !Menu.IsStacked);
    }

    public void ActivateMenu() => Menu.Object.IsActive = true;

    protected override void Tick()
    {
        // With a ShowDelay of 0.5 and a start at 10.0, the animation begins in the first frame
        // after 10.5.
        if (isStartPending && Clock.UnscaledTime - startTime > (EventArgs.IsOpening ? ShowDelay : HideDelay))
        {
            (isStartPending, isUpdating) = (false, true);
            // May end the transition at once; isUpdating is set before this call and read after
            // it, so no update follows then.
            StartTransitionInternal(EventArgs);
        }
        if (isUpdating) UpdateTransition();
    }

    protected virtual void PrepareForTransition()
    {
        if (EventArgs.IsOpening) RectTransform.FullStretch();
    }

    protected virtual void StartTransitionInternal(TransitionEventArgs args) { }

    /// <summary>Each frame, until it ends the transition.</summary>
    protected virtual void UpdateTransition() { }

    protected virtual void StopTransitionInternal(TransitionEventArgs args)
    {
        if (args.IsOpening) RectTransform.AnchoredPosition = default;
    }

    protected virtual void DeactivateMenu(bool destroyMenu)
    {
        Menu.Object.IsActive = false;
        if (destroyMenu) Menu.Destroy();
    }
}

/// <summary>Shows and hides at once.</summary>
public sealed class DefaultTransitionHandler : TransitionHandler
{
    protected override void PrepareForTransition()
    {
        base.PrepareForTransition();
        RectTransform.AnchoredPosition = default;
    }

    protected override void StartTransitionInternal(TransitionEventArgs args) => StopTransition();
}
