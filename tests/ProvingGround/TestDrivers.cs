using System.Numerics;
using Brakka.Bots;
using Brakka.Rules;
using Brakka.World;

namespace ProvingGround;

/// <summary>Somebody's first match: at the nearest car, the flag or along the track, a bit late, without nitro, and backwards when nothing moves.</summary>
sealed class Beginner : AiPlayer
{
    /// <summary>Seconds.</summary>
    const float ReactionTime = 0.4f, Patience = 1, BackingTime = 1.2f;

    /// <summary>Seconds on one spot, in metres, after which he finds the key for a new start.</summary>
    const float LongestWait = 5, Spot = 3;

    /// <summary>Seconds that he stays after somebody.</summary>
    const float Stubbornness = 5;

    /// <summary>Degrees from which on he finds a bend of the track too sharp, and the km/h at which he dares to take it.</summary>
    const float SharpBend = 12, BendSpeedKmh = 60;

    /// <summary>Seconds that he looks ahead on the track, and the part of the way to turn that he steers at once there.</summary>
    const float Foresight = 1, CalmHand = 0.3f;

    readonly Queue<(double Time, float Angle)> seen = [];
    double lastMoved, backsUntil, lastLeft, lastChoice;
    Vector3 spot;
    BrakkaCar? prey;
    FlagSense flagSense = null!;
    Transform guide = null!;

    protected override void OnCreate() => (flagSense, guide) = (new(this), SceneObject.Create("Guide", Transform).Transform);

    protected override void UpdateAi()
    {
        bool isRacing = RaceGameState.Instance.Exists();
        if (isRacing) FollowTrack(RaceGameState.Instance!.Path!);
        else if (FlagHuntAiPlayer.Flag.Exists()) flagSense.Update();
        else if (Clock.Time - lastChoice > Stubbornness || prey.OrNull() is not { IsAlive: true })
        {
            (prey, lastChoice) = (Opponents.Nearest(this), Clock.Time);
            SetTarget(prey.OrNull()?.Transform);
        }
        TrackingInfo.Update();
        seen.Enqueue((Clock.Time, TrackingInfo.AngleToTarget));
        while (seen.Count > 1 && Clock.Time - seen.Peek().Time > ReactionTime) seen.Dequeue();
        if (Car!.AbsSpeedKmh > 3 || !Controller.IsInputEnabled) lastMoved = Clock.Time;
        if (Clock.Time - lastMoved > Patience) (backsUntil, lastMoved) = (Clock.Time + BackingTime, Clock.Time);
        if (Vector3.Distance(Car.Transform.Position, spot) > Spot || !Controller.IsInputEnabled) (spot, lastLeft) = (Car.Transform.Position, Clock.Time);
        if (Clock.Time - lastLeft > LongestWait) BrakkaGameState.Instance!.RequestSpawn(PlayerState.ControllerId, isBot: true);
        float angle = seen.Peek().Angle;
        if (Clock.Time < backsUntil) Drive(-angle, -1);
        else if (isRacing) KeepToTrack(angle);
        else Drive(angle, 1);
    }

    void Drive(float angle, float acceleration)
    {
        SetSteerAngle(angle);
        SetAcceleration(acceleration);
    }

    void KeepToTrack(float angle)
    {
        bool isTooFast = MathF.Abs(angle) > SharpBend && Car!.AbsSpeedKmh > BendSpeedKmh;
        Drive(angle * CalmHand, isTooFast ? 0 : 1);
    }

    void FollowTrack(WaypointCircuit path)
    {
        var tracker = Car!.Object.GetOrAdd<WaypointProgressTracker>();
        (tracker.Target, tracker.Circuit, tracker.LookAheadForTargetFactor) = (guide, path, Foresight);
        SetTarget(guide);
    }
}

/// <summary>Knows the game: picks somebody weak ahead of him with room for a run-up, aims where he will be, and burns nitro for the hit.</summary>
sealed class GoodDriver : BrakkaAiPlayer
{
    /// <summary>Metres for a run-up, and how much farther away somebody seems who is too near for one, fresh from the shop, or behind.</summary>
    const float RunUp = 12, TooNear = 15, Fresh = 20, Behind = 30;

    double lastChoice;
    FlagSense flagSense = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        flagSense = new(this);
    }

    protected override void OnStart() => StateManager.ChangeGoal(BrakkaGoals.Attack);

    protected override void UpdateAi()
    {
        if (FlagHuntAiPlayer.Flag.Exists()) flagSense.Update();
        else if (Clock.Time - lastChoice > 1 || !Target.Exists())
        {
            lastChoice = Clock.Time;
            SetTarget(Opponents.Nearest(this, Reluctance).OrNull()?.Transform);
        }
        base.UpdateAi();
        TrackingInfoPredicted.Update();
        if (StateManager.Action is SeekState && TrackingInfo.AbsAngleToTarget < 60)
            SetSteerAngle(FindFreeWay(TrackingInfoPredicted.AngleToTarget, TrackingInfo.DistanceToTarget) ?? TrackingInfo.AngleToTarget);
    }

    float Reluctance(BrakkaCar car)
    {
        var way = Car!.Transform.ToLocal(car.Transform.Position);
        float angle = MathF.Abs(MathF.Atan2(way.X, way.Z)) / MathF.PI;
        return Fresh * car.Health / car.MaxHealth + Behind * angle + (way.Length() < RunUp ? TooNear : 0);
    }
}

/// <summary>What everybody understands of a flag hunt: go for the flag, and with it where nobody else is.</summary>
sealed class FlagSense(AiPlayer driver)
{
    /// <summary>Seconds on the way to one place.</summary>
    const float Stubbornness = 5;

    double lastChoice;
    bool hadFlag;

    public void Update()
    {
        bool hasFlag = FlagHuntAiPlayer.Flag!.Carrier == driver.Car;
        if (!hasFlag) driver.SetTarget(FlagHuntAiPlayer.GetPrey());
        else if (!hadFlag || Clock.Time - lastChoice > Stubbornness)
        {
            lastChoice = Clock.Time;
            driver.SetTarget(BrakkaGameMode.Instance!.SpawnPoints.MaxBy(place => Opponents.DistanceToNearest(driver, place.Position)));
        }
        hadFlag = hasFlag;
    }
}

static class Opponents
{
    /// <param name="handicap">Metres that somebody seems farther away.</param>
    public static BrakkaCar? Nearest(AiPlayer driver, Func<BrakkaCar, float>? handicap = null) =>
        Of(driver).MinBy(car => Vector3.Distance(car.Transform.Position, driver.Car!.Transform.Position) + (handicap?.Invoke(car) ?? 0));

    /// <summary>In metres from some place.</summary>
    public static float DistanceToNearest(AiPlayer driver, Vector3 place) =>
        Of(driver).Select(car => Vector3.Distance(car.Transform.Position, place)).DefaultIfEmpty(float.MaxValue).Min();

    static IEnumerable<BrakkaCar> Of(AiPlayer driver) =>
        BrakkaGameState.Instance!.Players.Cast<BrakkaPlayerState>()
            .Where(player => player != driver.PlayerState && !(BrakkaGameState.Instance.UsesTeams && player.Team == driver.PlayerState.Team))
            .Select(player => player.Car.OrNull()).OfType<BrakkaCar>().Where(car => car.IsAlive);
}
