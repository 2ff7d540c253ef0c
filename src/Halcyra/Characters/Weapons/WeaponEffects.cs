/*
 * Plays sounds and sparks on the events of the Weapon that shares its object, to which OnCreate
 * subscribes once.
 */
using Runtime.Drawing;
using Runtime.Sound;

namespace Halcyra.Characters;

/// <summary>One hears and sees what a weapon does.</summary>
public sealed class WeaponEffects : Component
{
    public SoundSource? Source;
    public SoundClip? ShotClip, EmptyClip, ReloadClip;
    public ParticleEffect? Sparks;

    protected override void OnCreate()
    {
        // Without a weapon beside it, nothing is subscribed.
        if (Get<Weapon>().OrNull() is not { } weapon) return;
        weapon.OnFiredShot += () =>
        {
            Source.OrNull()?.PlayOnce(ShotClip);
            Sparks.OrNull()?.Play();
        };
        weapon.OnFiredEmpty += () => Source.OrNull()?.PlayOnce(EmptyClip);
        weapon.OnReloading += () => Source.OrNull()?.PlayOnce(ReloadClip);
    }
}
