using System.Diagnostics;
using Runtime.Devices;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Runtime.Drawing;

/// <summary>The window of the program. OpenGL belongs to the thread that opened it.</summary>
public static unsafe class GameWindow
{
    /// <summary>A second without a window, or with one that nobody sees: as many as there are physics steps.</summary>
    const int UnseenFrames = 50;

    /// <summary>So many in a row, and there is no hope for the next one.</summary>
    const int MostFailures = 50;

    static SDL_Window* window;
    static SDL_GLContextState* context;
    static GL? gl;
    static int failures;

    public static bool IsOpen => window is not null;

    /// <summary>Minimised, hidden or covered: nobody would see what is drawn.</summary>
    internal static bool IsHidden =>
        IsOpen && (SDL_GetWindowFlags(window) & (SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_OCCLUDED)) != 0;

    /// <summary>There is something to draw for.</summary>
    internal static bool CanDraw => gl is not null;

    internal static GL Gl => gl ?? throw new InvalidOperationException("There is no window to draw in.");
    internal static SDL_Window* Handle => window;

    /// <param name="isSeen">False draws without any display, for pictures and measurements.</param>
    /// <exception cref="InvalidOperationException">There is no display, or it knows no OpenGL 3.3.</exception>
    public static void Open(string title, int width = 1280, int height = 720, bool isSeen = true)
    {
        if (!isSeen) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8); // Fingers are fingers.
        Check(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO | SDL_InitFlags.SDL_INIT_GAMEPAD));
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG); // macOS wants it.
        window = SDL_CreateWindow(title, width, height,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        Check(window is not null);
        ShowIcon();
        context = SDL_GL_CreateContext(window);
        Check(context is not null);
        gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        Screen.Attach();
        SystemEvents.OpenSensor();
        if (isSeen) Terminal.Close();
    }

    /// <summary>For tests and benchmarks: everything is drawn, for a graphics card that does nothing.</summary>
    public static void OpenBlank() => gl = BlankCard.Create();

    /// <summary>
    /// Runs the program until it quits or its window is closed. That looks as it was left, unless "-size 960x540" says how
    /// large it is in this run. Without a window it does the same unseen.
    /// </summary>
    public static void Run(string title)
    {
        if (!App.IsHeadless) WindowMemory.Open(title);
        long frame = Stopwatch.GetTimestamp();
        while (!App.IsQuitting)
        {
            double seconds = Stopwatch.GetElapsedTime(frame).TotalSeconds;
            frame = Stopwatch.GetTimestamp();
            TryStep(seconds);
            if (IsOpen && !IsHidden) Present();
            WaitForCap(frame);
        }
        if (IsOpen && App.Argument("-picture") is { } path) TakeLastPicture(path);
        if (IsOpen) WindowMemory.Keep();
        App.ShutDown();
        Close();
    }

    /// <summary>A frame that fails is given up and the next one tried. When none succeeds any more the program ends in order, with everything saved.</summary>
    static void TryStep(double seconds)
    {
        try
        {
            FrameLoop.Step(seconds);
            failures = 0;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            if (++failures == MostFailures) App.Quit(1);
        }
    }

    static void TakeLastPicture(string path)
    {
        Picture.Draw();
        try { SavePicture(path); }
        catch (Exception exception) when (DiskTrouble.IsCauseOf(exception)) { Log.Error($"The picture can't be saved: {exception.Message}"); }
    }

    /// <summary>A message of the system's own, for when there is no window yet. Returns when it was read.</summary>
    public static void ShowMessage(string title, string text) => SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, title, text, null);

    /// <summary>Shows what was drawn.</summary>
    public static void Present() => SDL_GL_SwapWindow(window);

    /// <summary>Waits until the graphics card has done everything, to measure it.</summary>
    public static void Finish() => Gl.Finish();

    /// <summary>Writes what was drawn, before it is presented, to a PNG file, and makes the folder that it lies in.</summary>
    /// <param name="width">Only so much of its middle; all of it unless told otherwise.</param>
    public static void SavePicture(string path, int? width = null)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        Png.Write(path, width ?? Screen.Width, Screen.Height, ReadPicture(width));
    }

    /// <summary>What was drawn, before it is presented: red, green, blue and alpha, from the upper left.</summary>
    /// <inheritdoc cref="SavePicture"/>
    public static byte[] ReadPicture(int? width = null)
    {
        var (wide, high) = (width ?? Screen.Width, Screen.Height);
        var pixels = new byte[wide * high * 4];
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        Gl.ReadPixels<byte>((Screen.Width - wide) / 2, 0, (uint)wide, (uint)high, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        FlipRows(pixels, wide * 4);
        return pixels;
    }

    public static void Close()
    {
        if (CanDraw)
        {
            CardMemory.FreeAll();
            Picture.Forget();
        }
        if (IsOpen)
        {
            SDL_GL_DestroyContext(context);
            SDL_DestroyWindow(window);
            SDL_Quit();
        }
        window = null;
        context = null;
        gl = null;
    }

    static void ShowIcon()
    {
        var icon = SDL_LoadPNG(Path.Combine(App.FindResources(), "Icon.png"));
        SDL_SetWindowIcon(window, icon); // False where systems know none, or the file is missing.
        SDL_DestroySurface(icon);
    }

    static void WaitForCap(long frameStart)
    {
        int cap = IsHidden ? UnseenFrames : Screen.FrameCap > 0 ? Screen.FrameCap : IsOpen ? 0 : UnseenFrames;
        if (cap == 0) return;
        var left = TimeSpan.FromSeconds(1.0 / cap) - Stopwatch.GetElapsedTime(frameStart);
        if (left <= TimeSpan.Zero) return;
        if (IsOpen) SDL_DelayPrecise((ulong)left.TotalNanoseconds);
        else Thread.Sleep(left);
    }

    /// <summary>OpenGL's first row is the bottom one.</summary>
    static void FlipRows(Span<byte> pixels, int row)
    {
        var kept = new byte[row];
        for (int top = 0, bottom = pixels.Length - row; top < bottom; top += row, bottom -= row)
        {
            pixels.Slice(top, row).CopyTo(kept);
            pixels.Slice(bottom, row).CopyTo(pixels[top..]);
            kept.CopyTo(pixels[bottom..]);
        }
    }

    static void Check(bool isFine)
    {
        if (isFine) return;
        string reason = SDL_GetError() ?? "";
        Close();
        throw new InvalidOperationException("No window can be opened: " + reason);
    }
}
