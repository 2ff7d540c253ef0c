using SDL;
using Runtime.Drawing;
using static SDL.SDL3;

namespace Runtime.Devices;

/// <summary>What the program draws on; without a window, a picture of 1920 x 1080 that nobody sees.</summary>
public static unsafe class Screen
{
    /// <summary>In pixels.</summary>
    public static int Width { get; private set; } = 1920;
    public static int Height { get; private set; } = 1080;

    /// <summary>A minimised window keeps its last size.</summary>
    internal static void ReadSize()
    {
        int width, height;
        if (SDL_GetWindowSizeInPixels(GameWindow.Handle, &width, &height) && width > 0 && height > 0) (Width, Height) = (width, height);
    }
}
