using Silk.NET.OpenGL;

namespace Runtime.Drawing;

/// <summary>How far the sun's light gets, seen from the sun.</summary>
sealed unsafe class ShadowMap : CardMemory
{
    static ShadowMap? current;

    readonly int size;
    readonly uint frame, texture;

    ShadowMap(int size)
    {
        this.size = size;
        Gl.BindTexture(TextureTarget.Texture2D, texture = Gl.GenTexture());
        Gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)size, (uint)size, 0, PixelFormat.DepthComponent, PixelType.Float, null);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)TextureCompareMode.CompareRefToTexture);
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame = Gl.GenFramebuffer());
        Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, texture, 0);
        Gl.DrawBuffer(DrawBufferMode.None);
    }

    public static ShadowMap Of(int size)
    {
        if (current is not { IsUsable: true } || current.size != size) current = new(size);
        current.Touch();
        return current;
    }

    public void BeginDraw()
    {
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        Gl.Viewport(0, 0, (uint)size, (uint)size);
        Gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    public void Bind() => Gl.BindTexture(TextureTarget.Texture2D, texture);

    protected override void Free()
    {
        Gl.DeleteFramebuffer(frame);
        Gl.DeleteTexture(texture);
    }
}
