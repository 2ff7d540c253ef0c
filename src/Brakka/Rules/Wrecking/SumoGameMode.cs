using Brakka.World;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

/// <summary>The raised arena of a push-off.</summary>
public sealed class SumoWorldSettings : GameModeWorldSettings
{
    /// <summary>Whoever is lower than this has fallen.</summary>
    public float KillY;

    /// <summary>Where drivers want to be.</summary>
    public Transform? Center;
}

/// <summary>Push the others off the edge. A shove counts as long as it lasts and some seconds more, dents or none.</summary>
public sealed class SumoGameMode : DeathmatchGameMode
{
    /// <summary>Seconds between two looks at who has fallen.</summary>
    const float FallCheckInterval = 1 / 3f;

    public int EdgeWreckScore = 100;

    double lastFallCheck;

    public static new SumoGameMode? Instance => GameMode.Instance as SumoGameMode;

    public SumoGameState SumoGameState => (SumoGameState)GameState;
    public SumoWorldSettings? SumoSettings => WorldSettings as SumoWorldSettings;

    protected override void OnCreate()
    {
        base.OnCreate();
        SumoGameState.EdgeWreckScore = EdgeWreckScore;
    }

    protected override GameModeWorldSettings? GetGameModeWorldSettings(WorldSettings world) => world.GetGameModeSettings<SumoWorldSettings>();

    protected override void Tick()
    {
        base.Tick();
        if (!SumoSettings.Exists() || Clock.Time - lastFallCheck < FallCheckInterval) return;
        lastFallCheck = Clock.Time;
        foreach (var player in Players)
            if ((player.Controller.OrNull()?.Pawn).OrNull() is { IsAlive: true } pawn && pawn.Transform.Position.Y < SumoSettings.KillY) pawn.Die();
    }

    protected override void OnPawnCreatedInternal(Pawn pawn)
    {
        base.OnPawnCreatedInternal(pawn);
        pawn.OnActorCollisionStay += collision =>
        {
            if (collision is { ThisActor: BrakkaCar pushed, OtherActor: BrakkaCar { IsAlive: true } pusher }) pushed.RememberHit(pusher);
        };
    }

    protected override void OnContact(BrakkaCar one, BrakkaCar other)
    {
        base.OnContact(one, other);
        if (other.IsAlive) one.RememberHit(other);
        if (one.IsAlive) other.RememberHit(one);
    }

    /// <summary>Who has gone down himself has won nothing.</summary>
    protected override void OnPlayerKilled(BrakkaPlayerState receiver, BrakkaPlayerState? instigator, DeathFlags flags) =>
        base.OnPlayerKilled(receiver, instigator.OrNull()?.Car.OrNull() is { IsAlive: true } ? instigator : null, flags);

    protected override void AddWreckScore(BrakkaPlayerState instigator, DeathFlags flags) =>
        instigator.Score += flags.HasFlag(DeathFlags.Suicide) ? EdgeWreckScore : WreckScore;
}
