using System.Numerics;

namespace Runtime.Devices;

public sealed class MouseState
{
    Vector2 place;

    /// <summary>Pixels from the bottom left corner of the screen. Locked, it points at the middle, where the player looks.</summary>
    public Vector2 Position => IsLocked ? new Vector2(Screen.Width, Screen.Height) / 2 : place;

    /// <summary>In this frame, as the mouse reports it: unsmoothed, and going on at the edge of the screen while locked.</summary>
    public Vector2 Movement { get; private set; }

    /// <summary>Turned in this frame; up is positive.</summary>
    public Vector2 Wheel { get; private set; }

    /// <summary>0 left, 1 right, 2 middle, then the others.</summary>
    public Buttons Buttons { get; } = new(8);

    /// <summary>Hidden and kept in the window, for looking around. Ends when the program loses the focus.</summary>
    public bool IsLocked
    {
        get;
        set
        {
            field = value;
            SystemEvents.LockMouse(value);
        }
    }

    public bool IsVisible
    {
        get;
        set
        {
            field = value;
            SystemEvents.ShowMouse(value);
        }
    } = true;

    public void MoveTo(Vector2 position) => Move(position, position - place);

    public void Move(Vector2 position, Vector2 movement)
    {
        place = position;
        Movement += movement;
    }

    public void Turn(Vector2 wheel) => Wheel += wheel;

    internal void ReleaseAll()
    {
        Buttons.ReleaseAll();
        if (IsLocked) IsLocked = false;
        if (!IsVisible) IsVisible = true;
    }

    internal void EndFrame()
    {
        Buttons.EndFrame();
        (Movement, Wheel) = (default, default);
    }
}
