using System.Numerics;
using Halcyra.Devices;
using Runtime.Sound;

namespace Halcyra.World;

// Metal and glass: crashes, scraping, landings, gears, and parts that hang loose or fall.
public partial class CarAudio
{
    /// <summary>Metres per second at which scraping is heard, and at which it is loudest.</summary>
    const float QuietestScrape = 1.5f, LoudestScrape = 14;

    /// <summary>Those at both sides of the fitting crash clip may take its place.</summary>
    const int CrashSpread = 1;

    /// <summary>Seconds in which several parts fall with one sound.</summary>
    const double PartInterval = 0.12;

    /// <summary>Both cars feel a crash, at about the same place, and it is heard once.</summary>
    const float CrashSize = 2;

    static SoundClip? lastClip;
    static (int Frame, Vector3 Place, float Speed) lastCrash;

    /// <summary>From a knock to a smash: the harder the hit, the later the clip.</summary>
    public SoundClip[] CrashClips = [];
    public SoundClip[] WreckClips = [], LandingClips = [], ShiftClips = [], FallingPartClips = [], GlassClips = [];
    public SoundClip? ScrapeClip, RattleClip;
    public float CrashVolume = 1;
    public Vector2 CrashPitchRange = new(0.9f, 1.1f);

    /// <summary>The speed of a hit, and of a fall, that is as loud as can be, in metres per second.</summary>
    public float LoudestHit = 18, LoudestLanding = 9;

    SoundSource bodySource = null!, scrapeSource = null!, rattleSource = null!;
    float scraping;
    bool wasShifting;
    double lastPartTime = double.NegativeInfinity;

    protected virtual void PlayCrashSound(CollisionDamageEvent hit)
    {
        float speed = hit.Velocity.Length();
        if (CrashClips.Length == 0 || lastCrash.Frame == Clock.Frame && lastCrash.Speed >= speed && Vector3.Distance(lastCrash.Place, hit.Point) < CrashSize) return;
        lastCrash = (Clock.Frame, hit.Point, speed);
        float force = Maths.InverseLerp(0, LoudestHit, speed);
        int fitting = (int)MathF.Round(force * (CrashClips.Length - 1));
        int first = Math.Max(fitting - CrashSpread, 0), last = Math.Min(fitting + CrashSpread, CrashClips.Length - 1);
        bodySource.Pitch = Chance.Float(CrashPitchRange.X, CrashPitchRange.Y);
        PlayAny(CrashClips[first..(last + 1)], CrashVolume * MathF.Sqrt(force));
    }

    void CreateBodySources()
    {
        bodySource = AddAudioSource(null, loop: false, "Body");
        scrapeSource = AddAudioSource(ScrapeClip, loop: true, "Scrape");
        rattleSource = AddAudioSource(RattleClip, loop: true, "Rattle");
    }

    void ListenToBody()
    {
        Car.OnHit += PlayCrashSound;
        Car.OnDeath += OnDeath;
        Car.OnLanded += speed => PlayAny(LandingClips, Maths.InverseLerp(0, LoudestLanding, speed));
        Car.OnActorCollisionStay += contact =>
            scraping = MathF.Max(scraping, Maths.InverseLerp(QuietestScrape, LoudestScrape, Maths.ProjectOnPlane(contact.RelativeVelocity, contact.Normal).Length()));
        if (Car.VehicleDamage.Exists()) Car.VehicleDamage.OnPartRemoved += OnPartRemoved;
    }

    void UpdateBodySounds()
    {
        SetLoop(scrapeSource, scraping);
        scraping = MathF.Max(scraping - 6 * Clock.Delta, 0); // Contacts come and go while it slides along.
        SetLoop(rattleSource, HasLoosePart() ? Maths.InverseLerp(5, 60, Car.AbsSpeedKmh) : 0);
        bool isShifting = Car.DriveSystem.OrNull()?.Gearbox.OrNull() is { IsShifting: true };
        if (isShifting && !wasShifting) PlayAny(ShiftClips, 1);
        wasShifting = isShifting;
    }

    /// <summary>Its wreck may be gone before the bang has faded.</summary>
    void OnDeath(DamageEvent death)
    {
        SetAudioEnabled(false);
        if (Draw(WreckClips).OrNull() is { } clip) AudioManager.PlayClip3D(clip, Car.Transform.Position, minDistance: 20);
    }

    void OnPartRemoved(VehiclePart part)
    {
        if (!IsEnabled || !Car.IsAlive || Clock.Time - lastPartTime < PartInterval) return; // A wreck's own bang covers it.
        lastPartTime = Clock.Time;
        PlayAny(part is GlassPart ? GlassClips : FallingPartClips, 1);
    }

    bool HasLoosePart()
    {
        foreach (var part in Car.VehicleDamage.OrNull()?.VehicleParts ?? [])
            if (part is HangingPart { IsHanging: true }) return true;
        return false;
    }

    void PlayAny(SoundClip[] clips, float volume) => bodySource.PlayOnce(Draw(clips), volume);

    static void SetLoop(SoundSource source, float volume)
    {
        source.Volume = volume;
        SetAudioSourceEnabled(source, volume > 0.01f);
    }

    /// <summary>None twice in a row, whichever car it was.</summary>
    static SoundClip? Draw(SoundClip[] clips)
    {
        if (clips.Length == 0) return null;
        int drawn = Chance.Int(clips.Length);
        return lastClip = clips[clips[drawn] == lastClip ? (drawn + 1) % clips.Length : drawn];
    }
}
