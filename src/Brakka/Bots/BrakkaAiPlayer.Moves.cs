using System.Numerics;
using Runtime.Physics;

namespace Brakka.Bots;

// What several goals and actions ask for.
public abstract partial class BrakkaAiPlayer
{
    /// <summary>Metres that it looks ahead at least, seconds of driving otherwise, and half the width of a car.</summary>
    const float ShortestLook = 7, LookTime = 1.1f, HalfWidth = 1.1f;

    /// <summary>Degrees between two ways that it considers, and the farthest one from the wanted.</summary>
    const float WayStep = 18, FarthestWay = 108;

    /// <summary>Metres that it backs off for a turn, and metres from the middle of the car at which a wall before its nose leaves no room for one.</summary>
    const float RoomToTurn = 6, NoseRoom = 3.6f;

    /// <summary>Metres that matter of a view, and how many a degree of turning is worth.</summary>
    const float LongestView = 80, CostOfTurning = 0.1f;

    /// <summary>Metres per second squared that it trusts its brakes with.</summary>
    protected const float Braking = 7;

    /// <summary>Degrees within which it hits what it aims at.</summary>
    const float RamAngle = 15;

    /// <summary>What points up further than this can be climbed.</summary>
    const float Climbable = 0.5f;

    /// <summary>The way nearest to the wanted one that no wall or pit bars, in degrees from ahead; none if it would have to turn round first.</summary>
    public float? FindFreeWay(float angle, float distance)
    {
        float look = Math.Min(distance, Math.Max(ShortestLook, Car!.AbsSpeedMs * LookTime));
        if (IsFree(angle, look)) return IfReachable(angle);
        // Rather the side to which it turns already.
        float side = angle >= 0 ? -1 : 1;
        for (float turn = WayStep; turn <= FarthestWay; turn += WayStep)
            for (int i = 0; i < 2; i++, side = -side)
                if (IsFree(angle + side * turn, look)) return IfReachable(Maths.DeltaAngle(0, angle + side * turn));
        return null;
    }

    /// <summary>The way with the widest view, in degrees from ahead; rather one that needs no turn. None in a corner.</summary>
    public float? FindOpenWay()
    {
        (float Angle, float Worth) best = default;
        float left = View(-FarthestWay - WayStep), view = View(-FarthestWay);
        for (float angle = -FarthestWay; angle <= FarthestWay; angle += WayStep)
        {
            float right = View(angle + WayStep), worth = (left + view + right) / 3 - MathF.Abs(angle) * CostOfTurning;
            if (view > ShortestLook && worth > best.Worth) best = (angle, worth);
            (left, view) = (view, right);
        }
        return best.Worth > 0 ? IfReachable(best.Angle) : null;
    }

    /// <summary>For room to turn: on and on in one direction, until it can.</summary>
    public void KeepDistance(float accelerationSign) => StartDistancing(20, accelerationSign, fromTarget: true);

    /// <summary>The other way than it tried.</summary>
    public void BackOffWhenStuck()
    {
        if (IsStuck && !IsDistancing) BackOff(10, GetAccelerationAxis() > 0 ? -1 : 1);
    }

    /// <summary>For so many metres, and with the wheel turned so that it then faces its target.</summary>
    public void BackOff(float metres, float accelerationSign) => StartDistancing(metres, accelerationSign, fromTarget: false);

    /// <summary>Slows down, and turns round backwards.</summary>
    public void LeaveCorner()
    {
        SetNitroEnabled(false);
        if (Car!.SignedSpeedMs > Rest) SetBrake(1);
        else BackOff(RoomToTurn, -1);
    }

    public void DriveAimlessly(float speedKmh)
    {
        ((DriveAimlesslyState)StateManager.GetAction(BrakkaActions.DriveAimlessly)!).DesiredSpeedKmh = speedKmh;
        StateManager.ChangeAction(BrakkaActions.DriveAimlessly);
    }

    /// <summary>Before a wall, unless somebody to ram stands between them.</summary>
    public bool IsTooFastForWall(TrackingInfo prey)
    {
        float look = GetStoppingDistance(1);
        if (prey.AbsAngleToTarget < RamAngle) look = Math.Min(look, prey.DistanceToTarget);
        return Car!.SignedSpeedMs > Rest && !IsFree(GetRaycastOrigin(), Car.Transform.Forward, look);
    }

    public void Brake()
    {
        SetBrake(1);
        SetNitroEnabled(false);
    }

    /// <summary>By a wall or a car that it can just stop for, ahead or behind.</summary>
    public bool IsWayBlocked(float sign)
    {
        var seen = Look(Car!.Transform.Forward * sign, GetStoppingDistance(sign), WorldLayer | Layers.Find("Vehicles"), carsBlockLook: false);
        return seen.HasRaycastHit && seen.Hit.Normal.Y <= Climbable;
    }

    /// <summary>Metres from the middle of the car.</summary>
    float GetStoppingDistance(float sign)
    {
        float speed = MathF.Max(Car!.SignedSpeedMs * sign, 0);
        return NoseRoom + speed * speed / (2 * Braking);
    }

    void StartDistancing(float metres, float accelerationSign, bool fromTarget)
    {
        var state = (DistanceState)StateManager.GetAction(BrakkaActions.Distance)!;
        (state.DesiredDistance, state.AccelerationSign) = (metres, accelerationSign);
        (state.DistanceFromTarget, state.SteerAwayFromTarget) = (fromTarget, !fromTarget);
        StateManager.ChangeAction(BrakkaActions.Distance);
    }

    /// <summary>With its nose against a wall it can't turn that way.</summary>
    float? IfReachable(float angle) => MathF.Abs(angle) <= Car!.MaxSteerAngle || IsFree(0, NoseRoom) ? angle : null;

    /// <summary>Metres to the next wall.</summary>
    float View(float angle)
    {
        var way = Vector3.Transform(Vector3.UnitZ, Maths.Rotation(0, Car!.Transform.Angles.Y + angle, 0));
        return PhysicsWorld.RayCast(GetRaycastOrigin(), way, out var hit, LongestView, WorldLayer) && hit.Normal.Y <= Climbable ? hit.Distance : LongestView;
    }

    /// <summary>For both sides of the car, and for its middle, since there are posts.</summary>
    bool IsFree(float angle, float distance)
    {
        var way = Vector3.Transform(Vector3.UnitZ, Maths.Rotation(0, Car!.Transform.Angles.Y + angle, 0));
        var aside = new Vector3(way.Z, 0, -way.X) * HalfWidth;
        return IsFree(GetRaycastOrigin(), way, distance) && IsFree(GetRaycastOrigin() + aside, way, distance) && IsFree(GetRaycastOrigin() - aside, way, distance)
            && HasGround(way * distance) && HasGround(way * (distance / 2));
    }

    bool IsFree(Vector3 from, Vector3 way, float distance) =>
        !PhysicsWorld.RayCast(from, way, out var hit, distance, WorldLayer) || hit.Normal.Y > Climbable;
}
