using System.Numerics;
using Halcyra.Devices;
using Runtime.Physics;
using Runtime.Sound;

namespace Brakka.Rules;

/// <summary>Something on the lane that is heard when it is hit.</summary>
[Needs(typeof(RigidBody))]
public abstract class BowlingObject : Component, ICollisionListener
{
    /// <summary>From a soft hit to a hard one.</summary>
    public SoundClip[] HitAudioClips = [];
    public float HitVolume = 1;

    /// <summary>Metres per second that are heard at all, and from which on it is the hardest hit.</summary>
    public float MinimumHitVelocity = 10, HardestHitVelocity = 25;
    public Vector2 AudioPitchRange = new(0.95f, 1.05f), AudioDistanceRange = new(10, 100);

    /// <summary>Seconds from one hit that is heard to the next.</summary>
    public float HitInterval = 0.1f;

    double lastHitSoundTime = double.MinValue;

    public void OnPhysicsCollisionEnter(PhysicsCollision collision)
    {
        float speed = collision.RelativeVelocity.Length();
        if (HitAudioClips.Length == 0 || speed < MinimumHitVelocity || Clock.UnscaledTime - lastHitSoundTime < HitInterval) return;
        lastHitSoundTime = Clock.UnscaledTime;
        int hardness = (int)(Maths.InverseLerp(MinimumHitVelocity, HardestHitVelocity, speed) * (HitAudioClips.Length - 1) + 0.5f);
        var heard = AudioManager.PlayClip3D(HitAudioClips[hardness], Transform.Position, loop: false, AudioDistanceRange.X, AudioDistanceRange.Y);
        if (heard.Exists()) (heard.Pitch, heard.Volume) = (Chance.Float(AudioPitchRange.X, AudioPitchRange.Y), HitVolume);
    }
}

/// <summary>Rolls about.</summary>
public sealed class BowlingBall : BowlingObject
{
    public BowlingBall() => (MinimumHitVelocity, HitInterval, AudioPitchRange, AudioDistanceRange) = (3, 0.25f, new(0.9f, 1.1f), new(1, 500));
}
