using System.Numerics;
using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Physics;
using Runtime.Ui;

namespace Brakka.World;

/// <summary>A place on the podium, with the winner's car and his name.</summary>
[FindsParts]
public sealed class VictoryStagePlatform : Component
{
    public Transform SpawnPoint = null!;
    public VictoryStagePlate Plate = null!;

    BrakkaCar? car;
    bool hasMadeCar;

    public void SetPlayer(WinningPlayerInfo? winner)
    {
        Plate.SetPlayer(winner);
        ClearCar();
        if (winner is null) return;
        car = winner.Car.OrNull() is { IsAlive: true } own ? own : MakeCar(winner.Player);
        if (car.Exists()) Place(car);
    }

    /// <summary>For a winner whose car is gone, or a wreck.</summary>
    BrakkaCar? MakeCar(BrakkaPlayerState? player)
    {
        if (!player.Exists()) return null;
        if (!player.HasFinishedJoining || !player.CarTemplate.Exists())
        {
            Log.Warning($"Could not show the car of winner \"{player.Name}\".");
            return null;
        }
        hasMadeCar = true;
        var made = SceneObject.Instantiate(player.CarTemplate, SpawnPoint.Position, SpawnPoint.Rotation);
        made.Body.OrNull()?.SetModifications(player.Modifications);
        return made;
    }

    void Place(BrakkaCar shown)
    {
        SetFrozen(shown, true);
        shown.Controller.OrNull()?.ResetInput();
        shown.Move(SpawnPoint.Position, SpawnPoint.Rotation);
        (shown.Rigidbody!.Velocity, shown.Rigidbody.AngularVelocity) = (Vector3.Zero, Vector3.Zero);
    }

    void ClearCar()
    {
        if (car.Exists() && hasMadeCar) car.Object.Destroy();
        else if (car.Exists()) SetFrozen(car, false);
        (car, hasMadeCar) = (null, false);
    }

    /// <summary>Nothing moves or breaks it there, neither here nor on the network. It may settle on its wheels.</summary>
    static void SetFrozen(BrakkaCar shown, bool isFrozen)
    {
        if (shown.Get<StateSynchronizer>().OrNull() is { } synchronizer) synchronizer.IsEnabled = !isFrozen;
        shown.IsGodModeEnabled = isFrozen;
        shown.Rigidbody!.Locks = isFrozen ? MotionLocks.PositionX | MotionLocks.PositionZ : MotionLocks.None;
    }
}

/// <summary>The name and the score of a winner, above his car.</summary>
[FindsParts]
public sealed class VictoryStagePlate : Component
{
    public SceneObject Card = null!;
    public Label PlayerNameText = null!, ScoreText = null!;

    protected override void OnCreate() => Card.IsActive = false;

    public void SetPlayer(WinningPlayerInfo? player)
    {
        Card.IsActive = player is not null;
        if (player is null) return;
        PlayerNameText.Text = TextTools.NameToRichText(player.Name);
        ScoreText.Text = $"{player.Score:N0}";
    }
}
