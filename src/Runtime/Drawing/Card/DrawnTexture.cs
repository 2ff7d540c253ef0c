using Silk.NET.OpenGL;

namespace Runtime.Drawing;

/// <summary>A texture on the graphics card that is drawn to: a picture, light, or the depth of a shadow map.</summary>
sealed unsafe class DrawnTexture : CardMemory
{
    readonly uint texture;

    /// <param name="isCompared">Depth is asked for as lit or not; otherwise it is read as a number.</param>
    public DrawnTexture(int width, int height, InternalFormat format, bool isCompared = true)
    {
        (Width, Height) = (width, height);
        bool isDepth = format == InternalFormat.DepthComponent24;
        Gl.BindTexture(TextureTarget.Texture2D, texture = Gl.GenTexture());
        Gl.TexImage2D(TextureTarget.Texture2D, 0, format, (uint)width, (uint)height, 0, isDepth ? PixelFormat.DepthComponent : PixelFormat.Rgba, PixelType.Float, null);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.LinearMipmapLinear);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 0);
        if (isDepth && isCompared) Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)TextureCompareMode.CompareRefToTexture);
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, Frame = Gl.GenFramebuffer());
        Attach(isDepth ? FramebufferAttachment.DepthAttachment : FramebufferAttachment.ColorAttachment0);
        if (isDepth) Gl.DrawBuffer(DrawBufferMode.None);
    }

    public uint Frame { get; }
    public int Width { get; }
    public int Height { get; }

    /// <summary>The same one again, as long as it fits.</summary>
    public static DrawnTexture Of(ref DrawnTexture? known, int width, int height, InternalFormat format)
    {
        if (known is not { IsUsable: true } || (known.Width, known.Height) != (width, height))
        {
            known?.Release();
            known = new(width, height, format);
        }
        known.Touch();
        return known;
    }

    public void BeginDraw()
    {
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, Frame);
        Gl.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    /// <summary>What is drawn to the bound frame lands here.</summary>
    public void Attach(FramebufferAttachment place = FramebufferAttachment.ColorAttachment0) =>
        Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, place, TextureTarget.Texture2D, texture, 0);

    public void Bind(int unit = 0)
    {
        Gl.ActiveTexture(TextureUnit.Texture0 + unit);
        Gl.BindTexture(TextureTarget.Texture2D, texture);
        Gl.ActiveTexture(TextureUnit.Texture0);
    }

    /// <summary>Adds ever smaller and softer copies.</summary>
    public void MakeSmaller()
    {
        Gl.BindTexture(TextureTarget.Texture2D, texture);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 16);
        Gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    /// <summary>Takes over the picture of another frame, shrunk to its own size.</summary>
    public void CopyFrom(uint otherFrame, int width, int height, ClearBufferMask part = ClearBufferMask.ColorBufferBit)
    {
        Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, otherFrame);
        Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, Frame);
        Gl.BlitFramebuffer(0, 0, width, height, 0, 0, Width, Height, part, part == ClearBufferMask.DepthBufferBit ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear);
    }

    /// <summary>Lays it over the whole screen, the first row at the top.</summary>
    public void CopyToScreen(int width, int height)
    {
        Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Frame);
        Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        Gl.BlitFramebuffer(0, 0, Width, Height, 0, height, width, 0, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
    }

    protected override void Free()
    {
        Gl.DeleteFramebuffer(Frame);
        Gl.DeleteTexture(texture);
    }
}
