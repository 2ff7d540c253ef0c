namespace Halcyra.Menus;

/// <summary>What the menu's file does to show and to hide it. The last step must call <see cref="TransitionHandler.StopTransition"/>.</summary>
public sealed class CustomTransitionHandler : TransitionHandler
{
    public MenuEvents TransitionEvents = new();

    protected override void StartTransitionInternal(TransitionEventArgs args) =>
        (args.IsOpening ? TransitionEvents.OnShow : TransitionEvents.OnHide).Raise();
}
