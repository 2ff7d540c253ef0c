using System.Numerics;

namespace Runtime.Drawing;

public enum Blend { Opaque, Alpha, Add, Shade }

/// <summary>
/// How painted faces look. Its textures are set by name, like "_DiffuseMap". Take a copy to change it for a few
/// renderers only.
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

    public void SetTexture(string name, Texture? texture) => TextureOf(name).Texture = texture;
    public void SetTiling(string name, Vector2 tiling) => TextureOf(name).Tiling = tiling;
    public void SetOffset(string name, Vector2 offset) => TextureOf(name).Offset = offset;

    TextureSlot TextureOf(string name) => name switch
    {
        "_DiffuseMap" => DiffuseMap,
        "_ReflectionMap" => ReflectionMap,
        _ => throw new ArgumentException($"materials have no texture {name}"),
    };
}

/// <summary>A texture of a material, and how it is laid on the surface.</summary>
public sealed class TextureSlot
{
    public Texture? Texture;
    public Vector2 Tiling = Vector2.One, Offset;
}
