/*
 * Dresses a car in its paint and skin, and plays nitro flames at its exhausts. Paint and skin may
 * come in either order: both are kept, and ApplySkin joins them once both exist. The flames are
 * built anew whenever their template or the exhausts change, and Tick then switches them with the
 * car's nitro.
 */
using System.Numerics;
using Halcyra.Devices;
using Halcyra.World;
using Runtime.Drawing;

namespace Brakka.World;

/// <summary>The paint of a car, and the nitro flames out of its exhausts.</summary>
public class BrakkaCarVisuals : CarVisuals, IFirstPersonViewable
{
    const string SkinTexture = "_DiffuseMap";

    /// <summary>Without it there are no flames.</summary>
    public ParticleEffect? NitroEffectTemplate;

    /// <summary>Where the lower edge of the driver's plate floats, above the car.</summary>
    public Vector3 PlayerPlateOffset = new(0, 2, 0);

    /// <summary>Off while something else plays with the flames.</summary>
    public bool UpdateNitro = true;

    Transform[] exhausts = [];
    ParticleEffect[] nitroEffects = [];
    Material? bodyMaterial;
    Texture? bodySkin;
    Vector2 bodySkinTiling = Vector2.One;

    public BrakkaCar BrakkaCar => (BrakkaCar)Car;

    /// <summary>Where flames come out; without any it is the engine.</summary>
    public IReadOnlyList<Transform> Exhausts => exhausts;

    public bool IsNitroActive { get; private set; }

    public override void AwakeComponent()
    {
        // The dust of the arena's ground comes first; where it names none, the car's own template
        // stays.
        TireSmokeTemplate = BrakkaWorldSettings.Instance.OrNull()?.SlidingDust.OrNull() ?? TireSmokeTemplate;
        base.AwakeComponent();
    }

    public void SetExhausts(Transform[] newExhausts)
    {
        exhausts = newExhausts;
        CreateNitroEffects();
    }

    public void SetNitroEffect(ParticleEffect? template)
    {
        if (NitroEffectTemplate == template) return;
        NitroEffectTemplate = template;
        CreateNitroEffects();
    }

    public void SetNitroEffectEnabled(bool isEnabled)
    {
        // Effects are started or stopped only on a change, not each tick. Without any effects the
        // flag stays false even while nitro burns.
        if (IsNitroActive == isEnabled || nitroEffects.Length == 0) return;
        IsNitroActive = isEnabled;
        foreach (var effect in nitroEffects)
            if (isEnabled) effect.Play();
            else effect.Stop();
    }

    /// <param name="useMaterialTexture">The paint has a picture of its own; otherwise the car's picture lies on it.</param>
    public void SetBodyMaterial(Material material, bool useMaterialTexture)
    {
        // The skin is written into a copy, so the material passed in keeps its own texture.
        bodyMaterial = material.Copy();
        // With the skin forgotten, ApplySkin returns early and leaves the paint's own picture in
        // place.
        if (useMaterialTexture) bodySkin = null;
        ApplySkin();
        Car.Model.OrNull()?.SetMaterial(bodyMaterial);
    }

    public void SetBodySkin(Texture? texture) => SetBodySkin(texture, Vector2.One);

    public void SetBodySkin(Texture? texture, Vector2 tiling)
    {
        (bodySkin, bodySkinTiling) = (texture, tiling);
        // A skin needs a material to lie on, so the model's paint is copied if none was set yet.
        // Passing false keeps the skin stored just above.
        if (!bodyMaterial.Exists() && Car.Model.OrNull()?.Paint.OrNull() is { } paint) SetBodyMaterial(paint, useMaterialTexture: false);
        // ApplySkin skips a null skin, so this line is what takes the old picture off.
        bodyMaterial.OrNull()?.SetTexture(SkinTexture, texture);
        ApplySkin();
    }

    public ViewInfo GetEyesPose()
    {
        var eyes = Car.Model.OrNull()?.FirstPersonViewpoint.OrNull() ?? Car.Transform;
        // The last rotation holds only the car's heading, without its pitch and roll.
        return new(eyes.Position, eyes.Rotation, GraphicsManager.Fov, Maths.Rotation(0, Car.Transform.Angles.Y, 0));
    }

    protected override void OnStart()
    {
        base.OnStart();
        CreateNitroEffects();
    }

    protected override void Tick()
    {
        if (UpdateNitro) SetNitroEffectEnabled(BrakkaCar.IsNitroActive);
    }

    void ApplySkin()
    {
        if (!bodyMaterial.Exists() || !bodySkin.Exists()) return;
        bodyMaterial.SetTexture(SkinTexture, bodySkin);
        bodyMaterial.SetTiling(SkinTexture, bodySkinTiling);
    }

    void CreateNitroEffects()
    {
        foreach (var effect in nitroEffects)
            if (effect.Exists()) effect.Object.Destroy();
        // The new effects have not been played yet: with the flag cleared, the next tick starts
        // them again if nitro is burning.
        IsNitroActive = false;
        nitroEffects = [];
        if (!NitroEffectTemplate.Exists()) return;
        // Exhausts that were set win over the model's own, of which only the active ones count.
        // With no pipe at all, a single flame sits at the engine, if there is one.
        var pipes = exhausts.Length > 0 ? exhausts : BrakkaCar.Model.OrNull()?.ExhaustFlames.Where(pipe => pipe.Exists() && pipe.Object.IsActiveInTree).ToArray() ?? [];
        if (pipes.Length > 0) nitroEffects = [.. pipes.Select(pipe => SceneObject.Instantiate(NitroEffectTemplate, pipe))];
        else if (Car.Model.OrNull()?.EngineTransform.OrNull() is { } engine) nitroEffects = [SceneObject.Instantiate(NitroEffectTemplate, engine)];
    }
}
