/*
 * Loops a nitro sound beside the car's other audio: AwakeComponent adds the source, and Tick keeps
 * it in step with the car's IsNitroActive.
 */
using Halcyra.World;
using Runtime.Sound;

namespace Brakka.World;

/// <summary>A car that also roars with nitro.</summary>
public sealed class BrakkaCarAudio : CarAudio
{
    public SoundClip? NitroClip;
    public float DefaultNitroVolume = 0.5f;

    SoundSource nitroSource = null!;

    public override void AwakeComponent()
    {
        base.AwakeComponent();
        nitroSource = AddAudioSource(NitroClip, loop: true, "Nitro");
        nitroSource.Volume = DefaultNitroVolume;
    }

    protected override void Tick()
    {
        base.Tick();
        bool isBurning = ((BrakkaCar)Car).IsNitroActive;
        // Only a change goes further, so a lasting burn doesn't call Play on every tick.
        if (isBurning == nitroSource.IsPlaying) return;
        if (isBurning) nitroSource.Play();
        else nitroSource.Stop();
    }
}
