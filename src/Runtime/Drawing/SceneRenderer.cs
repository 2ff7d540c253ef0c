using System.Numerics;
using Silk.NET.OpenGL;

namespace Runtime.Drawing;

/// <summary>Draws what a camera sees: shadows first, then the scene with its light, the sky, and what is see-through.</summary>
sealed unsafe class SceneRenderer
{
    /// <summary>Cars and crates are smaller, most scenery is larger.</summary>
    const float LargestMover = 14;

    /// <summary>So many times as large as the smallest thing that is drawn: nobody misses the shadow of an exhaust pipe.</summary>
    const float SmallestShadow = 12;

    /// <summary>The texture unit that first holds the scene's depth, then the picture of its nooks.</summary>
    const int NookUnit = 3;

    /// <summary>Of the shadow map. Not 0: there textures are made, in the middle of a frame that is the first to show them.</summary>
    const int ShadowUnit = 4;

    /// <summary>OpenGL's depth runs from -1 to 1, that of our matrices from 0 to 1.</summary>
    static readonly Matrix4x4 toClip = Matrix4x4.Identity with { M33 = 2, M43 = -1 };

    readonly GL gl = GameWindow.Gl;
    readonly ShaderProgram shadow = ShaderProgram.Load("shadow.vert.glsl", "shadow.frag.glsl"), contact = ShaderProgram.Load("model.vert.glsl", "contact.frag.glsl"),
        panorama = ShaderProgram.Load("screen.vert.glsl", "panorama.frag.glsl");
    readonly EffectPass effects = new();
    readonly DrawList seen = new(), lit = new();
    readonly uint copies, fullScreen;
    SceneShaders? rich, plain;
    DrawnTexture? shadowMap;

    public SceneRenderer()
    {
        copies = gl.GenBuffer();
        fullScreen = gl.GenVertexArray();
    }

    SceneShaders Shaders => Quality.Current.IsRich ? rich ??= new(true) : plain ??= new(false);

