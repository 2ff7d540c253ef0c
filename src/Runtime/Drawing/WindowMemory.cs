using Runtime.Devices;
using SDL;
using static SDL.SDL3;

namespace Runtime.Drawing;

/// <summary>Keeps from run to run what the player made of the window.</summary>
static unsafe class WindowMemory
{
    const string WidthKey = "WindowWidth", HeightKey = "WindowHeight", FullScreenKey = "FullScreen", VSyncKey = "VSync";
    const int DefaultWidth = 1280, DefaultHeight = 720;

    /// <summary>A smaller window can hardly be found again, and a far larger one can't be opened.</summary>
    const int LeastWidth = 320, LeastHeight = 200, MostWidth = 7680, MostHeight = 4320;

    public static void Open(string title)
    {
        Screen.VSync = Preferences.GetInt(VSyncKey, Screen.VSync);
        var (width, height) = SizeOfThisRun() ?? SizeOfLastRun();
        GameWindow.Open(title, width, height);
        if (SizeOfThisRun() is not null) return;
        FitToScreen(width, height);
        if (Preferences.GetInt(FullScreenKey) == 1) Screen.SwitchFullScreen();
    }

    /// <summary>Before the window is closed.</summary>
    public static void Keep()
    {
        Preferences.Set(VSyncKey, Screen.VSync);
        if (SizeOfThisRun() is not null) return;
        Preferences.Set(WidthKey, Screen.WindowSize.Width);
        Preferences.Set(HeightKey, Screen.WindowSize.Height);
        Preferences.Set(FullScreenKey, Screen.IsFullScreen ? 1 : 0);
    }

    static (int Width, int Height)? SizeOfThisRun() =>
        App.Argument("-size")?.Split('x') is [var text, var other] && int.TryParse(text, out int width) && int.TryParse(other, out int height)
            ? (width, height)
            : null;

    static (int Width, int Height) SizeOfLastRun() =>
        (Math.Clamp(Preferences.GetInt(WidthKey, DefaultWidth), LeastWidth, MostWidth), Math.Clamp(Preferences.GetInt(HeightKey, DefaultHeight), LeastHeight, MostHeight));

    /// <summary>It may have been left on a larger screen.</summary>
    static void FitToScreen(int wantedWidth, int wantedHeight)
    {
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(GameWindow.Handle), &free)) return;
        var (width, height) = (Math.Min(wantedWidth, free.w), Math.Min(wantedHeight, free.h));
        if ((width, height) == (wantedWidth, wantedHeight)) return;
        SDL_SetWindowSize(GameWindow.Handle, width, height);
        SDL_SetWindowPosition(GameWindow.Handle, free.x + (free.w - width) / 2, free.y + (free.h - height) / 2);
        Screen.ReadSize();
    }
}
