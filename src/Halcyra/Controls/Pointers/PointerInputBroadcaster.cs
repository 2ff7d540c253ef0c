using System.Numerics;
using Runtime.Devices;
using Runtime.Ui;

namespace Halcyra.Controls;

/// <summary>
/// Catches what pointers do on its rectangle, behind all controls, and offers it to one listener after the other until one
/// of them needs it.
/// </summary>
public sealed class PointerInputBroadcaster : Component, IPointerDown, IPointerUp, IBeginDrag, IDrag, IEndDrag
{
    static readonly PointerInputEvent inputEvent = new();

    public InputBroadcasterTestSettings TestSettings = new();

    readonly List<PointerInputListener> listeners = [], called = [];
    double lastTicksMeasurement = double.MinValue;
    int dragTicks;

    /// <summary>The youngest.</summary>
    public static PointerInputBroadcaster? Instance { get; private set; }

    /// <summary>Drags in the last second that was counted.</summary>
    public int DragTickRate { get; private set; }

    /// <summary>After the listeners, whether one of them needed it or not.</summary>
    public event Action<PointerInputEvent>? OnInput;

    public static Vector2 ScreenToViewport(Vector2 screenPosition) => screenPosition / new Vector2(Screen.Width, Screen.Height);

    public void BroadcastInputEvent(PointerInputEventOrigin origin, PointerEvent data)
    {
        int fingers = TestSettings is { EnableTesting: true, SimulateMultipleFingers: true } ? TestSettings.TotalSimulatedFingers : 1;
        for (int i = 0; i < fingers; i++)
        {
            (inputEvent.PointerId, inputEvent.Origin, inputEvent.EventData, inputEvent.IsConsumed) = (data.PointerId + i, origin, data, false);
            inputEvent.ViewportPosition = ScreenToViewport(data.Position) + new Vector2(TestSettings.FingerPadding * i, 0);
            Deliver();
            OnInput.InvokeEach(inputEvent);
        }
    }

    internal void AddListener(PointerInputListener listener)
    {
        int behind = listeners.FindIndex(other => other.Priority > listener.Priority);
        listeners.Insert(behind < 0 ? listeners.Count : behind, listener);
    }

    internal void RemoveListener(PointerInputListener listener) => listeners.Remove(listener);

    /// <summary>To those who listen now: one of them may bring others, or leave.</summary>
    void Deliver()
    {
        called.Clear();
        called.AddRange(listeners);
        for (int i = 0; i < called.Count && !inputEvent.IsConsumed; i++)
            try
            {
                if (called[i].IsListening) called[i].ProcessInputEvent(inputEvent);
            }
            catch (Exception exception) { HcDebug.LogException(exception, called[i]); }
    }

    void IPointerDown.OnPointerDown(PointerEvent? pointer) => BroadcastInputEvent(PointerInputEventOrigin.PointerDown, pointer!);
    void IPointerUp.OnPointerUp(PointerEvent? pointer) => BroadcastInputEvent(PointerInputEventOrigin.PointerUp, pointer!);
    void IBeginDrag.OnBeginDrag(PointerEvent? pointer) => BroadcastInputEvent(PointerInputEventOrigin.BeginDrag, pointer!);
    void IEndDrag.OnEndDrag(PointerEvent? pointer) => BroadcastInputEvent(PointerInputEventOrigin.EndDrag, pointer!);

    void IDrag.OnDrag(PointerEvent? pointer)
    {
        dragTicks++;
        BroadcastInputEvent(PointerInputEventOrigin.Drag, pointer!);
    }

    protected override void OnCreate() => Instance = this;

    protected override void Tick()
    {
        if (Clock.Time - lastTicksMeasurement < 1) return;
        (DragTickRate, dragTicks, lastTicksMeasurement) = (dragTicks, 0, Clock.Time);
    }

    /// <summary>Makes several fingers of one, to try things out with a mouse.</summary>
    public sealed class InputBroadcasterTestSettings
    {
        public bool EnableTesting, SimulateMultipleFingers;
        public int TotalSimulatedFingers = 3;

        /// <summary>From one to the next, in widths of the screen.</summary>
        public float FingerPadding = 0.1f;
    }
}
