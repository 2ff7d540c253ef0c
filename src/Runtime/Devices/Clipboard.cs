using Runtime.Drawing;
using static SDL.SDL3;

namespace Runtime.Devices;

/// <summary>The system's clipboard; without a window, one of the program's own.</summary>
public static class Clipboard
{
    public static string Text
    {
        get => GameWindow.IsOpen ? SDL_GetClipboardText() ?? "" : field;
        set
        {
            field = value;
            if (GameWindow.IsOpen && !SDL_SetClipboardText(value)) Log.Warning("The text can't be copied: " + SDL_GetError());
        }
    } = "";
}
