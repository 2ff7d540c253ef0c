using System.Numerics;
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Runtime.Drawing;

/// <summary>A vertex and a fragment shader, linked. Uniforms are set by name.</summary>
sealed unsafe partial class ShaderProgram
{
    readonly GL gl = GameWindow.Gl;
    readonly Dictionary<string, int> uniforms = [];
    readonly uint id;

    ShaderProgram(string vertex, string fragment, bool isRich)
    {
        string head = $"#version 330 core\nconst bool isRich = {(isRich ? "true" : "false")};\n";
        id = gl.CreateProgram();
        Attach(ShaderType.VertexShader, head + vertex);
        Attach(ShaderType.FragmentShader, head + fragment);
        gl.LinkProgram(id);
        if (gl.GetProgram(id, ProgramPropertyARB.LinkStatus) == 0) throw new InvalidOperationException(gl.GetProgramInfoLog(id));
    }

    /// <summary>From two files of the program's own shaders, like "model.vert.glsl".</summary>
    /// <param name="isRich">Seen by the shaders as a constant. Drawing by software, a branch costs as much when it isn't taken.</param>
    public static ShaderProgram Load(string vertex, string fragment, bool isRich = true) => new(Source(vertex), Source(fragment), isRich);

    public void Use() => gl.UseProgram(id);
    public void Set(string name, int value) => gl.Uniform1(Place(name), value);
    public void Set(string name, float value) => gl.Uniform1(Place(name), value);
    public void Set(string name, Vector2 value) => gl.Uniform2(Place(name), value);
    public void Set(string name, Vector3 value) => gl.Uniform3(Place(name), value);
    public void Set(string name, Vector4 value) => gl.Uniform4(Place(name), value);

    /// <summary>Row-vector matrices, uploaded as they lie in memory, are right for GLSL's "M * v".</summary>
    public void Set(string name, in Matrix4x4 value)
    {
        fixed (Matrix4x4* matrix = &value) gl.UniformMatrix4(Place(name), 1, false, (float*)matrix);
    }

    /// <summary>Reads a block of uniforms from the buffer that is bound to a number.</summary>
    public void SetBlock(string name, uint binding) => gl.UniformBlockBinding(id, gl.GetUniformBlockIndex(id, name), binding);

    int Place(string name) => uniforms.TryGetValue(name, out int place) ? place : uniforms[name] = gl.GetUniformLocation(id, name);

    void Attach(ShaderType type, string source)
    {
        uint shader = gl.CreateShader(type);
        gl.ShaderSource(shader, source);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0) throw new InvalidOperationException(gl.GetShaderInfoLog(shader));
        gl.AttachShader(id, shader);
        gl.DeleteShader(shader);
    }

    static string Source(string file)
    {
        using var stream = typeof(ShaderProgram).Assembly.GetManifestResourceStream(file) ?? throw new FileNotFoundException(file);
        string source = new StreamReader(stream).ReadToEnd();
        return Include().Replace(source, match => Source(match.Groups[1].Value));
    }

    [GeneratedRegex("#include \"(.*)\"")]
    private static partial Regex Include();
}
