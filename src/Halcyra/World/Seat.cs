using Runtime.Physics;

namespace Halcyra.World;

/// <summary>A place in a vehicle that somebody gets in from outside.</summary>
public sealed class Seat : Component
{
    public BoxCollider? EnterTrigger;

    /// <summary>The eyes of who sits here, and where he gets out; without the latter he stands where he got in.</summary>
    public Transform? ViewpointTransform, ExitTransform;

    public event Action<Seat, Controller>? OnEnter, OnExit;

    public Controller? Occupant { get; private set; }

    /// <summary>What the occupant walked in with.</summary>
    public Pawn? OccupantPawn { get; private set; }

    public bool IsOccupied => Occupant.Exists();

    /// <summary>None leaves it empty.</summary>
    public void SetOccupant(Controller? controller)
    {
        if (IsOccupied) Exit();
        if (controller.Exists()) Enter(controller);
    }

    void Enter(Controller controller)
    {
        (Occupant, OccupantPawn) = (controller, controller.Pawn);
        OnEnter.InvokeEach(this, controller);
    }

    void Exit()
    {
        OnExit.InvokeEach(this, Occupant!);
        (Occupant, OccupantPawn) = (null, null);
    }
}
