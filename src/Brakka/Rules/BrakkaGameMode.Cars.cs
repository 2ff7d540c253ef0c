/*
 * Puts players into their cars on the host. CreatePlayerPawn picks a template, asks GetSpawnPose
 * for a place, instantiates the car, paints it and hooks up its damage events; it returns null
 * when the player isn't ready or no car can be had. A request for a new start leads either to
 * RespawnPlayer or to moving the present car. Cars of winners who leave after the round wait in
 * leftCars until OnRoundStartingInternal clears them.
 */
using System.Numerics;
using Brakka.Garage;
using Brakka.World;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Networking;

namespace Brakka.Rules;

public abstract partial class BrakkaGameMode
{
    /// <summary>Those of winners who have left. They stay on the podium until the next round.</summary>
    readonly List<Pawn> leftCars = [];

    protected override Pawn? CreatePlayerPawn(PlayerInfo player)
    {
        if (player.PlayerState is not BrakkaPlayerState state) return null;
        if (!state.HasFinishedJoining)
        {
            Log.Warning($"Can't spawn pawn for player \"{player.Name}\" because the player hasn't finished joining yet.");
            return null;
        }
        if (ChooseCar(state).OrNull() is not { } template) return null;
        var (position, rotation) = GetSpawnPose(state);
        var car = SceneObject.Instantiate(template, position, rotation);
        car.Body.OrNull()?.SetModifications(WithTeamPaint(state));
        // From here hits and wrecks reach the rules: OnCarBroke settles the credit, and
        // OnPlayerKilled counts the death and may queue a respawn.
        car.OnDamaged += OnCarDamaged;
        car.OnDeath += OnCarBroke;
        return car;
    }

    protected override void DestroyLeavingPlayerPawn(PlayerInfo player, Pawn pawn)
    {
        // A car kept here skips the base call, so ClearLeftCars has to destroy it later.
        if (RoundManager.HasRoundEnded && BrakkaGameState.Winners.Any(winner => winner.Car == pawn)) leftCars.Add(pawn);
        else base.DestroyLeavingPlayerPawn(player, pawn);
    }

    void ClearLeftCars()
    {
        foreach (var car in leftCars)
            if (car.Exists()) NetworkServer.Destroy(car.Object);
        leftCars.Clear();
    }

    /// <summary>Where the player's next car stands, or the present one is put.</summary>
    protected virtual (Vector3 Position, Quaternion Rotation) GetSpawnPose(BrakkaPlayerState player)
    {
        var point = GetSpawnPoint(player);
        // Without a spawn point the car stands at the origin, unrotated.
        return point.Exists() ? (point.Position, point.Rotation) : (default, Quaternion.Identity);
    }

    /// <summary>For somebody who asked for a new start.</summary>
    protected virtual void RepositionPlayer(PlayerInfo player)
    {
        // Works only for a BrakkaPlayerState that has a car; OnPlayerRequestedSpawn comes here
        // only with a living one.
        var state = (BrakkaPlayerState)player.PlayerState!;
        var (position, rotation) = GetSpawnPose(state);
        state.Car!.RpcMove(position, rotation);
    }

    /// <summary>Only a car that stands may go elsewhere: otherwise it would be a way out of every ram.</summary>
    protected override void OnPlayerRequestedSpawn(PlayerInfo player)
    {
        // Whoever has no car gets one at once. A wreck is replaced on request only while
        // AutoRespawnPlayers is off; otherwise DelayedRespawn brings the next car after
        // RespawnTime.
        if (!RoundManager.IsRoundInProgress) return;
        var car = (player.PlayerState as BrakkaPlayerState).OrNull()?.Car;
        if (!car.Exists()) RespawnPlayer(player);
        else if (!(car.IsAlive ? car.IsStanding : !AutoRespawnPlayers)) return;
        else if (car.IsAlive && RespawnMethod == RespawnMethod.Reposition) RepositionPlayer(player);
        else RespawnPlayer(player);
    }

    static BrakkaCar? ChooseCar(BrakkaPlayerState player)
    {
        if (player.CarTemplate.Exists()) return player.CarTemplate;
        var cars = CarManager.Instance.GetCars();
        if (cars.Count == 0)
        {
            Log.Error("Could not spawn player pawn because no cars are registered with the CarManager.");
            return null;
        }
        Log.Warning($"Player \"{player.Name}\" does not have a selected car. Defaulting car to \"{cars[0].Id}\".");
        return cars[0];
    }

    /// <summary>The paint of the team takes the place of the player's own.</summary>
    static List<Modification> WithTeamPaint(BrakkaPlayerState player)
    {
        // A copy, so the team's paint stays out of the player's own list.
        var modifications = new List<Modification>(player.Modifications);
        if (player.Team.OrNull()?.SkinColorModification.OrNull() is not { } paint) return modifications;
        // Without a paint of his own this passes null, which Remove doesn't find, and the list
        // stays as it is.
        modifications.Remove(modifications.OfType<SkinColorModification>().FirstOrDefault()!);
        modifications.Add(paint);
        return modifications;
    }
}
