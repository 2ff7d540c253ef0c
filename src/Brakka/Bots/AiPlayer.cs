using System.Numerics;
using Brakka.Rules;
using Brakka.World;
using Halcyra.World;

namespace Brakka.Bots;

/// <summary>Drives a car of the computer, through the same input as a human. This one only knows one thing: at the nearest car.</summary>
public class AiPlayer : Component
{
    /// <summary>Seconds: how long it puts up with standing still, and backs off then.</summary>
    const float Patience = 0.7f, BackingTime = 1.2f;

    float standingTime, backingTime;

    public BrakkaPlayerController Controller { get; private set; } = null!;

    public void SetController(BrakkaPlayerController controller) => Controller = controller;

    protected override void PhysicsTick()
    {
        if (Controller.Pawn.OrNull() is not BrakkaCar { IsAlive: true } car || car.BrakkaCarInputSetup.OrNull() is not { } actions) return;
        if (!Controller.IsInputEnabled || FindNearest(car).OrNull() is not { } target) return;
        standingTime = car.AbsSpeedKmh < 3 ? standingTime + Clock.Delta : 0;
        if (standingTime > Patience) (standingTime, backingTime) = (0, BackingTime);
        backingTime -= Clock.Delta;
        var way = car.Transform.DirectionToLocal(target.Transform.Position - car.Transform.Position);
        float angle = MathF.Atan2(way.X, way.Z) * Maths.ToDegrees;
        Set(car, actions.Steer, Math.Clamp(angle / car.MaxSteerAngle, -1, 1) * (backingTime > 0 ? -1 : 1));
        Set(car, actions.Accelerate, backingTime > 0 ? -1 : 1);
    }

    static void Set(BrakkaCar car, Halcyra.Controls.Action? action, float value)
    {
        if (action.Exists() && car.GetInputAxis(action) is { } axis) axis.Value = value;
    }

    static BrakkaCar? FindNearest(BrakkaCar from)
    {
        var state = BrakkaGameState.Instance!;
        BrakkaCar? nearest = null;
        float shortest = float.MaxValue;
        for (int index = 0; index < state.Pawns.Count; index++)
        {
            if (state.Pawns[index] is not BrakkaCar { IsAlive: true } car || car == from || state.UsesTeams && car.Team == from.Team) continue;
            float distance = Vector3.DistanceSquared(car.Transform.Position, from.Transform.Position);
            if (distance < shortest) (nearest, shortest) = (car, distance);
        }
        return nearest;
    }
}
