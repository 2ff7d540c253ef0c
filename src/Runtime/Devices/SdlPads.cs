using SDL;
using static SDL.SDL3;

namespace Runtime.Devices;

/// <summary>Gives each gamepad or joystick one of the eight places, and passes on what it does.</summary>
sealed unsafe class SdlPads
{
    const float FullAxis = short.MaxValue;

    readonly SDL_JoystickID[] connected = new SDL_JoystickID[Pad.Places];

    public void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_JOYSTICK_ADDED: Connect(e.jdevice.which); break;
            case SDL_EventType.SDL_EVENT_JOYSTICK_REMOVED:
                if (Find(e.jdevice.which) is { } gone)
                {
                    Close(e.jdevice.which);
                    gone.Disconnect();
                    connected[PlaceOf(e.jdevice.which)] = 0;
                }
                break;

            // A gamepad sends both kinds of events; only its own kind has the same order on every make.
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION: Find(e.gaxis.which)?.MoveAxis(e.gaxis.axis, e.gaxis.value / FullAxis); break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN: Find(e.gbutton.which)?.Buttons.Press(e.gbutton.button); break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP: Find(e.gbutton.which)?.Buttons.Release(e.gbutton.button); break;
            case SDL_EventType.SDL_EVENT_JOYSTICK_AXIS_MOTION when !SDL_IsGamepad(e.jaxis.which):
                Find(e.jaxis.which)?.MoveAxis(e.jaxis.axis, e.jaxis.value / FullAxis);
                break;
            case SDL_EventType.SDL_EVENT_JOYSTICK_BUTTON_DOWN when !SDL_IsGamepad(e.jbutton.which): Find(e.jbutton.which)?.Buttons.Press(e.jbutton.button); break;
            case SDL_EventType.SDL_EVENT_JOYSTICK_BUTTON_UP when !SDL_IsGamepad(e.jbutton.which): Find(e.jbutton.which)?.Buttons.Release(e.jbutton.button); break;
        }
    }

    void Connect(SDL_JoystickID id)
    {
        if (PlaceOf(id) >= 0) return;
        string name = SDL_GetJoystickNameForID(id) ?? "";
        int free = Array.IndexOf(connected, default);
        if (free < 0)
        {
            Log.Warning($"\"{name}\" is not used: {Pad.Places} gamepads are connected already.");
            return;
        }
        if (SDL_IsGamepad(id)) SDL_OpenGamepad(id);
        else SDL_OpenJoystick(id);
        connected[free] = id;
        Input.Pads[free].Connect(name, SDL_IsGamepad(id));
    }

    static void Close(SDL_JoystickID id)
    {
        if (SDL_GetGamepadFromID(id) is var gamepad and not null) SDL_CloseGamepad(gamepad);
        else SDL_CloseJoystick(SDL_GetJoystickFromID(id));
    }

    int PlaceOf(SDL_JoystickID id) => Array.IndexOf(connected, id);

    Pad? Find(SDL_JoystickID id) => PlaceOf(id) is >= 0 and var place ? Input.Pads[place] : null;
}
