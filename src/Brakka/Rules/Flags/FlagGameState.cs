/*
 * Logs what happens to flags and passes a local player's wishes about them to the host. Each flag
 * registers through AddFlag when it starts on a peer, and its events then reach the virtual
 * handlers. The flag mode decides on requests.
 */
using Brakka.World;
using Halcyra.Sessions;

namespace Brakka.Rules;

/// <summary>What peers see of a mode with flags. The flags themselves tell who has them.</summary>
[InitialisedAtStart]
public abstract class FlagGameState : BrakkaGameState
{
    static readonly ConCommand dropFlag = new("dropflag", () => Instance.OrNull()?.DropFlag());

    public static new FlagGameState? Instance => GameState.Instance as FlagGameState;

    public event Action<Flag>? OnFlagSpawned;

    /// <summary>Each flag comes by itself.</summary>
    public virtual void AddFlag(Flag flag)
    {
        // Subscribed before a late client's flag replays its pick-up, so that is heard too.
        flag.OnPickedUp += OnFlagPickedUp;
        flag.OnDropped += OnFlagDropped;
        flag.OnRespawned += OnFlagRespawned;
        OnFlagSpawned.InvokeEach(flag);
    }

    /// <summary>For a car that is driven here and has touched a flag.</summary>
    public void AskFor(Flag flag, BrakkaCar car)
    {
        // Where the mode runs it is asked directly; other peers send ids, and the host checks the
        // car's owner and distance first.
        if (FlagGameMode.Instance.Exists()) FlagGameMode.Instance.TryPickUp(flag, car);
        else ServerTransport.Send(MatchMessage.FlagPickedUp, new FlagPickedUpMessage { Flag = flag.NetworkObject.NetworkId, Car = car.NetworkObject.NetworkId });
    }

    public void DropFlag()
    {
        // The host finds the player by this id among those of the sender.
        if (LocalPlayerState.Exists()) ServerTransport.Send(MatchMessage.DropFlag, new DropFlagMessage { ControllerId = LocalPlayerState.ControllerId });
    }

    protected virtual void OnFlagPickedUp(Flag flag, BrakkaCar carrier) => Log.Info($"{carrier.Player.OrNull()?.Name} picked up the flag.");

    protected virtual void OnFlagDropped(Flag flag, BrakkaCar? carrier) =>
        Log.Info(carrier.OrNull()?.Player.OrNull() is { } player ? $"{player.Name} dropped the flag!" : "The flag has been dropped!");

    protected virtual void OnFlagRespawned(Flag flag) => Log.Info("The flag has been returned!");
}
