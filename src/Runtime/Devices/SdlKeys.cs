using SDL;

namespace Runtime.Devices;

/// <summary>Keys are places: that of W lies above that of S, whatever is printed on them.</summary>
static class SdlKeys
{
    static readonly Dictionary<SDL_Scancode, Key> byPlace = new()
    {
        [SDL_Scancode.SDL_SCANCODE_UP] = Key.UpArrow, [SDL_Scancode.SDL_SCANCODE_DOWN] = Key.DownArrow,
        [SDL_Scancode.SDL_SCANCODE_LEFT] = Key.LeftArrow, [SDL_Scancode.SDL_SCANCODE_RIGHT] = Key.RightArrow,
        [SDL_Scancode.SDL_SCANCODE_RETURN] = Key.Return, [SDL_Scancode.SDL_SCANCODE_ESCAPE] = Key.Escape,
        [SDL_Scancode.SDL_SCANCODE_AC_BACK] = Key.Escape, // The back button of a phone.
        [SDL_Scancode.SDL_SCANCODE_BACKSPACE] = Key.Backspace, [SDL_Scancode.SDL_SCANCODE_TAB] = Key.Tab,
        [SDL_Scancode.SDL_SCANCODE_SPACE] = Key.Space, [SDL_Scancode.SDL_SCANCODE_INSERT] = Key.Insert,
        [SDL_Scancode.SDL_SCANCODE_DELETE] = Key.Delete, [SDL_Scancode.SDL_SCANCODE_HOME] = Key.Home,
        [SDL_Scancode.SDL_SCANCODE_END] = Key.End, [SDL_Scancode.SDL_SCANCODE_PAGEUP] = Key.PageUp,
        [SDL_Scancode.SDL_SCANCODE_PAGEDOWN] = Key.PageDown,
        [SDL_Scancode.SDL_SCANCODE_LSHIFT] = Key.LeftShift, [SDL_Scancode.SDL_SCANCODE_RSHIFT] = Key.RightShift,
        [SDL_Scancode.SDL_SCANCODE_LCTRL] = Key.LeftControl, [SDL_Scancode.SDL_SCANCODE_RCTRL] = Key.RightControl,
        [SDL_Scancode.SDL_SCANCODE_LALT] = Key.LeftAlt, [SDL_Scancode.SDL_SCANCODE_RALT] = Key.RightAlt,
        [SDL_Scancode.SDL_SCANCODE_LGUI] = Key.LeftCommand, [SDL_Scancode.SDL_SCANCODE_RGUI] = Key.RightCommand,
        [SDL_Scancode.SDL_SCANCODE_CAPSLOCK] = Key.CapsLock, [SDL_Scancode.SDL_SCANCODE_GRAVE] = Key.BackQuote,
        [SDL_Scancode.SDL_SCANCODE_MINUS] = Key.Minus, [SDL_Scancode.SDL_SCANCODE_EQUALS] = Key.Equals,
        [SDL_Scancode.SDL_SCANCODE_LEFTBRACKET] = Key.LeftBracket, [SDL_Scancode.SDL_SCANCODE_RIGHTBRACKET] = Key.RightBracket,
        [SDL_Scancode.SDL_SCANCODE_BACKSLASH] = Key.Backslash, [SDL_Scancode.SDL_SCANCODE_SEMICOLON] = Key.Semicolon,
        [SDL_Scancode.SDL_SCANCODE_APOSTROPHE] = Key.Quote, [SDL_Scancode.SDL_SCANCODE_COMMA] = Key.Comma,
        [SDL_Scancode.SDL_SCANCODE_PERIOD] = Key.Period, [SDL_Scancode.SDL_SCANCODE_SLASH] = Key.Slash,
        [SDL_Scancode.SDL_SCANCODE_KP_0] = Key.Keypad0, [SDL_Scancode.SDL_SCANCODE_KP_PERIOD] = Key.KeypadPeriod,
        [SDL_Scancode.SDL_SCANCODE_KP_DIVIDE] = Key.KeypadDivide, [SDL_Scancode.SDL_SCANCODE_KP_MULTIPLY] = Key.KeypadMultiply,
        [SDL_Scancode.SDL_SCANCODE_KP_MINUS] = Key.KeypadMinus, [SDL_Scancode.SDL_SCANCODE_KP_PLUS] = Key.KeypadPlus,
        [SDL_Scancode.SDL_SCANCODE_KP_ENTER] = Key.KeypadEnter, [SDL_Scancode.SDL_SCANCODE_PRINTSCREEN] = Key.Print,
        [SDL_Scancode.SDL_SCANCODE_SCROLLLOCK] = Key.ScrollLock, [SDL_Scancode.SDL_SCANCODE_PAUSE] = Key.Pause,
        [SDL_Scancode.SDL_SCANCODE_NUMLOCKCLEAR] = Key.NumLock, [SDL_Scancode.SDL_SCANCODE_APPLICATION] = Key.Menu,
        [SDL_Scancode.SDL_SCANCODE_0] = Key.Alpha0,
    };

    /// <summary>The letter that is printed on a key, if any.</summary>
    public static Key LetterOf(SDL_Keycode printed) => (int)printed is >= 'a' and <= 'z' and var letter ? Key.A + (letter - 'a') : Key.None;

    public static Key Find(SDL_Scancode place) => place switch
    {
        >= SDL_Scancode.SDL_SCANCODE_A and <= SDL_Scancode.SDL_SCANCODE_Z => Key.A + (place - SDL_Scancode.SDL_SCANCODE_A),
        >= SDL_Scancode.SDL_SCANCODE_1 and <= SDL_Scancode.SDL_SCANCODE_9 => Key.Alpha1 + (place - SDL_Scancode.SDL_SCANCODE_1),
        >= SDL_Scancode.SDL_SCANCODE_F1 and <= SDL_Scancode.SDL_SCANCODE_F12 => Key.F1 + (place - SDL_Scancode.SDL_SCANCODE_F1),
        >= SDL_Scancode.SDL_SCANCODE_KP_1 and <= SDL_Scancode.SDL_SCANCODE_KP_9 => Key.Keypad1 + (place - SDL_Scancode.SDL_SCANCODE_KP_1),
        _ => byPlace.GetValueOrDefault(place),
    };
}
