using Brakka.Rules;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Drawing;
using Runtime.Sound;

namespace Brakka.World;

/// <summary>The people around an arena. They murmur all the time, cheer the louder the harder the hit, and gasp when somebody falls.</summary>
[Needs(typeof(SoundSource))]
public sealed class Crowd : Component
{
    public SoundClip[] CheerClips = [], GaspClips = [];

    /// <summary>Damage that makes them cheer, and damage that is worth a wreck to them.</summary>
    public int WeakestHit = 15, GreatestHit = 45;

    /// <summary>Seconds in which they answer only to something greater.</summary>
    public float AnswerInterval = 3;

    /// <summary>So long after it has begun, an answer can still become louder.</summary>
    const double Swelling = 0.5;

    double answerTime = double.NegativeInfinity;
    float excitement;
    SoundSource voices = null!;

    protected override void OnCreate() => voices = SceneObject.Create("Voices", Transform).Add<SoundSource>();

    protected override void OnActivated() => GameTypeManager.OnGameStateStarted += ListenTo;
    protected override void OnDeactivated() => GameTypeManager.OnGameStateStarted -= ListenTo;

    void ListenTo(GameState state)
    {
        if (state is not BrakkaGameState game) return;
        game.OnPlayerKilledEvent += OnWreck;
        game.OnPawnAdd += Watch;
        foreach (var player in game.Players)
            if ((player as BrakkaPlayerState).OrNull()?.Car.OrNull() is { } car) Watch(car);
    }

    void Watch(Pawn pawn)
    {
        if (pawn is BrakkaCar car) car.OnHitOpponent += OnHit;
    }

    void OnWreck(BrakkaPlayerState receiver, BrakkaPlayerState? by, DeathFlags flags)
    {
        if (receiver.Car.OrNull() is { } car) Spectators.Excite(car.Transform.Position, 1);
        Answer(flags.HasFlag(DeathFlags.Suicide) ? GaspClips : CheerClips, by.Exists() ? 1 : 0.7f);
    }

    void OnHit(BrakkaCar by, BrakkaCar receiver, DamageEvent damage)
    {
        if (damage.Damage < WeakestHit) return;
        float strength = 0.6f * Maths.InverseLerp(0, GreatestHit, damage.Damage);
        Spectators.Excite(receiver.Transform.Position, strength);
        Answer(CheerClips, strength);
    }

    /// <summary>Ten crashes in a second are one cheer, as loud as the greatest of them deserves.</summary>
    void Answer(SoundClip[] clips, float strength)
    {
        double since = Clock.Time - answerTime;
        if (clips.Length == 0 || since < AnswerInterval && strength <= excitement) return;
        voices.Volume = excitement = strength;
        if (since < Swelling && clips.Contains(voices.Clip)) return;
        answerTime = Clock.Time;
        int drawn = Chance.Int(clips.Length);
        voices.Clip = clips[clips[drawn] == voices.Clip ? (drawn + 1) % clips.Length : drawn]; // None twice in a row.
        voices.PlayOnce(voices.Clip);
    }
}
