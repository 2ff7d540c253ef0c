/*
 * Each tick the controller's look axes go into a LookHandler, whose rotation GetEyesPose joins to
 * the first seat's viewpoint position. OnCreate makes that handler from the input setup's two
 * actions, so it must run before the rest.
 */
using Halcyra.Controls;

namespace Halcyra.World;

/// <summary>A place to sit and look around, without wheels: on a grandstand, a ride, a crane.</summary>
public class PlayerHolder : Vehicle, IFirstPersonViewable
{
    /// <summary>
    /// Null too when the input setup is of another kind.
    /// </summary>
    public PlayerHolderInputSetup? PlayerHolderInputSetup => InputSetup as PlayerHolderInputSetup;
    public LookHandler LookHandler { get; private set; } = null!;

    public virtual ViewInfo GetEyesPose()
    {
        var eyes = Seats.FirstOrDefault().OrNull()?.ViewpointTransform.OrNull() ?? Transform;
        // The seat gives only the position. Of the holder's own turn, the last argument takes yaw
        // alone, without pitch or roll.
        return new(eyes.Position, LookHandler.Rotation, 90, Maths.Rotation(0, Transform.Angles.Y, 0) * LookHandler.Ahead);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!PlayerHolderInputSetup.Exists()) Log.Error($"{Name} has no input setup for looking around", this);
        LookHandler = new(Transform, PlayerHolderInputSetup.OrNull()?.LookX, PlayerHolderInputSetup.OrNull()?.LookY);
    }

    protected override void Tick()
    {
        // With no controller the last rotation stays, even if the holder turns.
        if (Controller.Exists()) LookHandler.Update(Controller);
    }

    /// <summary>Everybody looks straight ahead first.</summary>
    protected override void OnSeatEnter(Seat seat, Controller occupant)
    {
        // Somebody else getting in must not reset this player's view.
        if (occupant.Player.OrNull() is { IsLocalPlayer: true }) LookHandler.ResetRotation();
    }
}

public sealed class PlayerHolderInputSetup : InputSetup
{
    public Controls.Action? LookX, LookY;

    protected override IReadOnlyList<Controls.Action> GetActions() => [LookX!, LookY!];
}
