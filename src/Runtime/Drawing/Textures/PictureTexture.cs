using Runtime.Devices;
using Silk.NET.OpenGL;

namespace Runtime.Drawing;

/// <summary>A texture that a camera draws to.</summary>
public sealed class PictureTexture : Texture
{
    DrawnTexture? drawn;

    public PictureTexture(int width, int height) : base(width, height) { }

    DrawnTexture OnCard => DrawnTexture.Of(ref drawn, Width, Height, InternalFormat.Rgba8);

    /// <summary>Lays it over the whole screen.</summary>
    public void CopyToScreen()
    {
        if (GameWindow.CanDraw) OnCard.CopyToScreen(Screen.Width, Screen.Height);
    }

    internal override void Bind(int unit, bool isTiled = false) => OnCard.Bind(unit);

    internal void BeginDraw() => OnCard.BeginDraw();
}
