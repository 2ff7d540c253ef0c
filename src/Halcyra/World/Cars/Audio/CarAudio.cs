using System.Numerics;
using Runtime.Sound;

namespace Halcyra.World;

public enum EngineAudioType { Simple, Advanced }

/// <summary>What one hears of a car: engine, tyres, and what happens to its body.</summary>
public partial class CarAudio : VehicleComponent
{
    public EngineAudioType EngineAudioType;
    public SimpleEngineAudioProcessor SimpleEngineAudio = new();
    public AdvancedEngineAudioProcessor AdvancedEngineAudio = new();

    public SoundClip? TireScreechClip, TireContactClip;
    public float MaxTireScreechVolume = 0.5f, MaxTireContactVolume = 0.4f;

    /// <summary>The pitch of the screech wanders about in here, towards a new goal after each interval in seconds.</summary>
    public Vector2 TireScreechPitchRange = new(0.9f, 1.1f);
    public float TireScreechPitchUpdateInterval = 0.5f;

    /// <summary>Metres from which on nothing is heard.</summary>
    public float MaxRolloffDistance = 500;

    public bool UseDoppler = true;
    public float DopplerLevel = 1;

    readonly List<SoundSource> engineAudioSources = [];
    Transform audioRoot = null!;
    SoundSource? tireScreechSource, tireContactSource;
    float currentTireScreechUpdateTime, targetTireScreechPitch = 1;

    public Car Car { get; private set; } = null!;
    public EngineAudioProcessor EngineAudioProcessor { get; set; } = null!;

    /// <summary>All that were made here, in their order.</summary>
    public List<SoundSource> AudioSources { get; } = [];

    public float CurrentDopplerLevel => UseDoppler ? DopplerLevel : 0;

    public override void AwakeComponent()
    {
        Car = (Car)Vehicle;
        audioRoot = SceneObject.Create("Audio", Transform).Transform;
        EngineAudioProcessor = EngineAudioType == EngineAudioType.Simple ? SimpleEngineAudio : AdvancedEngineAudio;
        EngineAudioProcessor.Owner = this;
        CreateAudioSources();
        ListenToBody();
    }

    public SoundSource AddAudioSource(SoundClip? clip, bool loop, string name)
    {
        var source = SceneObject.Create(name, audioRoot).Add<SoundSource>();
        (source.Clip, source.Loop, source.Spatial, source.MinDistance, source.MaxDistance) = (clip, loop, 1, 5, MaxRolloffDistance);
        AudioSources.Add(source);
        return source;
    }

    /// <summary>Silent until the engine's processor turns it up.</summary>
    public SoundSource AddEngineAudioSource(SoundClip? clip, string name)
    {
        var source = AddAudioSource(clip, loop: true, name);
        (source.Volume, source.Doppler) = (0, 0);
        engineAudioSources.Add(source);
        return source;
    }

    /// <summary>Screech and crashes go on: they come from what happens to the car.</summary>
    public virtual void SetAudioEnabled(bool isEnabled)
    {
        SetTireContactAudioEnabled(isEnabled);
        SetEngineAudioEnabled(isEnabled);
    }

    public void SetTireContactAudioEnabled(bool isEnabled) => SetAudioSourceEnabled(tireContactSource, isEnabled);

    public void SetEngineAudioEnabled(bool isEnabled)
    {
        foreach (var source in engineAudioSources) SetAudioSourceEnabled(source, isEnabled);
    }

    protected virtual void CreateAudioSources()
    {
        tireScreechSource = AddAudioSource(TireScreechClip, loop: true, "TireScreech");
        tireContactSource = AddAudioSource(TireContactClip, loop: true, "TireContact");
        CreateBodySources();
        EngineAudioProcessor.CreateAudioSources();
    }

    protected override void OnStart() => SetAudioEnabled(IsEnabled);

    protected override void OnActivated() => SetAudioEnabled(true);

    protected override void OnDeactivated() => SetAudioEnabled(false);

    protected override void Tick()
    {
        EngineAudioProcessor.UpdateSound();
        UpdateTireScreechSound();
        UpdateTireContactSound();
        UpdateBodySounds();
    }

    protected virtual void UpdateTireScreechSound()
    {
        var source = tireScreechSource!;
        SetAudioSourceEnabled(source, IsAnyWheelSkidding());
        currentTireScreechUpdateTime += Clock.Delta;
        if (currentTireScreechUpdateTime > TireScreechPitchUpdateInterval)
            (targetTireScreechPitch, currentTireScreechUpdateTime) = (Chance.Float(TireScreechPitchRange.X, TireScreechPitchRange.Y), 0);
        source.Volume = MaxTireScreechVolume;
        source.Pitch = Maths.Lerp(source.Pitch, targetTireScreechPitch, 3 * Clock.Delta);
    }

    /// <summary>Silent when it hardly rolls, full from 10 km/h on.</summary>
    protected virtual void UpdateTireContactSound() => tireContactSource!.Volume = MaxTireContactVolume * Maths.InverseLerp(1, 10, Car.AbsSpeedKmh);

    bool IsAnyWheelSkidding()
    {
        foreach (var wheel in Car.Wheels)
            if (wheel.IsSkidding) return true;
        return false;
    }

    /// <summary>A loop begins somewhere else each time, or cars of one kind would sound like one, and all skids the same.</summary>
    static void SetAudioSourceEnabled(SoundSource? source, bool isEnabled)
    {
        if (!source.Exists() || source.IsPlaying == isEnabled) return;
        source.Stop();
        if (!isEnabled) return;
        source.PlayPosition = Chance.Float(0, source.Clip.OrNull()?.Length ?? 0);
        source.Play();
    }
}
