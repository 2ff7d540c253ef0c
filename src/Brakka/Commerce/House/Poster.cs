using Runtime.Drawing;
using Runtime.Ui;

namespace Brakka.Commerce;

/// <summary>An ad from this game's own world: a file in "Ads/Posters".</summary>
public sealed class Poster : DataAsset
{
    public string Company = "", Line = "";

    /// <summary>A drawn sign, or a photo of something that can be played.</summary>
    public PictureSprite? Sign, Photo;

    public Color Ground = Color.White, Shade = Color.White, Ink = Color.Black;

    /// <summary>The same poster as a picture, for boards.</summary>
    public Texture? Board;

    /// <summary>The arena, mode or car that it is about; none for companies.</summary>
    public string Subject = "";

    /// <summary>Reads what is drawn full-screen, on any thread, so that no frame waits for it.</summary>
    internal void ReadPicture() => _ = (Sign.OrNull() ?? Photo).OrNull()?.Texture.OrNull()?.Pixels;
}
