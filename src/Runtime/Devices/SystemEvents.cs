using System.Numerics;
using Runtime.Drawing;
using SDL;
using static SDL.SDL3;

namespace Runtime.Devices;

/// <summary>Passes on what the system tells the window.</summary>
static unsafe class SystemEvents
{
    const float Gravity = 9.80665f;

    static readonly SdlPads pads = new();
    static readonly Dictionary<SDL_FingerID, int> fingers = [];

    public static void Poll()
    {
        if (!GameWindow.IsOpen) return;
        SDL_Event e;
        while (SDL_PollEvent(&e)) Handle(e);
    }

    public static void AskForText(bool wanted)
    {
        if (!GameWindow.IsOpen) return;
        if (wanted) SDL_StartTextInput(GameWindow.Handle);
        else SDL_StopTextInput(GameWindow.Handle);
    }

    public static void LockMouse(bool isLocked)
    {
        if (GameWindow.IsOpen) SDL_SetWindowRelativeMouseMode(GameWindow.Handle, isLocked);
    }

    public static void ShowMouse(bool isVisible)
    {
        if (!GameWindow.IsOpen) return;
        if (isVisible) SDL_ShowCursor();
        else SDL_HideCursor();
    }

    /// <summary>Acceleration comes from the first sensor for it, if the machine has one.</summary>
    public static void OpenSensor()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_SENSOR)) return;
        using var sensors = SDL_GetSensors();
        for (int i = 0; i < (sensors?.Count ?? 0); i++)
            if (SDL_GetSensorTypeForID(sensors![i]) == SDL_SensorType.SDL_SENSOR_ACCEL && SDL_OpenSensor(sensors[i]) is not null) return;
    }

    static void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT: App.Quit(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_SAFE_AREA_CHANGED
                or SDL_EventType.SDL_EVENT_DISPLAY_ORIENTATION:
                Screen.ReadSize();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED: App.ChangeFocus(true); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Input.ReleaseAll();
                fingers.Clear();
                App.ChangeFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_DID_ENTER_BACKGROUND: App.ChangePause(true); break;
            case SDL_EventType.SDL_EVENT_DID_ENTER_FOREGROUND: App.ChangePause(false); break;

            case SDL_EventType.SDL_EVENT_KEY_DOWN when IsFullScreenKey(e.key):
                if (!e.key.repeat) Screen.SwitchFullScreen();
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN: Input.Keyboard.Press(SdlKeys.Find(e.key.scancode), SdlKeys.LetterOf(e.key.key)); break;
            case SDL_EventType.SDL_EVENT_KEY_UP: Input.Keyboard.Release(SdlKeys.Find(e.key.scancode)); break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: Input.Keyboard.Type(e.text.GetText() ?? ""); break;

            case SDL_EventType.SDL_EVENT_MOUSE_MOTION: Input.Mouse.Move(Pixels(e.motion.x, e.motion.y), new(e.motion.xrel, -e.motion.yrel)); break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: Input.Mouse.Turn(new(e.wheel.x, e.wheel.y)); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
                Input.Mouse.MoveTo(Pixels(e.button.x, e.button.y));
                Input.Mouse.Buttons.Press(Number(e.button.Button));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP: Input.Mouse.Buttons.Release(Number(e.button.Button)); break;

            case SDL_EventType.SDL_EVENT_FINGER_DOWN: Press(e.tfinger); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                if (fingers.TryGetValue(e.tfinger.fingerID, out int moved)) Input.Touches.MoveTo(moved, PlaceOf(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                if (fingers.Remove(e.tfinger.fingerID, out int lifted)) Input.Touches.Release(lifted);
                break;

            case SDL_EventType.SDL_EVENT_SENSOR_UPDATE: Input.Acceleration = new Vector3(e.sensor.data[0], e.sensor.data[1], e.sensor.data[2]) / Gravity; break;
            default: pads.Handle(e); break;
        }
    }

    /// <summary>F11, and Alt with Return.</summary>
    static bool IsFullScreenKey(in SDL_KeyboardEvent e) =>
        e.key == SDL_Keycode.SDLK_F11 || e.key == SDL_Keycode.SDLK_RETURN && (e.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;

    static void Press(in SDL_TouchFingerEvent touch)
    {
        int id = 0;
        while (!Input.Touches.IsFree(id)) id++;
        fingers[touch.fingerID] = id;
        Input.Touches.Press(id, PlaceOf(touch));
    }

    static Vector2 PlaceOf(in SDL_TouchFingerEvent touch) => new(touch.x * Screen.Width, (1 - touch.y) * Screen.Height);

    /// <summary>The system counts in points from the top, which are larger than pixels on fine screens.</summary>
    static Vector2 Pixels(float x, float y)
    {
        float density = SDL_GetWindowPixelDensity(GameWindow.Handle);
        return new(x * density, Screen.Height - y * density);
    }

    static int Number(SDLButton button) => button switch
    {
        SDLButton.SDL_BUTTON_LEFT => 0,
        SDLButton.SDL_BUTTON_RIGHT => 1,
        SDLButton.SDL_BUTTON_MIDDLE => 2,
        _ => (int)button - 1,
    };
}
