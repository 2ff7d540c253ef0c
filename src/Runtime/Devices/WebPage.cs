using Runtime.Drawing;
using static SDL.SDL3;

namespace Runtime.Devices;

/// <summary>Shows pages in the player's browser.</summary>
public static class WebPage
{
    /// <summary>Also raised without a window, where nothing opens.</summary>
    public static event Action<string>? Opened;

    /// <summary>Only whole addresses of the web: any other could start a program on the player's machine.</summary>
    public static bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme != Uri.UriSchemeHttp && page.Scheme != Uri.UriSchemeHttps)
        {
            Log.Warning($"Not the address of a web page: \"{address}\"");
            return false;
        }
        Opened?.Invoke(page.AbsoluteUri);
        if (!GameWindow.IsOpen || SDL_OpenURL(page.AbsoluteUri)) return true;
        Log.Warning($"{page.AbsoluteUri} can't be opened: {SDL_GetError()}");
        return false;
    }
}
