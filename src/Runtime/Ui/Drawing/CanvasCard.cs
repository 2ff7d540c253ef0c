using System.Numerics;
using Runtime.Devices;
using Runtime.Drawing;
using Silk.NET.OpenGL;

namespace Runtime.Ui;

/// <summary>What all canvases share on the graphics card: the shader, the letters and icons, the blurred ground.</summary>
sealed unsafe class CanvasCard : CardMemory
{
    const int Halvings = 4;

    /// <summary>The texture unit of letters and icons. Not 0: there textures are made, in the middle of a frame that is the first to show them.</summary>
    const int LetterUnit = 3;

    static CanvasCard? current;

    readonly ShaderProgram shader = ShaderProgram.Load("ui.vert.glsl", "ui.frag.glsl");
    readonly uint letters, masks;
    readonly DrawnTexture?[] blurred = new DrawnTexture?[Halvings];

    CanvasCard()
    {
        letters = Gl.GenTexture();
        masks = Gl.GenBuffer();
        Gl.BindTexture(TextureTarget.Texture2D, letters);
        Gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.R8, GlyphAtlas.Size, GlyphAtlas.Size, 0, PixelFormat.Red, PixelType.UnsignedByte, null);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        Atlas.Changed = (0, GlyphAtlas.Size);
        Gl.BindBuffer(BufferTargetARB.UniformBuffer, masks);
        Gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)(Painter.MostMasks * sizeof(ClipShape)), null, BufferUsageARB.DynamicDraw);
        shader.Use();
        shader.SetBlock("Masks", 0);
        shader.Set("atlas", LetterUnit);
        shader.Set("picture", 1);
        shader.Set("glass", 2);
    }

    public static GlyphAtlas Atlas { get; } = new();

    public static CanvasCard Current => current is { IsUsable: true } ? current : current = new();

    /// <summary>Makes everything ready for the elements of one canvas.</summary>
    public void Begin(in Matrix4x4 view, ReadOnlySpan<ClipShape> clips, bool isInScene)
    {
        Touch();
        Gl.Disable(EnableCap.CullFace);
        Gl.Enable(EnableCap.Blend);
        Gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha); // Otherwise clear shapes get dark rims.
        shader.Use();
        shader.Set("view", view);
        shader.Set("isInScene", isInScene ? 1f : 0);
        shader.Set("screen", new Vector2(Screen.Width, Screen.Height));
        Gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, masks);
        if (clips.Length > 0) Gl.BufferSubData(BufferTargetARB.UniformBuffer, 0, clips);
        Gl.ActiveTexture(TextureUnit.Texture0 + LetterUnit);
        Gl.BindTexture(TextureTarget.Texture2D, letters);
        Upload();
        Gl.ActiveTexture(TextureUnit.Texture0);
    }

    public void End() => Gl.Disable(EnableCap.Blend);

    void Upload()
    {
        var (first, end) = Atlas.Changed;
        if (end == 0) return;
        Gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        Gl.TexSubImage2D<byte>(TextureTarget.Texture2D, 0, 0, first, GlyphAtlas.Size, (uint)(end - first), PixelFormat.Red, PixelType.UnsignedByte,
            Atlas.Pixels.AsSpan(first * GlyphAtlas.Size));
        Gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
        Atlas.Changed = default;
    }

    /// <summary>Takes what was drawn on the screen so far, halves it several times, and leaves it as the ground of glass.</summary>
    public void BlurScreen()
    {
        var (frame, width, height) = (0u, Screen.Width, Screen.Height);
        for (int i = 0; i < Halvings; i++)
        {
            var half = DrawnTexture.Of(ref blurred[i], Math.Max(width / 2, 1), Math.Max(height / 2, 1), InternalFormat.Rgba8);
            half.CopyFrom(frame, width, height);
            (frame, width, height) = (half.Frame, half.Width, half.Height);
        }
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        blurred[^1]!.Bind(2);
    }

    protected override void Free()
    {
        Gl.DeleteTexture(letters);
        Gl.DeleteBuffer(masks);
    }
}
