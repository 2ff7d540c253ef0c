/*
 * Lets a driver go through the car catalogue in an endless round with no bots. The two console
 * commands call ChangeCar, which gives the player the next or previous car, respawns him and moves
 * the new car to the old one's pose and speed. The respawn asks for a pawn, and CreatePlayerPawn
 * may answer with PawnTemplate instead of a car. Its game state gives every player the ranking
 * position 0.
 */
using Brakka.Garage;
using Brakka.World;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

/// <summary>A drive alone, without an end. The console takes the driver through all cars of the catalogue.</summary>
[InitialisedAtStart]
public sealed class DevelopmentGameMode : BrakkaGameMode
{
    static readonly ConCommand nextCar = new("dev_car_next", () => (Instance as DevelopmentGameMode).OrNull()?.ChangeCar(1), flags: ConFlags.Development);
    static readonly ConCommand previousCar = new("dev_car_prev", () => (Instance as DevelopmentGameMode).OrNull()?.ChangeCar(-1), flags: ConFlags.Development);

    /// <summary>What everybody is here; none: he drives his car.</summary>
    public Pawn? PawnTemplate;

    /// <summary>
    /// Before the first car, so that a first step of 1 gives car 0. A step of -1 from here would
    /// give -2 and is refused.
    /// </summary>
    int index = -1;

    /// <summary>Goes on with another car, at the same place and speed. The list has ends.</summary>
    public void ChangeCar(int step)
    {
        var cars = CarManager.Instance.Cars;
        // Checked before the index changes, so a refused step leaves the present choice as it was.
        if (index + step < 0 || index + step >= cars.Count || BrakkaGameState.LocalPlayerState is not BrakkaPlayerState player) return;
        index += step;
        Log.Info($"Car changed to {cars[index].Id} ({index + 1}/{cars.Count})");
        player.SetCar(cars[index], cars[index].Get<Body>().OrNull()?.StockModifications ?? []);
        // The new choice is already stored in the player state. Without a car that has a body
        // there is no pose to hand on, so no respawn is asked for here.
        if (player.Car.OrNull()?.Rigidbody.OrNull() is not { } body) return;
        // Read before the respawn, which doesn't keep the current pawn.
        var (position, rotation, velocity, turning) = (body.Position, body.Rotation, body.Velocity, body.AngularVelocity);
        var next = (BrakkaCar)RespawnPlayer(player, keepCurrentPawn: false)!;
        next.Move(position, rotation);
        (next.Rigidbody!.Velocity, next.Rigidbody.AngularVelocity) = (velocity, turning);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        BotQuota = 0;
        AllowPlayingAlone = true;
        // Without a limit RoundManager.Update doesn't end the round, and without a countdown HasGo
        // is true as soon as the round has started.
        RoundManager.HasTimeLimit = RoundManager.HasCountdown = false;
    }

    protected override Pawn? CreatePlayerPawn(PlayerInfo player)
    {
        // The template waits until the player has finished joining; until then, or without a
        // template, the base chooses the pawn.
        if (!PawnTemplate.Exists() || player.PlayerState is not BrakkaPlayerState { HasFinishedJoining: true } state) return base.CreatePlayerPawn(player);
        var (position, rotation) = GetSpawnPose(state);
        return SceneObject.Instantiate(PawnTemplate, position, rotation);
    }

    protected override GameModeWorldSettings? GetGameModeWorldSettings(WorldSettings world) => null;

    protected override void OnPlayerStateSpawned(PlayerState player)
    {
        base.OnPlayerStateSpawned(player);
        if (player.Controller.OrNull()?.PlayerCameraManager is BrakkaPlayerCameraManager camera)
            camera.FadeDuringPawnChange = camera.CameraShakeSettings.IsEnabled = false;
    }
}

public class DevelopmentGameState : BrakkaGameState
{
    /// <summary>Nobody races anybody here.</summary>
    public override int GetRankingPosition(BrakkaPlayerState player) => 0;
}
