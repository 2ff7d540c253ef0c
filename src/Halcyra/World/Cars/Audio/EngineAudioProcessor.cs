using System.Numerics;
using Runtime.Sound;

namespace Halcyra.World;

/// <summary>Makes the sound of an engine out of loops whose pitch follows its revolutions.</summary>
public abstract class EngineAudioProcessor
{
    public float Volume = 0.75f;

    /// <summary>At rest, and at the most revolutions.</summary>
    public Vector2 PitchRange = new(0.7f, 1.6f);

    public float PitchMultiplier = 1;

    public CarAudio Owner { get; set; } = null!;

    protected Car Car => Owner.Car;
    protected float RpmProgress => Car.DriveSystem.OrNull()?.Engine.OrNull()?.RpmProgress ?? 0;

    /// <summary>Beyond the range the pitch goes on rising.</summary>
    protected float GetPitch() => MathF.Max(Maths.LerpFree(PitchRange.X, PitchRange.Y, RpmProgress), PitchRange.X) * PitchMultiplier;

    public abstract void CreateAudioSources();

    /// <summary>In every frame.</summary>
    public abstract void UpdateSound();
}

/// <summary>One loop.</summary>
public sealed class SimpleEngineAudioProcessor : EngineAudioProcessor
{
    public SoundClip? AccelClip;

    public SoundSource AccelSource { get; set; } = null!;

    public override void CreateAudioSources() => AccelSource = Owner.AddEngineAudioSource(AccelClip, "Accel");

    public override void UpdateSound() => (AccelSource.Pitch, AccelSource.Volume, AccelSource.Doppler) = (GetPitch(), Volume, Owner.CurrentDopplerLevel);
}
