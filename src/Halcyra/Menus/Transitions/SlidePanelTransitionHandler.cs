/*
 * Plays the opening or closing clip, tells the panels to show or hide, then checks them each frame
 * and ends the transition once none is still moving.
 */
using Halcyra.Devices;
using Runtime.Sound;

namespace Halcyra.Menus;

/// <summary>Slides the panels of the menu in and out.</summary>
public sealed class SlidePanelTransitionHandler : TransitionHandler
{
    public SlidePanel[] SlidePanels = [];
    public SoundClip? OpenClip, CloseClip;

    protected override void PrepareForTransition()
    {
        base.PrepareForTransition();
        foreach (var panel in SlidePanels) panel.EnsureInitialized();
    }

    protected override void StartTransitionInternal(TransitionEventArgs args)
    {
        AudioManager.PlayClip2D(args.IsOpening ? OpenClip : CloseClip);
        foreach (var panel in SlidePanels) panel.SetShow(args.IsOpening);
    }

    protected override void UpdateTransition()
    {
        // A panel that is inactive in the tree is not waited for, and without panels the first
        // update ends the transition.
        foreach (var panel in SlidePanels)
            if (panel.IsAnimating && panel.Object.IsActiveInTree) return;
        StopTransition();
    }
}
