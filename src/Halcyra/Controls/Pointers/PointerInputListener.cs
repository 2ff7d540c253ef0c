namespace Halcyra.Controls;

/// <summary>Hears what pointers do where no control lies, from the moment it starts.</summary>
public abstract class PointerInputListener : Component
{
    /// <summary>The smallest is served first.</summary>
    public int Priority = 1;

    /// <summary>None while it isn't listening.</summary>
    public PointerInputBroadcaster? Broadcaster { get; private set; }

    public bool IsListening => Broadcaster.Exists();

    public abstract void ProcessInputEvent(PointerInputEvent inputEvent);

    /// <summary>False without a broadcaster, or if it listens already.</summary>
    public bool StartListening()
    {
        if (PointerInputBroadcaster.Instance.OrNull() is { } broadcaster) return StartListening(broadcaster);
        HcDebug.LogWarning(InputManager.LogCategory, "Could not subscribe to the global input broadcaster because it could not be found.", this);
        return false;
    }

    public bool StartListening(PointerInputBroadcaster broadcaster)
    {
        if (IsListening) return false;
        Broadcaster = broadcaster;
        broadcaster.AddListener(this);
        OnListenStarted();
        return true;
    }

    public void StopListening()
    {
        if (!IsListening) return;
        Broadcaster!.RemoveListener(this);
        Broadcaster = null;
        OnListenStopped();
    }

    protected virtual void OnListenStarted() { }
    protected virtual void OnListenStopped() { }

    protected override void OnStart() => StartListening();
    protected override void OnRemoved() => StopListening();
}
