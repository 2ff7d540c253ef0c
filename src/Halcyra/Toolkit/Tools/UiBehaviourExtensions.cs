using Runtime.Ui;

namespace Halcyra.Toolkit;

/// <summary>Listens to single events of menu elements.</summary>
public static class UiBehaviourExtensions
{
    public static EventTrigger GetEventTrigger(this Component element) => element.TryAddComponent<EventTrigger>();

    public static EventTrigger.Entry BindEvent(this Component element, UiEventKind eventType, Action<UiEvent?> callback) =>
        element.GetEventTrigger().Add(eventType, callback);

    /// <summary>Removes the first listener to this kind of event.</summary>
    public static void UnbindEvent(this Component element, UiEventKind eventType) => element.GetEventTrigger().Remove(eventType);

    public static void UnbindEvent(this Component element, EventTrigger.Entry entry) => element.GetEventTrigger().Remove(entry);
}
