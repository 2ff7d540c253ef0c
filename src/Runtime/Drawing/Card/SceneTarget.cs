using Silk.NET.OpenGL;

namespace Runtime.Drawing;

/// <summary>The buffers that a camera's picture is made in, before it becomes colours of the screen.</summary>
sealed class SceneTarget : CardMemory
{
    static readonly List<SceneTarget> known = [];

    readonly int width, height, samples;
    readonly DrawnTexture picture;
    readonly uint frame, color, depth;
    DrawnTexture? depths, nooks;

    SceneTarget(int width, int height, int samples)
    {
        (this.width, this.height, this.samples) = (width, height, samples);
        picture = new(width, height, InternalFormat.Rgba16f);
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame = Gl.GenFramebuffer());
        if (samples > 1) color = AddBuffer(InternalFormat.Rgba16f, FramebufferAttachment.ColorAttachment0);
        else picture.Attach();
        depth = AddBuffer(InternalFormat.DepthComponent24, FramebufferAttachment.DepthAttachment);
    }

    /// <summary>One for each size in use. While a window is pulled larger, the sizes of the frames before are given up.</summary>
    public static SceneTarget Of(int width, int height, int samples)
    {
        SceneTarget? target = null;
        foreach (var made in known)
            if (made.IsUsable && (made.width, made.height, made.samples) == (width, height, samples)) target = made;
        target ??= Make(width, height, samples);
        target.Touch();
        target.picture.Touch();
        return target;
    }

    static SceneTarget Make(int width, int height, int samples)
    {
        foreach (var old in known)
            if (old.IsIdle) old.Release();
        known.RemoveAll(static old => !old.IsUsable);
        known.Add(new(width, height, samples));
        return known[^1];
    }

    public void BeginDraw()
    {
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        Gl.Viewport(0, 0, (uint)width, (uint)height);
    }

    /// <summary>Begins a picture of the nooks in what was drawn so far, with its depth as a texture.</summary>
    public void BeginNooks(int unit)
    {
        if (depths is not { IsUsable: true }) depths = new(width, height, InternalFormat.DepthComponent24, isCompared: false);
        depths.Touch();
        depths.CopyFrom(frame, width, height, ClearBufferMask.DepthBufferBit);
        depths.Bind(unit);
        DrawnTexture.Of(ref nooks, width, height, InternalFormat.RG16f).BeginDraw();
    }

    /// <summary>Goes on with the scene, with the picture of its nooks as a texture.</summary>
    public void EndNooks(int unit)
    {
        nooks!.Bind(unit);
        BeginDraw();
    }

    /// <summary>Leaves the finished picture as the texture of unit 0; for the glare also ever smaller ones.</summary>
    public void EndDraw(bool withGlare)
    {
        if (samples > 1) picture.CopyFrom(frame, width, height);
        if (withGlare) picture.MakeSmaller();
        picture.Bind();
    }

    uint AddBuffer(InternalFormat format, FramebufferAttachment place)
    {
        uint buffer = Gl.GenRenderbuffer();
        Gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        Gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, samples > 1 ? (uint)samples : 0, format, (uint)width, (uint)height);
        Gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
        return buffer;
    }

    protected override void Free()
    {
        Gl.DeleteFramebuffer(frame);
        Gl.DeleteRenderbuffer(color);
        Gl.DeleteRenderbuffer(depth);
        picture.Release();
        depths?.Release();
        nooks?.Release();
    }
}
