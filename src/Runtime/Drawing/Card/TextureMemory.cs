using Silk.NET.OpenGL;

namespace Runtime.Drawing;

/// <summary>A texture on the graphics card.</summary>
sealed class TextureMemory : CardMemory
{
    readonly uint id;
    int version;
    bool isTiled;

    TextureMemory(Texture texture)
    {
        Gl.BindTexture(TextureTarget.Texture2D, id = Gl.GenTexture());
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.LinearMipmapLinear);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        SetWrap(TextureWrapMode.ClampToEdge);
        Upload(texture);
    }

    public static TextureMemory Of(Texture texture)
    {
        if (texture.Memory is not { IsUsable: true }) texture.Memory = new(texture);
        if (texture.Memory.version != texture.Version)
        {
            texture.Memory.Gl.BindTexture(TextureTarget.Texture2D, texture.Memory.id);
            texture.Memory.Upload(texture);
        }
        texture.Memory.Touch();
        return texture.Memory;
    }

    public void Bind(int unit, bool tiled)
    {
        Gl.ActiveTexture(TextureUnit.Texture0 + unit);
        Gl.BindTexture(TextureTarget.Texture2D, id);
        if (isTiled != tiled) SetWrap(tiled ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge);
        isTiled = tiled;
        Gl.ActiveTexture(TextureUnit.Texture0);
    }

    void SetWrap(TextureWrapMode mode)
    {
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)mode);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)mode);
    }

    void Upload(Texture texture)
    {
        Gl.TexImage2D<byte>(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)texture.Width, (uint)texture.Height, 0,
            PixelFormat.Rgba, PixelType.UnsignedByte, texture.Pixels);
        Gl.GenerateMipmap(TextureTarget.Texture2D);
        texture.ForgetPixels();
        version = texture.Version;
    }

    protected override void Free() => Gl.DeleteTexture(id);
}
