using System.Numerics;
using Silk.NET.OpenGL;

namespace Runtime.Drawing;

/// <summary>The buffers that a camera's picture is made in, before it becomes colours of the screen.</summary>
sealed unsafe class SceneTarget : CardMemory
{
    static readonly Dictionary<(int, int, int), SceneTarget> known = [];

    readonly int width, height;
    readonly uint drawn, resolved, color, depth, picture;

    SceneTarget(int width, int height, int samples)
    {
        (this.width, this.height) = (width, height);
        Gl.BindTexture(TextureTarget.Texture2D, picture = Gl.GenTexture());
        Gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba16f, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.Float, null);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.LinearMipmapNearest);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, resolved = Gl.GenFramebuffer());
        Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, picture, 0);
        drawn = resolved;
        if (samples > 1)
        {
            Gl.BindFramebuffer(FramebufferTarget.Framebuffer, drawn = Gl.GenFramebuffer());
            color = AddBuffer(samples, InternalFormat.Rgba16f, FramebufferAttachment.ColorAttachment0);
        }
        depth = AddBuffer(samples > 1 ? samples : 0, InternalFormat.DepthComponent24, FramebufferAttachment.DepthAttachment);
    }

    public Vector2 Size => new(width, height);

    public static SceneTarget Of(int width, int height, int samples)
    {
        if (!known.TryGetValue((width, height, samples), out var target) || !target.IsUsable)
            known[(width, height, samples)] = target = new(width, height, samples);
        target.Touch();
        return target;
    }

    public void BeginDraw()
    {
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, drawn);
        Gl.Viewport(0, 0, (uint)width, (uint)height);
    }

    /// <summary>Leaves the finished picture as the texture of unit 0; for the glare also ever smaller ones.</summary>
    public void EndDraw(bool withGlare)
    {
        if (drawn != resolved)
        {
            Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, drawn);
            Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, resolved);
            Gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        }
        Gl.BindTexture(TextureTarget.Texture2D, picture);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, withGlare ? 16 : 0);
        if (withGlare) Gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    uint AddBuffer(int samples, InternalFormat format, FramebufferAttachment place)
    {
        uint buffer = Gl.GenRenderbuffer();
        Gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        Gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)samples, format, (uint)width, (uint)height);
        Gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
        return buffer;
    }

    protected override void Free()
    {
        Gl.DeleteFramebuffer(resolved);
        if (drawn != resolved) Gl.DeleteFramebuffer(drawn);
        Gl.DeleteRenderbuffer(color);
        Gl.DeleteRenderbuffer(depth);
        Gl.DeleteTexture(picture);
    }
}
