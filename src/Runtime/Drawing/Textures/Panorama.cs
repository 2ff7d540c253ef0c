using System.Numerics;
using Silk.NET.OpenGL;

namespace Runtime.Drawing;

/// <summary>All that can be seen from a place, as light, in a picture that goes once round from left to right and from zenith to ground.</summary>
sealed class Panorama : Texture
{
    const int FaceSize = 256;

    static readonly Vector3[] directions = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ];

    DrawnTexture? drawn;

    public Panorama() : base(1024, 512) { }

    public bool IsTaken { get => field && drawn is { IsUsable: true }; set; }

    DrawnTexture OnCard => DrawnTexture.Of(ref drawn, Width, Height, InternalFormat.Rgba16f);

    /// <summary>Six pictures, one for each direction, laid side by side.</summary>
    public void Take(SceneRenderer renderer, Vector3 place, LayerMask layers)
    {
        var camera = new SceneObject("Panorama").Add<Camera>();
        (camera.FieldOfView, camera.Layers, camera.Target) = (90, layers, new(FaceSize, FaceSize));
        camera.Transform.Position = place;
        foreach (var direction in directions)
        {
            camera.Transform.Rotation = Maths.LookRotation(direction);
            renderer.DrawLight(camera);
            OnCard.BeginDraw();
            renderer.AddToPanorama(camera);
        }
        OnCard.MakeSmaller(); // Dull paint mirrors the softer copies.
        IsTaken = true;
    }

    internal override void Bind(int unit, bool isTiled = false) => OnCard.Bind(unit);
}
