/*
 * Gives a thrown driver two sound sources: a looping one for the wind, whose volume and pitch
 * follow the torso's speed on each tick, and one for a random yell at the start and the sound of
 * landing.
 */
using Runtime.Sound;

namespace Brakka.World;

/// <summary>One hears him fly: the air, and what he thinks of it.</summary>
public sealed class DriverRagdollAudio : Component
{
    public SoundClip? FlightClip, LandClip;
    public SoundClip[] YellClips = [];

    /// <summary>Metres per second at which the air is at its loudest.</summary>
    public float LoudestSpeed = 32;

    SoundSource air = null!, voice = null!;
    DriverRagdoll driver = null!;

    protected override void OnCreate()
    {
        driver = Get<DriverRagdoll>()!;
        (air, voice) = (AddSource("Air"), AddSource("Voice"));
        (air.Clip, air.Loop, air.Volume) = (FlightClip, true, 0);
        driver.OnLanded += () => voice.PlayOnce(LandClip);
    }

    protected override void OnStart()
    {
        air.Play();
        if (YellClips.Length > 0) voice.PlayOnce(Chance.Pick(YellClips));
    }

    protected override void Tick()
    {
        // With LoudestSpeed at 32, a fall at 16 gives volume 0.5 and pitch 0.9; from 32 on they
        // stay at 1 and 1.1.
        float speed = driver.Torso.Velocity.Length() / LoudestSpeed;
        (air.Volume, air.Pitch) = (Math.Min(speed, 1), 0.7f + 0.4f * Math.Min(speed, 1));
    }

    SoundSource AddSource(string name)
    {
        var source = SceneObject.Create(name, driver.Torso.Transform).Add<SoundSource>();
        (source.Spatial, source.MinDistance, source.MaxDistance) = (1, 8, 200);
        return source;
    }
}
