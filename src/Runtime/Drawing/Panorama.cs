using System.Numerics;
using Silk.NET.OpenGL;

namespace Runtime.Drawing;

/// <summary>All that can be seen from a place, as light, in a picture that goes once round from left to right and from zenith to ground.</summary>
sealed class Panorama : Texture
{
    const int FaceSize = 256;

    static readonly Vector3[] directions = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ];

    PanoramaMemory? memory;

    public Panorama() : base(1024, 512) { }

    public bool IsTaken { get => field && memory is { IsUsable: true }; set; }

    /// <summary>Six pictures, one for each direction, laid side by side.</summary>
    public void Take(SceneRenderer renderer, Vector3 place, LayerMask layers)
    {
        var camera = new SceneObject("Panorama").Add<Camera>();
        (camera.FieldOfView, camera.Layers, camera.Target) = (90, layers, new(FaceSize, FaceSize));
        camera.Transform.Position = place;
        if (memory is not { IsUsable: true }) memory = new(Width, Height);
        memory.Touch();
        foreach (var direction in directions)
        {
            camera.Transform.Rotation = Maths.LookRotation(direction);
            renderer.DrawLight(camera);
            memory.BeginDraw();
            renderer.AddToPanorama(camera);
        }
        memory.EndDraw();
        IsTaken = true;
    }

    internal override void Bind(int unit, bool isTiled = false)
    {
        memory?.Touch();
        memory?.Bind(unit);
    }

    sealed unsafe class PanoramaMemory : CardMemory
    {
        readonly uint frame, texture, width, height;

        public PanoramaMemory(int width, int height)
        {
            (this.width, this.height) = ((uint)width, (uint)height);
            Gl.BindTexture(TextureTarget.Texture2D, texture = Gl.GenTexture());
            Gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba16f, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.Float, null);
            Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.LinearMipmapLinear);
            Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
            Gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame = Gl.GenFramebuffer());
            Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);
        }

        public void BeginDraw()
        {
            Gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
            Gl.Viewport(0, 0, width, height);
        }

        /// <summary>Dull paint mirrors the smaller, softer copies.</summary>
        public void EndDraw()
        {
            Gl.BindTexture(TextureTarget.Texture2D, texture);
            Gl.GenerateMipmap(TextureTarget.Texture2D);
        }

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