    /// <summary>Makes the picture as light, and leaves it as the texture of unit 0.</summary>
    public void DrawLight(Camera camera)
    {
        var quality = Quality.Current;
        var view = camera.View;
        var sunView = SunView(camera, quality);
        Collect(camera, view, sunView, quality);
        var space = new Frustum(view);
        view *= toClip;
        var shadows = quality.ShadowSize > 0 && Light.Current.CastsShadows
            ? DrawnTexture.Of(ref shadowMap, quality.ShadowSize, quality.ShadowSize, InternalFormat.DepthComponent24)
            : null;

        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Less);
        gl.Enable(EnableCap.CullFace);
        if (shadows is not null) DrawShadows(shadows, sunView);
        var size = camera.PixelSize * quality.Scale;
        var target = SceneTarget.Of(Math.Max(1, (int)size.X), Math.Max(1, (int)size.Y), quality.Samples);
        target.BeginDraw();
        ClearTarget(camera);
        DrawModels(camera, view, sunView, shadows);
        if (quality.IsRich) ShadeNooks(camera, target, view, sunView, shadows is not null);
        DrawSeeThrough(view);
        if (camera.Clear == Clear.Sky) DrawSky(camera, view);
        if (effects.Gather(camera, space)) DrawEffects(camera, view);
        gl.DepthMask(false);
        foreach (var overlay in camera.Overlays) overlay.DrawInScene(camera, view);
        gl.DepthMask(true);
        target.EndDraw(withGlare: quality.IsRich);
    }

    void Collect(Camera camera, in Matrix4x4 view, in Matrix4x4 sunView, Quality quality)
    {
        var eye = camera.Transform.Position;
        float height = camera.HeightAhead;
        seen.Begin(view, eye, quality.Smallest * height, quality.Error * height);
        lit.Begin(sunView, eye, quality.Smallest * SmallestShadow * height, null);
        foreach (var renderer in Renderer.Running)
        {
            if (renderer is EffectRenderer || !camera.Layers.Has(renderer.Object.Layer)) continue;
            renderer.AddTo(seen);
            if (quality.ShadowSize > 0 && renderer.CastsShadow && (quality.SceneryShadows || renderer.Bounds.Size.Length() < LargestMover)) renderer.AddTo(lit);
        }
        seen.End();
        lit.End();
    }

    /// <summary>The shadow map moves in steps of whole pixels, or the edges of shadows would crawl.</summary>
    static Matrix4x4 SunView(Camera camera, Quality quality)
    {
        float reach = quality.ShadowReach, pixel = reach / Math.Max(1, quality.ShadowSize);
        var from = Light.Current.From;
        var ahead = camera.Transform.Forward with { Y = 0 };
        var middle = camera.Transform.Position + (ahead == default ? default : Vector3.Normalize(ahead) * (reach * 0.38f));
        var turn = Matrix4x4.CreateLookToLeftHanded(Vector3.Zero, -from, MathF.Abs(from.Y) > 0.99f ? Vector3.UnitZ : Vector3.UnitY);
        var place = Vector3.Transform(middle, turn);
        place = new(MathF.Round(place.X / pixel) * pixel, MathF.Round(place.Y / pixel) * pixel, place.Z - reach);
        return turn * Matrix4x4.CreateTranslation(-place) * Matrix4x4.CreateOrthographicLeftHanded(reach, reach, 1, 2 * reach);
    }

    void DrawShadows(DrawnTexture shadows, in Matrix4x4 sunView)
    {
        shadows.BeginDraw();
        gl.Clear(ClearBufferMask.DepthBufferBit);
        shadow.Use();
        shadow.Set("view", sunView);
        SetMotion(shadow);
        Upload(lit);
        foreach (var batch in lit.Batches)
            if (batch.Material.Blend == Blend.Opaque) Draw(batch);
    }

    void ClearTarget(Camera camera)
    {
        var back = camera.Background.InScene();
        gl.ClearColor(back.X, back.Y, back.Z, camera.Clear == Clear.None ? 0 : 1);
        gl.Clear(ClearBufferMask.DepthBufferBit | ClearBufferMask.ColorBufferBit);
    }

    void DrawModels(Camera camera, in Matrix4x4 view, in Matrix4x4 sunView, DrawnTexture? shadows)
    {
        Upload(seen);
        var model = Shaders.Model;
        model.Use();
        SetLight(model, camera);
        model.Set("view", view);
        model.Set("sunView", sunView);
        model.Set("hasShadows", shadows is null ? 0 : 1);
        SetMotion(model);
        model.Set("diffuseMap", 1);
        model.Set("reflectionMap", 2);
        model.Set("shadowMap", ShadowUnit);
        shadows?.Bind(ShadowUnit);
        bool hasWindows = Quality.Current.Samples > 1;
        if (hasWindows) gl.Enable(EnableCap.SampleAlphaToCoverage);
        if (hasWindows) gl.Enable(EnableCap.SampleAlphaToOne);
        foreach (var batch in seen.Batches)
        {
            if (batch.Material.Blend != Blend.Opaque) continue;
            SetMaterial(model, batch.Material);
            Draw(batch);
        }
        gl.Disable(EnableCap.SampleAlphaToCoverage);
        gl.Disable(EnableCap.SampleAlphaToOne);
    }

    /// <summary>Darkens the places where surfaces meet, so that things stand on the ground instead of floating above it.</summary>
    void ShadeNooks(Camera camera, SceneTarget target, in Matrix4x4 view, in Matrix4x4 sunView, bool hasShadows)
    {
        Matrix4x4.Invert(view, out var unproject);
        gl.Disable(EnableCap.DepthTest);
        target.BeginNooks(NookUnit);
        var nooks = Shaders.Nooks;
        nooks.Use();
        nooks.Set("depths", NookUnit);
        nooks.Set("unproject", unproject);
        nooks.Set("eye", camera.Transform.Position);
        nooks.Set("heightAhead", camera.HeightAhead);
        nooks.Set("sun", Light.Current.From);
        nooks.Set("sunView", sunView);
        nooks.Set("shadowMap", ShadowUnit);
        nooks.Set("hasShadows", hasShadows ? 1 : 0);
        DrawFullScreen();

        target.EndNooks(NookUnit);
        gl.Enable(EnableCap.Blend);
        SetBlend(Blend.Shade);
        Shaders.NookShade.Use();
        Shaders.NookShade.Set("nooks", NookUnit);
        DrawFullScreen();
        gl.Disable(EnableCap.Blend);
        gl.Enable(EnableCap.CullFace);
        gl.Enable(EnableCap.DepthTest);
    }

    /// <summary>The farthest first.</summary>
    void DrawSeeThrough(in Matrix4x4 view)
    {
        var model = Shaders.Model;
        gl.Enable(EnableCap.Blend);
        gl.DepthMask(false);
        for (int i = seen.Batches.Length - 1; i >= 0; i--)
        {
            var batch = seen.Batches[i];
            if (batch.Material.Blend == Blend.Opaque) continue;
            SetBlend(batch.Material.Blend);
            var shader = batch.Material.Blend == Blend.Shade ? contact : model;
            shader.Use();
            shader.Set("view", view);
            if (shader == model) SetMaterial(model, batch.Material);
            Draw(batch);
        }
        gl.DepthMask(true);
        gl.Disable(EnableCap.Blend);
    }

    void SetBlend(Blend blend)
    {
        if (blend == Blend.Shade) gl.BlendFunc(BlendingFactor.Zero, BlendingFactor.SrcColor);
        else gl.BlendFunc(BlendingFactor.SrcAlpha, blend == Blend.Add ? BlendingFactor.One : BlendingFactor.OneMinusSrcAlpha);
    }

    static void SetMaterial(ShaderProgram model, Material material)
    {
        var (diffuse, reflection) = (material.DiffuseMap, material.ReflectionMap.Texture.OrNull() ?? (Quality.Current.IsRich ? ReflectionProbe.Common : null));
        model.Set("finish", new Vector4(material.Gloss, material.Metal, material.Glow, material.Waves));
        model.Set("hasDiffuse", diffuse.Texture.Exists() ? 1 : 0);
        model.Set("hasReflection", !reflection.Exists() ? 0 : reflection is Panorama ? 1 : 2);
        model.Set("diffusePlace", new Vector4(diffuse.Tiling, diffuse.Offset.X, diffuse.Offset.Y));
        if (diffuse.Texture.Exists()) diffuse.Texture.Bind(1, isTiled: true);
        if (reflection.Exists()) reflection.Bind(2, isTiled: true);
    }

    /// <summary>What moves by itself does so on the graphics card.</summary>
    static void SetMotion(ShaderProgram program)
    {
        program.Set("time", (float)(Clock.Time % 1000));
        program.Set("thrill", new Vector4(Spectators.Spot, Spectators.Excitement));
    }

    static void SetLight(ShaderProgram program, Camera camera)
    {
        var (sun, air) = (Light.Current, Sky.Current);
        program.Set("eye", camera.Transform.Position);
        program.Set("sun", sun.From);
        program.Set("sunlight", sun.Linear);
        program.Set("zenith", air.Zenith.Linear());
        program.Set("horizon", air.Horizon.Linear());
        program.Set("earth", air.Ground.Linear());
        program.Set("haze", air.Haze);
    }

    void DrawSky(Camera camera, in Matrix4x4 view)
    {
        Matrix4x4.Invert(view, out var unproject);
        gl.DepthFunc(DepthFunction.Lequal);
        var sky = Shaders.Sky;
        sky.Use();
        SetLight(sky, camera);
        sky.Set("unproject", unproject);
        sky.Set("clouds", Sky.Current.Clouds);
        sky.Set("time", (float)(Clock.Time % 10000));
        DrawFullScreen();
    }

    void DrawEffects(Camera camera, in Matrix4x4 view)
    {
        gl.Disable(EnableCap.CullFace);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        gl.DepthMask(false);
        Shaders.Effects.Use();
        SetLight(Shaders.Effects, camera);
        Shaders.Effects.Set("view", view);
        Shaders.Effects.Set("nooks", NookUnit);
        effects.Draw();
        Picture.DrawCalls++;
        gl.DepthMask(true);
        gl.Disable(EnableCap.Blend);
    }

    /// <summary>Turns the light into colours of the screen, at the place to draw to.</summary>
    public void Show(Camera camera)
    {
        gl.Disable(EnableCap.DepthTest);
        SetBlend(Blend.Alpha);
        if (camera.Clear == Clear.None) gl.Enable(EnableCap.Blend);
        var toneMap = Shaders.ToneMap;
        toneMap.Use();
        toneMap.Set("upsideDown", camera.Target.Exists() ? 1f : 0f);
        DrawFullScreen();
        gl.Disable(EnableCap.Blend);
    }

    /// <summary>Lays the light on the part of a panorama that the camera saw.</summary>
    public void AddToPanorama(Camera camera)
    {
        gl.Disable(EnableCap.DepthTest);
        var turned = camera.View;
        Matrix4x4.Invert(Matrix4x4.CreateTranslation(-camera.Transform.Position), out var back);
        panorama.Use();
        panorama.Set("view", back * turned);
        DrawFullScreen();
    }

    void DrawFullScreen()
    {
        gl.Disable(EnableCap.CullFace);
        gl.BindVertexArray(fullScreen);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        Picture.DrawCalls++;
    }

    void Upload(DrawList list)
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, copies);
        gl.BufferData(BufferTargetARB.ArrayBuffer, list.Copies, BufferUsageARB.StreamDraw);
    }

    void Draw(Batch batch)
    {
        var mesh = MeshMemory.Of(batch.Mesh);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, copies);
        mesh.Draw(batch.First, batch.Copies.Count, batch.Detail);
        Picture.DrawCalls++;
        Picture.Triangles += mesh.Triangles(batch.Detail) * batch.Copies.Count;
    }
}
