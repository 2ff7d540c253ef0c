using Runtime.Drawing;
using SDL;
using static SDL.SDL3;

namespace Runtime.Devices;

public enum ScreenOrientation { LandscapeLeft, LandscapeRight, Portrait, PortraitUpsideDown }

public readonly record struct Resolution(int Width, int Height, float RefreshRate);

/// <summary>What the program draws on; without a window, a picture of 1920 x 1080 that nobody sees.</summary>
public static unsafe class Screen
{
    static Resolution wanted = new(1920, 1080, 60);

    /// <summary>In pixels. A minimised window keeps its last size.</summary>
    public static int Width { get; private set; } = 1920;
    public static int Height { get; private set; } = 1080;

    /// <summary>Free of notches and round corners; in pixels from the bottom left corner.</summary>
    public static Rectangle SafeArea { get; private set; } = new(0, 0, 1920, 1080);

    /// <summary>How the device is held, or else the shape of the picture.</summary>
    public static ScreenOrientation Orientation { get; private set; }

    public static bool IsFullScreen { get; private set; }

    /// <summary>That of the window when it isn't the whole screen, in the points that the system counts in.</summary>
    internal static (int Width, int Height) WindowSize { get; private set; }

    /// <summary>Pictures a second at most; -1 for no limit.</summary>
    public static int FrameCap { get; set; } = -1;

    /// <summary>How many refreshes of the screen a picture lasts; 0 doesn't wait for the screen.</summary>
    public static int VSync
    {
        get;
        set
        {
            field = value;
            if (GameWindow.IsOpen) SDL_GL_SetSwapInterval(value); // False where there is nothing to wait for.
        }
    } = 1;

    /// <summary>Keeps the screen from sleeping while nobody touches anything.</summary>
    public static bool StaysAwake
    {
        get;
        set
        {
            field = value;
            if (GameWindow.IsOpen) KeepAwake(value);
        }
    }

    /// <summary>The size of the picture, with the refresh rate of the screen it is on.</summary>
    public static Resolution Resolution => new(Width, Height, GameWindow.IsOpen && CurrentMode is var mode && mode is not null ? mode->refresh_rate : wanted.RefreshRate);

    /// <summary>What the screen offers, largest first.</summary>
    public static List<Resolution> Resolutions
    {
        get
        {
            if (!GameWindow.IsOpen) return [wanted];
            using var modes = SDL_GetFullscreenDisplayModes(SDL_GetDisplayForWindow(GameWindow.Handle));
            var found = new List<Resolution>();
            for (int i = 0; i < (modes?.Count ?? 0); i++) found.Add(new(modes![i].w, modes[i].h, modes[i].refresh_rate));
            return found.Count > 0 ? found : [Resolution];
        }
    }

    static SDL_DisplayMode* CurrentMode => SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(GameWindow.Handle));

    /// <summary>A window gets this size; a full screen the nearest that it offers. Without a window it simply is so.</summary>
    public static void SetResolution(int width, int height, bool isFullScreen, float refreshRate = 0)
    {
        (width, height) = (Math.Max(1, width), Math.Max(1, height));
        if (GameWindow.IsOpen) Apply(width, height, isFullScreen, refreshRate);
        else SetSize(width, height, new(0, 0, width, height), isFullScreen);
        if (refreshRate > 0) wanted = wanted with { RefreshRate = refreshRate };
    }

    /// <summary>Between the window and the whole screen as it is.</summary>
    public static void SwitchFullScreen()
    {
        if (!GameWindow.IsOpen) return;
        SDL_SetWindowFullscreenMode(GameWindow.Handle, null);
        SDL_SetWindowFullscreen(GameWindow.Handle, !IsFullScreen);
        SDL_SyncWindow(GameWindow.Handle);
        ReadSize();
    }

    /// <summary>Takes over what was set before there was a window.</summary>
    internal static void Attach()
    {
        VSync = VSync;
        KeepAwake(StaysAwake);
        ReadSize();
    }

    internal static void ReadSize()
    {
        int width, height;
        if (!SDL_GetWindowSizeInPixels(GameWindow.Handle, &width, &height) || width <= 0 || height <= 0) return;
        SDL_Rect safe;
        float density = SDL_GetWindowPixelDensity(GameWindow.Handle);
        bool hasSafeArea = SDL_GetWindowSafeArea(GameWindow.Handle, &safe) && safe is { w: > 0, h: > 0 };
        SetSize(width, height, hasSafeArea
            ? new(safe.x * density, height - (safe.y + safe.h) * density, safe.w * density, safe.h * density)
            : new(0, 0, width, height), SDL_GetWindowFlags(GameWindow.Handle).HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN));
        if (!IsFullScreen) WindowSize = ((int)(width / density), (int)(height / density));
    }

    static void SetSize(int width, int height, Rectangle safeArea, bool isFullScreen)
    {
        (Width, Height, SafeArea, IsFullScreen) = (width, height, safeArea, isFullScreen);
        var held = GameWindow.IsOpen ? SDL_GetCurrentDisplayOrientation(SDL_GetDisplayForWindow(GameWindow.Handle)) : default;
        Orientation = (held, height > width) switch
        {
            (SDL_DisplayOrientation.SDL_ORIENTATION_LANDSCAPE_FLIPPED, false) => ScreenOrientation.LandscapeRight,
            (SDL_DisplayOrientation.SDL_ORIENTATION_PORTRAIT_FLIPPED, true) => ScreenOrientation.PortraitUpsideDown,
            (_, true) => ScreenOrientation.Portrait,
            _ => ScreenOrientation.LandscapeLeft,
        };
    }

    static void Apply(int width, int height, bool isFullScreen, float refreshRate)
    {
        SDL_DisplayMode mode;
        bool isOffered = SDL_GetClosestFullscreenDisplayMode(SDL_GetDisplayForWindow(GameWindow.Handle), width, height, refreshRate, true, &mode);
        SDL_SetWindowFullscreenMode(GameWindow.Handle, isFullScreen && isOffered ? &mode : null);
        SDL_SetWindowFullscreen(GameWindow.Handle, isFullScreen);
        float density = SDL_GetWindowPixelDensity(GameWindow.Handle);
        if (!isFullScreen) SDL_SetWindowSize(GameWindow.Handle, (int)(width / density), (int)(height / density));
        SDL_SyncWindow(GameWindow.Handle);
        ReadSize();
    }

    static void KeepAwake(bool isAwake)
    {
        if (isAwake) SDL_DisableScreenSaver();
        else SDL_EnableScreenSaver();
    }
}
