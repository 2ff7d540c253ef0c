using Halcyra.Devices;
using Halcyra.World;
using Runtime.Sound;

namespace Brakka.World;

/// <summary>A car that also roars with nitro, and warns the player in front of the screen while he can still save it.</summary>
public sealed class BrakkaCarAudio : CarAudio
{
    public SoundClip? NitroClip, NitroIgniteClip, LowHealthClip;
    public float DefaultNitroVolume = 0.5f;

    SoundSource nitroSource = null!, igniteSource = null!;
    bool hasWarned;

    public override void AwakeComponent()
    {
        base.AwakeComponent();
        nitroSource = AddAudioSource(NitroClip, loop: true, "Nitro");
        nitroSource.Volume = DefaultNitroVolume;
        igniteSource = AddAudioSource(null, loop: false, "NitroIgnite");
        Car.OnDamaged += _ => WarnOfLowHealth();
    }

    protected override void Tick()
    {
        base.Tick();
        bool isBurning = ((BrakkaCar)Car).IsNitroActive;
        if (isBurning == nitroSource.IsPlaying) return;
        if (!isBurning)
        {
            nitroSource.Stop();
            return;
        }
        nitroSource.Play();
        igniteSource.PlayOnce(NitroIgniteClip, DefaultNitroVolume);
    }

    /// <summary>Once, when the engine begins to smoke.</summary>
    void WarnOfLowHealth()
    {
        if (hasWarned || !Car.IsAlive || ((BrakkaCar)Car).Player.OrNull() is not { IsLocalPlayer: true }) return;
        hasWarned = Car.Health < Car.MaxHealth * Car.VehicleVisuals.OrNull()?.ShowEngineSmokeAtHealth;
        if (hasWarned) AudioManager.PlayClip2D(LowHealthClip, volumeScale: 1);
    }
}
