using Brakka.Rules;

namespace Brakka.Progression;

/// <summary>One of those that take a wreck. They are for matches in which wrecking is the aim.</summary>
public abstract class WreckChallenge : Challenge
{
    public override bool IsGameModeSupported(BrakkaGameState match) => match is DeathmatchGameState;

    public override int GetMostCompletions(int kills, int deaths) => kills;

    protected internal override void OnPlayerKilled(BrakkaPlayerState receiver, BrakkaPlayerState? instigator)
    {
        if (receiver == Player) OnWrecked(instigator);
        else if (instigator == Player) OnWreck(receiver);
    }

    /// <summary>The player wrecked somebody.</summary>
    protected abstract void OnWreck(BrakkaPlayerState victim);

    /// <summary>The player was wrecked, perhaps by himself.</summary>
    protected virtual void OnWrecked(BrakkaPlayerState? instigator) { }
}

/// <summary>So many wrecks without being wrecked.</summary>
public sealed class KillstreakChallenge : WreckChallenge
{
    public int KillLimit = 3;

    int kills;

    public override int GetMostCompletions(int kills, int deaths) => Math.Min(kills / KillLimit, deaths + 1);
    protected internal override void ResetTracking() => kills = 0;
    protected override void OnWrecked(BrakkaPlayerState? instigator) => kills = 0;

    protected override void OnWreck(BrakkaPlayerState victim)
    {
        if (++kills == KillLimit) Complete();
    }
}

/// <summary>A wreck after having been wrecked so many times.</summary>
public sealed class ComebackChallenge : WreckChallenge
{
    public int RequiredDeaths = 3;

    int deaths;

    public override int GetMostCompletions(int kills, int deaths) => Math.Min(kills, deaths / RequiredDeaths);
    protected internal override void ResetTracking() => deaths = 0;
    protected override void OnWrecked(BrakkaPlayerState? instigator) => deaths++;

    protected override void OnWreck(BrakkaPlayerState victim)
    {
        if (deaths >= RequiredDeaths) Complete();
        deaths = 0;
    }
}

/// <summary>The wreck of whoever wrecked the player last.</summary>
public sealed class RevengeChallenge : WreckChallenge
{
    BrakkaPlayerState? lastInstigator;

    public override int GetMostCompletions(int kills, int deaths) => Math.Min(kills, deaths);
    protected internal override void ResetTracking() => lastInstigator = null;
    protected override void OnWrecked(BrakkaPlayerState? instigator) => lastInstigator = instigator;

    protected override void OnWreck(BrakkaPlayerState victim)
    {
        if (victim != lastInstigator) return;
        lastInstigator = null;
        Complete();
    }
}

/// <summary>The first wreck of the round.</summary>
public sealed class FirstBloodChallenge : WreckChallenge
{
    bool hasHappened;

    public override bool IsForOne => true;

    /// <summary>Whoever comes later may have missed it.</summary>
    protected internal override void ResetTracking() =>
        hasHappened = BrakkaGameState.Instance.OrNull()?.Players.Any(player => player is BrakkaPlayerState { Kills: > 0 }) ?? false;

    protected internal override void OnPlayerKilled(BrakkaPlayerState receiver, BrakkaPlayerState? instigator)
    {
        if (hasHappened || !instigator.Exists()) return;
        base.OnPlayerKilled(receiver, instigator);
        hasHappened = true;
    }

    protected override void OnWreck(BrakkaPlayerState victim) => Complete();
}
