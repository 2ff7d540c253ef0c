using Runtime.Devices;

namespace Runtime.Ui;

/// <summary>
/// Lets keys and gamepads use the controls of one <see cref="FocusArea"/>. Without one they press nothing. What it acts on
/// is marked as used, for those who read the same buttons later in the frame.
/// </summary>
public static class FocusKeys
{
    const float RepeatAfter = 0.4f, RepeatEvery = 0.12f;

    static readonly MenuKey up = new([Key.UpArrow], 11, 1, -1), down = new([Key.DownArrow], 12, 1, 1),
        left = new([Key.LeftArrow], 13, 0, -1), right = new([Key.RightArrow], 14, 0, 1),
        tab = new([Key.Tab]), accept = new([Key.Return, Key.KeypadEnter], 0), back = new([Key.Escape], 1),
        pageBack = new([Key.PageUp], 9), pageOn = new([Key.PageDown], 10);

    static readonly MenuKey[] all = [up, down, left, right, tab, accept, back, pageBack, pageOn];

    static bool wentBack;

    /// <summary>The controls in reach, normally those of the topmost menu.</summary>
    public static FocusArea? Area { get; set; }

    /// <summary>The player moves by keys or a gamepad, not by the mouse: then he wants to see where he is.</summary>
    public static bool AreInUse { get; private set; }

    /// <summary>True once, when the player went back in this frame.</summary>
    public static bool TakeBack() => wentBack && !(wentBack = false);

    internal static void Process(EventSystem events)
    {
        wentBack = false;
        var area = Area.OrNull() is { IsRunning: true } open ? open : null;
        foreach (var key in all) key.Read(area);
        if (Input.Mouse.Movement != default || Input.Touches.Fingers.Count > 0) AreInUse = false;
        if (!area.Exists()) return;
        area.KeepFocus(events);
        if (MustAct(up)) area.Move(events, Direction.Up, !up.IsDown);
        if (MustAct(down)) area.Move(events, Direction.Down, !down.IsDown);
        if (MustAct(left)) area.Move(events, Direction.Left, !left.IsDown);
        if (MustAct(right)) area.Move(events, Direction.Right, !right.IsDown);
        if (MustAct(tab)) area.Step(events, Input.Keyboard.HasShift ? -1 : 1);
        if (MustAct(pageBack)) area.TurnPage(-1);
        if (MustAct(pageOn)) area.TurnPage(1);
        if (accept.IsDown) UiEvents.Send(events.Selected, UiEventKind.Submit);
        wentBack = back.IsUp && !area.GoBack();
    }

    /// <summary>When it is pressed, and again and again while it is held.</summary>
    static bool MustAct(MenuKey key)
    {
        if (!key.IsDown && key.TimeHeld < key.NextRepeat) return false;
        key.NextRepeat = key.IsDown ? RepeatAfter : key.NextRepeat + RepeatEvery;
        return true;
    }

    /// <summary>One thing to do in menus, by keys, a button of any gamepad or its left stick.</summary>
    sealed class MenuKey(Key[] keys, int padButton = -1, int stickAxis = -1, int stickSide = 0)
    {
        const float StickThreshold = 0.5f;

        FocusArea? area;
        bool isHeld, beganInMenu, isTyped;

        public bool IsDown { get; private set; }
        public bool IsUp { get; private set; }
        public float TimeHeld { get; private set; }
        public float NextRepeat { get; set; }

        /// <summary>It isn't for the line that the player types into.</summary>
        bool LeavesText => keys[0] switch
        {
            Key.Tab => true,
            Key.Escape => InputField.PassesEscape,
            Key.UpArrow or Key.DownArrow => !InputField.KeepsArrows,
            _ => false,
        };

        /// <summary>A press counts only where it began: not in a menu that opened or closed by it.</summary>
        public void Read(FocusArea? now)
        {
            var (isDown, isUp, holds) = ReadKeys();
            for (int i = 0; i < Input.Pads.Count; i++)
            {
                var pad = Input.Pads[i];
                isDown |= pad.Buttons.IsDown(padButton);
                isUp |= pad.Buttons.IsUp(padButton);
                holds |= pad.Buttons.IsHeld(padButton) || pad.Axis(stickAxis) * stickSide > StickThreshold;
            }
            isDown |= holds && !isHeld;
            isUp |= !holds && isHeld;
            isHeld = holds;
            if (isDown) (area, beganInMenu, TimeHeld) = (now, now.Exists(), 0);
            else TimeHeld += Clock.UnscaledDelta;
            bool counts = now.Exists() && area == now;
            (IsDown, IsUp) = (counts && isDown, counts && isUp);
            if (!counts || !holds) TimeHeld = -1;
            if (IsDown && this != back) AreInUse = true; // Whoever moves by the mouse goes back by a key too.
            if (now.Exists() || beganInMenu && (holds || isUp)) MarkAsUsed();
        }

        /// <summary>What was pressed for a text stays with it until it is let go: Enter that ends a name presses nothing in the next menu.</summary>
        (bool IsDown, bool IsUp, bool Holds) ReadKeys()
        {
            var (isDown, isUp, holds) = (false, false, false);
            foreach (var key in keys)
            {
                isDown |= Input.Keyboard.IsDown(key);
                isUp |= Input.Keyboard.IsUp(key);
                holds |= Input.Keyboard.IsHeld(key);
            }
            bool wasTyped = isTyped;
            isTyped = holds && (isTyped || Input.Keyboard.IsTyping && !LeavesText);
            return isTyped || wasTyped || Input.Keyboard.IsTyping && !LeavesText ? default : (isDown, isUp, holds);
        }

        /// <summary>Also while it is still held after its menu has closed: otherwise "Resume" would fire the nitro.</summary>
        void MarkAsUsed()
        {
            foreach (var key in keys) Input.Keyboard.Use(key);
            for (int i = 0; i < Input.Pads.Count; i++) Input.Pads[i].Buttons.Use(padButton);
        }
    }
}
