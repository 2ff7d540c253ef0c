namespace Runtime.Drawing;

/// <summary>What paints a scene, with or without the details that weak machines do without.</summary>
sealed class SceneShaders(bool isRich)
{
    public readonly ShaderProgram Model = ShaderProgram.Load("model.vert.glsl", "model.frag.glsl", isRich), Effects = ShaderProgram.Load("effect.vert.glsl", "effect.frag.glsl", isRich),
        Sky = ShaderProgram.Load("screen.vert.glsl", "sky.frag.glsl", isRich), ToneMap = ShaderProgram.Load("screen.vert.glsl", "tonemap.frag.glsl", isRich);

    // Only rich pictures have shaded nooks.
    public ShaderProgram Nooks => field ??= ShaderProgram.Load("screen.vert.glsl", "nooks.frag.glsl");
    public ShaderProgram NookShade => field ??= ShaderProgram.Load("screen.vert.glsl", "nookshade.frag.glsl");
}
