using System.Numerics;
using Runtime.Devices;
using Silk.NET.OpenGL;

namespace Runtime.Drawing;

/// <summary>Draws the picture of a frame: all cameras, one over the other.</summary>
public static class Picture
{
    static SceneRenderer? renderer;

    /// <summary>Off, frames pass without a picture. Whoever only wants a later one need not wait for those before it.</summary>
    public static bool IsWanted { get; set; } = true;

    /// <summary>How much the last frame gave the graphics card to do.</summary>
    public static int DrawCalls { get; internal set; }
    public static int Triangles { get; internal set; }

    internal static void Draw()
    {
        if (!GameWindow.CanDraw || !IsWanted) return;
        renderer ??= new();
        var gl = GameWindow.Gl;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.ClearColor(0, 0, 0, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        foreach (var probe in ReflectionProbe.Running) probe.TakeIfDue(renderer);
        (DrawCalls, Triangles) = (0, 0);
        var cameras = Camera.Running;
        for (int i = 0; i < cameras.Count; i++)
            if (!IsCovered(cameras, i)) Draw(cameras[i]);
        CardMemory.EndFrame();
    }

    internal static void Forget() => renderer = null;

    static void Draw(Camera camera)
    {
        try
        {
            camera.BeginDraw();
            if (camera.Layers != LayerMask.None || camera.Clear != Clear.None) DrawScene(camera); // Not for one that shows menus only.
            else Begin(camera);
            foreach (var overlay in camera.Overlays) overlay.Draw(camera);
            camera.EndDraw();
        }
        catch (Exception exception) { Log.Exception(exception, camera); }
    }

    static void DrawScene(Camera camera)
    {
        if (Headset.IsRendering && !camera.Target.Exists())
        {
            for (Headset.Eye = -1; Headset.Eye <= 1; Headset.Eye += 2) DrawView(camera);
            Headset.Eye = 0;
            Begin(camera); // Menus lie over both.
        }
        else DrawView(camera);
    }

    static void DrawView(Camera camera)
    {
        renderer!.DrawLight(camera);
        Begin(camera);
        renderer.Show(camera);
    }

    /// <summary>A later camera hides it, unless it draws somewhere else.</summary>
    static bool IsCovered(IReadOnlyList<Camera> cameras, int place)
    {
        var camera = cameras[place];
        for (int i = place + 1; i < cameras.Count; i++)
            if (cameras[i].Clear != Clear.None && cameras[i].Target == camera.Target && cameras[i].Viewport.Contains(camera.Viewport)) return true;
        return false;
    }

    /// <summary>Makes the camera's part of the screen, or its texture, the place to draw to.</summary>
    static void Begin(Camera camera)
    {
        var whole = new Vector2(Screen.Width, Screen.Height);
        if (camera.Target.OrNull() is { } target)
        {
            target.BeginDraw();
            whole = new(target.Width, target.Height);
        }
        else GameWindow.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        if (Headset.Eye != 0) whole = Headset.EyeSize;
        var (corner, size) = (new Vector2(camera.Viewport.X, camera.Viewport.Y) * whole, camera.Viewport.Size * whole);
        if (Headset.Eye > 0) corner.X += whole.X;
        GameWindow.Gl.Viewport((int)corner.X, (int)corner.Y, (uint)Math.Max(1, size.X), (uint)Math.Max(1, size.Y));
    }
}
