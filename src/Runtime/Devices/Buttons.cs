namespace Runtime.Devices;

/// <summary>Buttons of a device by number. Down and up are flags of one frame, and both may fall into the same one.</summary>
public sealed class Buttons(int count)
{
    [Flags]
    enum State : byte { None, Held = 1, Down = 2, Up = 4, Used = 8 }

    readonly State[] states = new State[count];

    public int Count => count;

    /// <summary>One of them was pressed in this frame.</summary>
    public bool AreTouched => Array.Exists(states, static state => (state & State.Down) != 0);

    public bool IsHeld(int button) => Has(button, State.Held);
    public bool IsDown(int button) => Has(button, State.Down);
    public bool IsUp(int button) => Has(button, State.Up);

    /// <summary>Whoever acts on a press can mark it, so that others, who read the same button, leave it alone in this frame.</summary>
    public void Use(int button)
    {
        if (IsKnown(button)) states[button] |= State.Used;
    }

    public bool IsUsed(int button) => Has(button, State.Used);

    public void Press(int button)
    {
        if (IsKnown(button) && !IsHeld(button)) states[button] |= State.Held | State.Down;
    }

    public void Release(int button)
    {
        if (IsHeld(button)) states[button] = states[button] & ~State.Held | State.Up;
    }

    public void ReleaseAll()
    {
        for (int i = 0; i < count; i++) Release(i);
    }

    internal void EndFrame()
    {
        for (int i = 0; i < count; i++) states[i] &= State.Held;
    }

    bool Has(int button, State state) => IsKnown(button) && (states[button] & state) != 0;

    bool IsKnown(int button) => (uint)button < (uint)count;
}
