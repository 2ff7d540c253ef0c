/*
 * Sends a camera's picture into a screen-sized texture and copies it to the screen once the camera
 * has drawn. BeginPicture sets the target before a drawing and ShowPicture clears it after, so the
 * two handlers are subscribed and removed as a pair.
 */
using Runtime.Devices;
using Runtime.Drawing;

namespace Brakka.World;

/// <summary>On a camera: its picture goes to a texture first, which a material can show, and from there to the screen.</summary>
[Needs(typeof(Camera))]
public sealed class CameraRenderTextureOutputter : Component
{
    const string MainTexture = "_DiffuseMap";

    public Material? OutputMaterial;

    PictureTexture picture = null!;

    public Camera Camera { get; private set; } = null!;

    protected override void OnCreate()
    {
        Camera = Get<Camera>()!;
        Resize();
    }

    protected override void OnActivated()
    {
        Camera.Drawing += BeginPicture;
        Camera.Drawn += ShowPicture;
    }

    protected override void OnDeactivated()
    {
        Camera.Drawing -= BeginPicture;
        Camera.Drawn -= ShowPicture;
    }

    void BeginPicture(Camera camera)
    {
        if ((picture.Width, picture.Height) != (Screen.Width, Screen.Height)) Resize();
        camera.Target = picture;
    }

    void ShowPicture(Camera camera)
    {
        camera.Target = null;
        picture.CopyToScreen();
    }

    void Resize()
    {
        // The new texture is another object, so the material must be given it too, or it would go
        // on showing the old one.
        picture = new(Screen.Width, Screen.Height);
        OutputMaterial.OrNull()?.SetTexture(MainTexture, picture);
    }
}
