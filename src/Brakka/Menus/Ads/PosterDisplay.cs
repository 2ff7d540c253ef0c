/*
 * Copies a poster's colours, words and images into its UI parts whenever the Poster property is
 * set.
 */
using Brakka.Commerce;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A poster in any shape.</summary>
[FindsParts]
public sealed class PosterDisplay : Component
{
    public Shape Ground = null!;
    public Image Sign = null!, Picture = null!;
    public SceneObject Photo = null!;
    public KeepAspect PictureShape = null!;
    public Label Company = null!, Line = null!;

    public Poster? Poster
    {
        get;
        set
        {
            field = value;
            // Null is stored, but the parts keep their last content.
            if (!value.Exists()) return;
            (Ground.Color, Ground.Shade) = (value.Ground, value.Shade);
            (Company.Text, Line.Text) = (value.Company, value.Line);
            Company.Color = Line.Color = value.Ink;
            (Sign.Sprite, Picture.Sprite) = (value.Sign, value.Photo);
            // Parts without an image are hidden.
            Sign.Object.IsActive = value.Sign.Exists();
            Photo.IsActive = value.Photo.Exists();
            // Width over height, so an 800 by 400 photo gives 2. Only an existing photo has a size
            // to read.
            if (value.Photo.Exists()) PictureShape.Ratio = value.Photo.Size.X / value.Photo.Size.Y;
        }
    }
}
