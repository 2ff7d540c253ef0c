using System.Numerics;
using Brakka.Rules;
using Brakka.World;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Bots;

/// <summary>How much a driver minds somebody.</summary>
public sealed class ThreatInfo(BrakkaPlayerState target)
{
    public BrakkaPlayerState Target => target;
    public int Threat;
}

/// <summary>Keeps count of who asks for it, and lets the driver go for the worst.</summary>
public sealed class ThreatHandler(BrakkaAiPlayer owner)
{
    /// <summary>Seconds between two choices.</summary>
    public float AggroUpdateInterval = 1;

    /// <summary>Each second, for somebody who hasn't touched anybody for ages, and for somebody nearly wrecked.</summary>
    public float IdleThreatGeneration = 10, LowHealthThreatGeneration = 5;
    public float LowHealthThreatGenerationThresholdNormalized = 0.25f;

    /// <summary>For each point of damage; and each second for the square of every metre from the middle of a sumo arena.</summary>
    public float DamageToThreatRatio = 1, MetreToThreatRatio = 0.0015f;

    readonly List<ThreatInfo> threats = [];
    double lastAggroUpdateTime = double.MinValue;

    /// <summary>The worst one first, since the last choice.</summary>
    public IReadOnlyList<ThreatInfo> Threats => threats;

    /// <summary>Whom it goes for.</summary>
    public BrakkaPlayerState? Aggro { get; private set; }

    public void Update()
    {
        if (Clock.Time - lastAggroUpdateTime >= AggroUpdateInterval) UpdateAggro();
    }

    /// <returns>None for the driver himself.</returns>
    public ThreatInfo? AddThreat(BrakkaPlayerState player)
    {
        if (player == owner.PlayerState) return null;
        if (Find(player) is { } known) return known;
        var threat = new ThreatInfo(player);
        threats.Add(threat);
        return threat;
    }

    /// <summary>With a new car all is forgotten, and the first victim is anybody.</summary>
    public void ClearThreats()
    {
        foreach (var threat in threats) threat.Threat = Chance.Int(1, 10);
        lastAggroUpdateTime = double.MinValue;
    }

    public void OnDamaged(DamageEvent damage)
    {
        if (damage.IsSimulation || (damage.Instigator as BrakkaCar).OrNull()?.Player.OrNull() is not { } player || AddThreat(player) is not { } threat) return;
        threat.Threat += (int)MathF.Ceiling(owner.Profile.ReceivedDamageToThreatMultiplier * DamageToThreatRatio * damage.Damage);
    }

    void UpdateAggro()
    {
        lastAggroUpdateTime = Clock.Time;
        threats.RemoveAll(static threat => !threat.Target.Exists());
        foreach (var player in BrakkaGameState.Instance!.Players)
            if (Find(player) is null && AddThreat((BrakkaPlayerState)player) is { } threat) threat.Threat = Chance.Int(1, 10);
        foreach (var threat in threats) UpdateThreat(threat);
        threats.Sort(static (a, b) => b.Threat.CompareTo(a.Threat));
        if (threats.Count > 0 && threats[0].Threat > 0) Aggro = threats[0].Target;
        owner.SetTarget(Aggro.OrNull()?.Car.OrNull()?.Transform);
    }

    ThreatInfo? Find(PlayerState player)
    {
        foreach (var threat in threats)
            if (threat.Target == player) return threat;
        return null;
    }

    void UpdateThreat(ThreatInfo threat)
    {
        var (player, profile) = (threat.Target, owner.Profile);
        if (player.Car.OrNull() is not { IsAlive: true } car || BrakkaGameState.Instance!.UsesTeams && player.Team == owner.PlayerState.Team)
        {
            threat.Threat = 0;
            return;
        }
        if (DestructionGameMode.Instance.OrNull() is { AreContactTimersEnabled: true } mode && mode.GetContactTimer(player) is { } timer)
            Add(profile.IdlerThreatGenerationMultiplier * (1 - timer.RemainingTimeNormalized) * IdleThreatGeneration);
        if (car.Health <= car.MaxHealth * LowHealthThreatGenerationThresholdNormalized)
            Add(profile.LowHealthThreatGenerationMultiplier * LowHealthThreatGeneration);
        if (SumoGameMode.Instance.OrNull()?.SumoSettings.OrNull()?.Center.OrNull() is { } center)
            Add(Vector3.DistanceSquared(car.Transform.Position, center.Position) * MetreToThreatRatio);

        void Add(float perSecond) => threat.Threat += (int)MathF.Ceiling(AggroUpdateInterval * perSecond);
    }
}
