using Silk.NET.OpenGL;

namespace Runtime.Drawing;

/// <summary>A texture that a camera draws to.</summary>
public sealed class PictureTexture : Texture
{
    PictureMemory? memory;

    public PictureTexture() : this(512, 512) { }
    public PictureTexture(int width, int height) : base(width, height) { }

    internal override void Bind(int unit, bool isTiled = false) => OnCard.Bind(unit);

    internal void BeginDraw() => OnCard.BeginDraw();

    PictureMemory OnCard
    {
        get
        {
            if (memory is not { IsUsable: true }) memory = new(Width, Height);
            memory.Touch();
            return memory;
        }
    }

    sealed unsafe class PictureMemory : CardMemory
    {
        readonly uint frame, texture;

        public PictureMemory(int width, int height)
        {
            Gl.BindTexture(TextureTarget.Texture2D, texture = Gl.GenTexture());
            Gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
            Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
            Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
            Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
            Gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame = Gl.GenFramebuffer());
            Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);
        }

        public void BeginDraw() => Gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);

        public void Bind(int unit)
        {
            Gl.ActiveTexture(TextureUnit.Texture0 + unit);
            Gl.BindTexture(TextureTarget.Texture2D, texture);
            Gl.ActiveTexture(TextureUnit.Texture0);
        }

        protected override void Free()
        {
            Gl.DeleteFramebuffer(frame);
            Gl.DeleteTexture(texture);
        }
    }
}
