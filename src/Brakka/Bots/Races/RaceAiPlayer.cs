using System.Numerics;
using Brakka.Rules;
using Brakka.World;

namespace Brakka.Bots;

/// <summary>Follows a point that goes ahead of it along the racing line.</summary>
public sealed class RaceAiPlayer : BrakkaAiPlayer
{
    const string FollowPath = "FOLLOWPATH";

    /// <summary>Metres ahead at which it looks for bends, and metres between two looks.</summary>
    const float Sight = 120, Step = 5;

    /// <summary>Metres from the line at which it drives, and seconds to somebody ahead of whom it then changes the side.</summary>
    const float Lane = 3, PassingTime = 0.8f;

    /// <summary>Metres ahead that it looks for others at least, and metres behind its middle at which somebody is still beside it.</summary>
    const float ClosestLook = 10, Beside = 3;

    /// <summary>Seconds that he keeps to either: nobody wants the same nose in his mirror for a whole lap.</summary>
    const float MoodTime = 4;

    /// <summary>Metres per second squared that a driver trusts his tyres with in a bend: the most timid one, and the boldest.</summary>
    public Vector2 CorneringRange = new(10, 10);

    /// <summary>How likely a driver feels like shoving who is in his way, instead of going round him.</summary>
    public float ShovingChance = 0.5f;

    float cornering;
    bool isShoving;
    double nextMood;
    Transform targetHelper = null!;
    WaypointProgressTracker? tracker;

    protected override void RegisterStates()
    {
        base.RegisterStates();
        StateManager.RegisterGoal(new FollowPathState(), FollowPath);
        StateManager.RegisterAction(new RaceSeekState(), BrakkaActions.Seek);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        cornering = Chance.Float(CorneringRange.X, CorneringRange.Y);
        targetHelper = SceneObject.Create("Guide", Transform).Transform;
    }

    protected override void OnStart()
    {
        StateManager.ChangeGoal(FollowPath);
        SetTarget(targetHelper);
    }

    protected override void SetCar(BrakkaCar? car)
    {
        base.SetCar(car);
        if (!car.Exists() || RaceGameState.Instance.OrNull()?.Path.OrNull() is not { } path) return;
        tracker = car.Object.GetOrAdd<WaypointProgressTracker>();
        (tracker.Target, tracker.Circuit) = (targetHelper, path);
    }

    /// <summary>Past whoever is in the way, or into him.</summary>
    public void ChooseLane()
    {
        if (!tracker.Exists() || FindRival().OrNull() is not { } rival) return;
        if (Clock.Time > nextMood) (isShoving, nextMood) = (Chance.Is(ShovingChance), Clock.Time + MoodTime);
        float lane = tracker.GetLane(rival.Transform.Position);
        tracker.Lane = isShoving ? lane : lane > 0 ? -Lane : Lane;
    }

    /// <summary>The nearest one ahead or beside it.</summary>
    BrakkaCar? FindRival()
    {
        BrakkaCar? rival = null;
        float nearest = MathF.Max(Car!.AbsSpeedMs * PassingTime, ClosestLook);
        foreach (var player in BrakkaGameState.Instance!.Players)
        {
            if (((BrakkaPlayerState)player).Car.OrNull() is not { IsAlive: true } car || car == Car) continue;
            var way = Car.Transform.ToLocal(car.Transform.Position);
            if (way.Z > -Beside && way.Length() < nearest) (rival, nearest) = (car, way.Length());
        }
        return rival;
    }

    /// <summary>Metres per second at which it still gets round all the bends ahead.</summary>
    public float GetSafeSpeed()
    {
        float safe = float.MaxValue;
        if (!tracker.Exists()) return safe;
        for (float ahead = 0; ahead < Sight; ahead += Step)
            if (tracker.Circuit.GetBend(tracker.ProgressDistance + ahead) is > 0 and var bend)
                safe = Math.Min(safe, MathF.Sqrt(cornering / bend + 2 * Braking * ahead));
        return safe;
    }
}
