using System.Numerics;

namespace Runtime.Drawing;

public enum Blend { Opaque, Alpha, Add, Shade }

/// <summary>
/// How painted faces look. What it sets can also be reached by name, like "_BaseColor". Take a copy to change it
/// for a few renderers only.
/// </summary>
public sealed class Material : DataAsset
{
    internal static readonly Material Plain = new();

    public Color BaseColor = Color.White;
    public TextureSlot DiffuseMap = new(), ReflectionMap = new();

    /// <summary>Multiplies the gloss of the mesh.</summary>
    public float Gloss = 1;

    /// <summary>1 mirrors the surroundings in its own colour, as chrome and gold do.</summary>
    public float Metal;

    public float Glow;

    /// <summary>How rough the moving surface of water is; 0 is none, 1 a lively harbour.</summary>
    public float Waves;

    public Blend Blend;

    /// <summary>It differs from the plain one in nothing but its colour, which each copy of a mesh brings along.</summary>
    internal bool IsOnlyColor =>
        Gloss == 1 && Metal == 0 && Glow == 0 && Waves == 0 && Blend == Blend.Opaque && !DiffuseMap.Texture.Exists() && !ReflectionMap.Texture.Exists();

    public bool Has(string name) => name is "_BaseColor" || IsNumber(name) || IsTexture(name);

    public Color GetColor(string name) => ColorOf(name);
    public void SetColor(string name, Color color) => ColorOf(name) = color;

    public float GetNumber(string name) => NumberOf(name);
    public void SetNumber(string name, float number) => NumberOf(name) = number;

    public Texture? GetTexture(string name) => TextureOf(name).Texture;
    public void SetTexture(string name, Texture? texture) => TextureOf(name).Texture = texture;
    public void SetTiling(string name, Vector2 tiling) => TextureOf(name).Tiling = tiling;
    public void SetOffset(string name, Vector2 offset) => TextureOf(name).Offset = offset;

    static bool IsNumber(string name) => name is "_Gloss" or "_Metal" or "_Glow" or "_Waves";
    static bool IsTexture(string name) => name is "_DiffuseMap" or "_ReflectionMap";

    ref Color ColorOf(string name)
    {
        if (name == "_BaseColor") return ref BaseColor;
        throw Unknown(name);
    }

    ref float NumberOf(string name)
    {
        switch (name)
        {
            case "_Gloss": return ref Gloss;
            case "_Metal": return ref Metal;
            case "_Glow": return ref Glow;
            case "_Waves": return ref Waves;
            default: throw Unknown(name);
        }
    }

    TextureSlot TextureOf(string name) => name switch
    {
        "_DiffuseMap" => DiffuseMap,
        "_ReflectionMap" => ReflectionMap,
        _ => throw Unknown(name),
    };

    static ArgumentException Unknown(string name) => new($"materials have no {name} of that kind");
}

/// <summary>A texture of a material, and how it is laid on the surface.</summary>
public sealed class TextureSlot
{
    public Texture? Texture;
    public Vector2 Tiling = Vector2.One, Offset;
}
