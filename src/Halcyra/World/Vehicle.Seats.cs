using Halcyra.Sessions;

namespace Halcyra.World;

/// <summary>Who walks up to it gets in; his own pawn waits meanwhile. Cars of a match are simply possessed, and need no seats.</summary>
public abstract partial class Vehicle
{
    public Seat[] Seats = [];

    readonly Dictionary<Controller, Seat> occupants = [];

    public event Action<Controller>? OnPossesStarted, OnPossesEnded;

    public bool HasOccupants => occupants.Count > 0;

    public Seat? GetSeat(Controller occupant) => occupants.GetValueOrDefault(occupant);
    public int GetOccupiedSeatCount() => occupants.Count;

    /// <summary>Takes the first free seat, if there is one.</summary>
    public override void Possess(Controller controller)
    {
        if (Seats.FirstOrDefault(seat => seat.Exists() && !seat.IsOccupied).OrNull() is { } free) Enter(controller, free);
    }

    /// <summary>Only on foot: nobody climbs from one vehicle into another.</summary>
    public void Enter(Controller controller, Seat seat)
    {
        if (seat.IsOccupied || !controller.Pawn.Exists() || controller.Pawn is Vehicle) return;
        occupants[controller] = seat;
        seat.SetOccupant(controller);
        controller.Pawn.Object.IsActive = false;
        controller.Possess(this);
        OnSeatEnter(seat, controller);
        OnPossesStarted.InvokeEach(controller);
    }

    /// <summary>The player of this machine.</summary>
    public virtual void Leave()
    {
        if (GameState.Instance.OrNull()?.LocalPlayerState.OrNull()?.Controller.OrNull() is { } local) Leave(local);
    }

    public virtual void Leave(Controller controller)
    {
        if (!occupants.Remove(controller, out var seat)) return;
        var pawn = seat.OccupantPawn.OrNull();
        seat.SetOccupant(null);
        if (pawn.Exists())
        {
            if (seat.ExitTransform.Exists()) pawn.Transform.SetPose(seat.ExitTransform.Position, seat.ExitTransform.Rotation);
            pawn.Object.IsActive = true;
            if (pawn.Rigidbody.Exists()) pawn.Rigidbody.Velocity = pawn.Rigidbody.AngularVelocity = default;
        }
        controller.Possess(pawn);
        OnSeatExit(seat, controller);
        OnPossesEnded.InvokeEach(controller);
    }

    protected virtual void OnSeatEnter(Seat seat, Controller occupant) { }
    protected virtual void OnSeatExit(Seat seat, Controller occupant) { }
}
