using System.Numerics;
using Runtime.Physics;
using Runtime.Sound;

namespace Brakka.World;

/// <summary>Something loose in an arena. The first hit fills the local player's nitro a little and takes it away after a while.</summary>
[InitialisedAtStart]
public class Prop : Component, ICollisionListener
{
    const float MaxNitroAdd = 1.5f, KilogramToNitroRatio = 0.05f;
    const string SoundClipPath = "Audio/FX/PropCollision";

    static readonly FloatConVar destroyDelay = new("prop_destroy_delay", 5, "How long it takes before props are destroyed after being hit.");

    /// <summary>Only what lies on these layers sets it off.</summary>
    public LayerMask CollisionMask = LayerMask.None;

    public bool DestroyOnCollision = true;
    public bool UseCustomDestroyDelay;
    public float CustomDestroyDelay = 5;

    public bool PlaySoundOnCollision = true;

    /// <summary>Without one it sounds like all others.</summary>
    public SoundClip? CustomCollisionSoundClip;
    public Vector2 PitchRange = new(0.9f, 1.1f);

    bool hasBeenTouched;

    /// <summary>As good as new when it comes back.</summary>
    protected override void OnActivated() => hasBeenTouched = false;

    void ICollisionListener.OnPhysicsCollisionEnter(PhysicsCollision collision)
    {
        if (hasBeenTouched || !CollisionMask.Has(collision.OtherObject.Layer)) return;
        hasBeenTouched = true;
        if (collision.OtherObject.Get<BrakkaCar>().OrNull() is { } car && car.Player.OrNull() is { IsLocalPlayer: true })
            car.AddNitro(Math.Clamp((Get<RigidBody>().OrNull()?.Mass ?? 0) * KilogramToNitroRatio, 0, MaxNitroAdd));
        if (PlaySoundOnCollision) PlayCollisionSound();
        if (DestroyOnCollision) StartRoutine(Vanish());
    }

    void PlayCollisionSound()
    {
        var source = Object.GetOrAdd<SoundSource>();
        (source.Spatial, source.MinDistance, source.MaxDistance) = (1, 10, 100);
        source.Pitch = Chance.Float(PitchRange.X, PitchRange.Y);
        source.PlayOnce(CustomCollisionSoundClip.OrNull() ?? ResourcesManager.Load<SoundClip>(SoundClipPath));
    }

    /// <summary>Only out of sight: the next round begins with it.</summary>
    IEnumerator<Wait> Vanish()
    {
        yield return Wait.Seconds(UseCustomDestroyDelay ? CustomDestroyDelay : destroyDelay.Value);
        Object.IsActive = false;
    }
}
