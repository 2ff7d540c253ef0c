using Runtime.Networking;
using Runtime.Sound;
using Runtime.Ui;

namespace Halcyra.Core;

public static class ComponentExtensions
{
    /// <inheritdoc cref="SceneObjectExtensions.TryAddComponent"/>
    public static T TryAddComponent<T>(this Component component) where T : Component, new() => component.Object.TryAddComponent<T>();

    /// <inheritdoc cref="SceneObjectExtensions.IsAsset"/>
    public static bool IsAsset(this Component component) => component.Object.IsAsset();
}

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

public static class AudioSourceExtensions
{
    /// <summary>Starts or stops it; one that plays already goes on.</summary>
    public static void SetPlaying(this SoundSource source, bool play)
    {
        if (source.IsPlaying == play) return;
        if (play) source.Play();
        else source.Stop();
    }
}

public static class NetworkConnectionExtensions
{
    /// <summary>Milliseconds to the other end and back; 0 within a process and without a connection.</summary>
    public static int GetRttMs(this Connection? connection) => connection?.RoundTripMilliseconds ?? 0;
}
