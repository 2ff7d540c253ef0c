/*
 * Mixes an engine's sound from four loops, weighted by revolutions and by load. CarAudio has the
 * sources made once on awakening, before the first UpdateSound, which then sets pitch and volume
 * in every frame.
 */
using Runtime.Sound;

namespace Halcyra.World;

/// <summary>Fades between four loops: of few and of many revolutions, each under load and without.</summary>
public sealed class AdvancedEngineAudioProcessor : EngineAudioProcessor
{
    public SoundClip? LowAccelClip, LowDecelClip, HighAccelClip, HighDecelClip;

    /// <summary>Of the loops of many revolutions, which were recorded at a higher pitch.</summary>
    public float HighPitchMultiplier = 0.25f;

    public SoundSource LowAccelSource { get; set; } = null!;
    public SoundSource LowDecelSource { get; set; } = null!;
    public SoundSource HighAccelSource { get; set; } = null!;
    public SoundSource HighDecelSource { get; set; } = null!;

    public override void CreateAudioSources()
    {
        LowAccelSource = Owner.AddEngineAudioSource(LowAccelClip, "LowAccel");
        LowDecelSource = Owner.AddEngineAudioSource(LowDecelClip, "LowDecel");
        HighAccelSource = Owner.AddEngineAudioSource(HighAccelClip, "HighAccel");
        HighDecelSource = Owner.AddEngineAudioSource(HighDecelClip, "HighDecel");
    }

    public override void UpdateSound()
    {
        // A RpmProgress of 0.5 gives a high of 0.5, an even share for low and high loops.
        // Reversing counts as load too, hence the absolute value.
        float pitch = GetPitch(), high = Maths.InverseLerp(0.2f, 0.8f, RpmProgress), load = MathF.Abs(Car.AccelInput);
        Set(LowAccelSource, pitch, 1 - high, load);
        Set(LowDecelSource, pitch, 1 - high, 1 - load);
        // With the default settings, full revolutions give 1.6 * 0.25 = 0.4.
        Set(HighAccelSource, pitch * HighPitchMultiplier, high, load);
        Set(HighDecelSource, pitch * HighPitchMultiplier, high, 1 - load);
        // The list also holds the tyre and body sources, so they get their Doppler level here.
        foreach (var source in Owner.AudioSources) source.Doppler = Owner.CurrentDopplerLevel;
    }

    void Set(SoundSource source, float pitch, float revolutions, float load) =>
        (source.Pitch, source.Volume) = (pitch, CurveTools.BiasOne(revolutions) * CurveTools.BiasOne(load) * Volume);
}
