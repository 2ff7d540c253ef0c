using System.Numerics;
using Brakka.Rules;
using Brakka.World;
using Halcyra.World;

namespace ProvingGround;

/// <summary>What somebody did in a round.</summary>
sealed class Deeds(BrakkaPlayerState player)
{
    /// <summary>Metres: who hasn't left such a circle stands still. One step further is a new start, not a drive.</summary>
    const float Spot = 2, LongestStep = 3;

    /// <summary>Km/h below which somebody isn't driving.</summary>
    const float Crawl = 4;

    Vector3 place, spot;
    double spotTime;
    BrakkaCar? car;

    public BrakkaPlayerState Player => player;
    public bool IsGuest { get; } = ((BrakkaPlayerController)player.Controller!).AiPlayer.OrNull()?.Name == ArenaMatch.TestDriver;
    public string Car { get; private set; } = "";
    public int Score { get; private set; }
    public int Hits, Wrecks, Wrecked, Falls, FallsUnpushed, Flags, Walls;

    /// <summary>Metres, and seconds on one spot.</summary>
    public float Driven, Still;

    /// <summary>Physics steps in a car, and those of them in which it hardly moved.</summary>
    public int Steps, IdleSteps;

    /// <summary>Seconds after GO; none for who never got there.</summary>
    public double? Finished;

    /// <summary>After each physics step since GO.</summary>
    public void Follow(double time)
    {
        Score = player.Score;
        if (Finished is null && player is RacePlayerState { HasFinished: true }) Finished = time;
        if (player.Car.OrNull() is not { IsAlive: true } driven || Finished is not null)
        {
            car = null;
            return;
        }
        Steps++;
        if (driven.AbsSpeedKmh < Crawl) IdleSteps++;
        var now = driven.Transform.Position;
        float step = Vector3.Distance(now, place);
        bool isNew = driven != car || step > LongestStep;
        if (!isNew) Driven += step;
        if (isNew || Vector3.Distance(now, spot) > Spot) (spot, spotTime) = (now, time);
        else Still = Math.Max(Still, (float)(time - spotTime));
        (car, place, Car) = (driven, now, driven.Name);
    }
}

/// <summary>Listens to a round from GO to its end.</summary>
sealed class MatchRecord
{
    /// <summary>Metres per second into a wall that look like a mistake.</summary>
    const float HardHit = 5;

    /// <summary>Seconds that one may keep a flag before it gets boring for the others.</summary>
    const double LongestCarry = 20;

    readonly BrakkaGameState match;
    readonly double began = Clock.RealTime;
    double go = -1, lastCarrier;

    public MatchRecord(BrakkaGameState match)
    {
        this.match = match;
        Players = [.. match.Players.Cast<BrakkaPlayerState>().Select(player => new Deeds(player))];
        match.OnPlayerKilledEvent += OnWreck;
        match.OnPawnAdd += Watch;
        foreach (var player in Players)
            if (player.Player.Car.OrNull() is { } car) Watch(car);
        if (match is FlagGameState flags) flags.OnFlagSpawned += flag => flag.OnPickedUp += OnFlagTaken;
        if (FlagHuntGameState.Instance.OrNull()?.Flag.OrNull() is { } standing) standing.OnPickedUp += OnFlagTaken;
    }

    /// <summary>Best first, once it is finished.</summary>
    public Deeds[] Players { get; private set; }

    /// <summary>All in seconds. The first hit is counted from GO.</summary>
    public double Length { get; private set; }
    public double FirstHit { get; private set; } = double.NaN;
    public int Carriers { get; private set; }
    public double LongestWithoutNewCarrier { get; private set; }

    /// <summary>What carriers had the flag for longer.</summary>
    public double Overtime { get; private set; }
    public double RealSeconds { get; private set; }

    double Time => Clock.Time - go;

    public void Update()
    {
        if (go < 0) go = Clock.Time;
        foreach (var player in Players) player.Follow(Time);
    }

    public void Finish()
    {
        NoteCarrier();
        (Length, RealSeconds) = (Time, Clock.RealTime - began);
        Players = [.. Players.OrderBy(player => match.GetRankingPosition(player.Player))];
    }

    /// <summary>That of a test driver; 0 without one.</summary>
    public int GuestPlace => Array.FindIndex(Players, player => player.IsGuest) + 1;

    public int Sum(Func<Deeds, int> of) => Players.Sum(of);

    Deeds? Of(BrakkaPlayerState? player) => Array.Find(Players, deeds => deeds.Player == player);

    void Watch(Pawn pawn)
    {
        if (pawn is not BrakkaCar car) return;
        car.OnHitOpponent += OnHit;
        car.OnHit += hit => OnHitAny(car, hit);
    }

    void OnHitAny(BrakkaCar car, CollisionDamageEvent hit)
    {
        if (hit.Instigator.Exists() || !hit.HasContactPoint || Of(car.Player) is not { } player) return;
        var contact = hit.FirstContactPoint;
        bool isWall = contact.OtherCollider.Object.Layer == Layers.Find("World") && MathF.Abs(contact.Normal.Y) < 0.5f;
        if (isWall && MathF.Abs(Vector3.Dot(hit.Velocity, contact.Normal)) > HardHit) player.Walls++;
    }

    void OnHit(BrakkaCar by, BrakkaCar receiver, DamageEvent damage)
    {
        if (damage.IsSimulation || damage.Damage == 0 || Of(by.Player) is not { } player) return;
        player.Hits++;
        if (double.IsNaN(FirstHit)) FirstHit = Time;
    }

    void OnWreck(BrakkaPlayerState receiver, BrakkaPlayerState? instigator, DeathFlags flags)
    {
        if (Of(receiver) is not { } wrecked) return;
        wrecked.Wrecked++;
        if (Of(instigator) is { } by) by.Wrecks++;
        if (!flags.HasFlag(DeathFlags.Suicide)) return;
        wrecked.Falls++;
        if (!instigator.Exists()) wrecked.FallsUnpushed++;
    }

    void OnFlagTaken(Flag flag, BrakkaCar car)
    {
        NoteCarrier();
        Carriers++;
        if (Of(car.Player) is { } player) player.Flags++;
    }

    void NoteCarrier()
    {
        LongestWithoutNewCarrier = Math.Max(LongestWithoutNewCarrier, Time - lastCarrier);
        Overtime += Math.Max(Time - lastCarrier - LongestCarry, 0);
        lastCarrier = Time;
    }
}
