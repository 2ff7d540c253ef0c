using System.Numerics;
using Brakka.World;
using Runtime.Drawing;

namespace Brakka.Garage;

/// <summary>A part that is mounted on the car, and can break off again.</summary>
public sealed class PartModification : Modification
{
    public SceneObject? Part;
}

public sealed class WheelModification : Modification
{
    public SceneObject? LeftWheelTemplate, RightWheelTemplate;
}

/// <summary>A paint with a picture of its own.</summary>
public sealed class SkinModification : Modification
{
    public Material? Material;
}

/// <summary>A paint below whatever picture the car has.</summary>
public sealed class SkinColorModification : Modification
{
    public Material? Material;

    protected override Color GetIconColor() => Material.OrNull()?.BaseColor ?? base.GetIconColor();
}

/// <summary>A picture on the paint.</summary>
public sealed class SkinTextureModification : Modification
{
    public Texture? Skin;
    public Vector2 Tiling = Vector2.One;
}

/// <summary>The flames out of the exhausts.</summary>
public sealed class NitroModification : Modification
{
    public ParticleEffect? NitroEffectTemplate;
}
