using Halcyra.Devices;
using Halcyra.World;
using Runtime.Drawing;
using Runtime.Sound;

namespace Brakka.World;

/// <summary>Splashes where somebody falls in, and lets him sink slowly. Its place tells how high the water is.</summary>
[Needs(typeof(PawnTrigger))]
public sealed class WaterSurface : Component
{
    public ParticleEffect? SplashTemplate;
    public SoundClip? SplashClip;

    /// <summary>The part of his speed that the water takes in a second.</summary>
    public float Drag = 4;

    protected override void OnCreate() => Get<PawnTrigger>()!.OnPawnEntered += Splash;

    void Splash(Pawn pawn)
    {
        var place = pawn.Transform.Position with { Y = Transform.Position.Y };
        if (SplashTemplate.Exists()) SceneObject.Instantiate(SplashTemplate, place, SplashTemplate.Transform.Rotation).Object.Destroy(4);
        AudioManager.PlayClip3D(SplashClip, place, minDistance: 15);
        if (pawn.Rigidbody.Exists()) pawn.Rigidbody.Drag = Drag;
    }
}
