/*
 * Plays real matches up to chosen moments and shows what the player then sees. Each entry of the
 * table names a mode, an arena and an action; Turn hands them to Play, and the action drives,
 * waits or steps in until the moment has come. The helpers below are those actions, built from
 * Drive, Pass and PassUntil.
 */
using Brakka.Rules;
using Brakka.World;
using Halcyra.Sessions;
using Runtime.Devices;

namespace Gallery.Scenes;

/// <summary>What a player sees of a match: each mode, then the way from the wait for others to the podium.</summary>
sealed class Match : MatchScene
{
    /// <summary>
    /// The index is both the picture's number and its random seed, so moving an entry can also
    /// change how its match goes.
    /// </summary>
    static readonly (string Mode, string Arena, Action Play)[] moments =
    [
        ("Deathmatch", "ParkingLot1-Day", () => Drive(30)),
        ("TeamDeathmatch", "ScrapYard1-Day", () => Drive(30)),
        ("FlagHunt", "Quarry1-Day", () => Drive(25)),
        ("Sumo", "Sumo1-Day", () => Drive(20)),
        ("Race", "Race1-Day", () => Drive(25)),
        ("Deathmatch", "ParkingLot1-Day", WaitAlone),
        ("Deathmatch", "ParkingLot1-Day", () => PassUntil(() => Round.IsCountdownInProgress && Round.CountdownEndTime - NetplayManager.Time < 1.7)),
        ("Deathmatch", "ParkingLot1-Day", () => BeWrecked(0.8)),
        ("Deathmatch", "ParkingLot1-Day", () => BeWrecked(3.6)),
        ("TeamDeathmatch", "ParkingLot1-Day", WreckOthers),
        ("Deathmatch", "ScrapYard1-Day", TouchScreen),
        ("Deathmatch", "ScrapYard1-Day", () => Enter("hud_scale 0.7")),
        ("TeamDeathmatch", "ParkingLot1-Day", () => Pass(2)),
        ("TeamDeathmatch", "ParkingLot1-Day", () => Enter("scoreboard")),
        ("Deathmatch", "ParkingLot1-Day", () => Enter("pause")),
        ("Deathmatch", "ParkingLot1-Day", () => Enter("hud_testchallengecompletion")),
        ("Deathmatch", "ParkingLot1-Day", () => Enter("hud_testleveledup")),
        ("Deathmatch", "ParkingLot1-Day", () => End(1)),
        ("TeamDeathmatch", "ParkingLot1-Day", () => End(1)),
        ("Deathmatch", "ParkingLot1-Day", () => End(9)),
    ];

    public override int Pictures => moments.Length;
    public override float Seconds => 0.4f;

    /// <summary>The countdown: everybody is there, and it comes soon.</summary>
    public override int Sample => 6;

    public override void Turn(int picture)
    {
        var (mode, arena, play) = moments[picture];
        Chance.Seed(picture);
        Play(mode, arena, play);
    }

    /// <summary>
    /// The argument is the time that passes after the wreck: 0.8 seconds shows it fresh, 3.6 what
    /// comes later.
    /// </summary>
    static void BeWrecked(double secondsBefore)
    {
        Drive(12);
        Wreck(State.LocalCar!, ((BrakkaPlayerState)State.BotPlayers[0]).Car!);
        Pass(secondsBefore);
    }

    /// <summary>The last one falls to the player.</summary>
    static void WreckOthers()
    {
        Drive(12);
        var cars = State.BotPlayers.Select(bot => ((BrakkaPlayerState)bot).Car!).ToList();
        // Car 0 falls to car 1, 1 to 2 and 2 to 3, so at least four bots are needed.
        for (int i = 0; i < 3; i++) Wreck(cars[i], cars[i + 1]);
        Pass(0.4);
        // The victim must still be alive and in the other team; Last throws if there is no such
        // car.
        Wreck(cars.Last(car => car.IsAlive && car.Team != State.LocalCar!.Team), State.LocalCar!);
    }

    /// <summary>
    /// Damage equal to the health that is left takes all of it, however much the car has lost
    /// before.
    /// </summary>
    static void Wreck(BrakkaCar car, BrakkaCar by) => car.TakeDamage(new() { Damage = car.Health, Instigator = by });

    static void WaitAlone()
    {
        // One bot is let in, and both it and the player must be there before the safeguard is
        // added. Its constant false is meant to hold the round back while the last second passes.
        GameMode.BotQuota = 1;
        PassUntil(() => State.BotPlayers.Count == 1 && State.LocalPlayerState.Exists());
        State.RoundManager.AddRoundStartSafeguard(() => false);
        Pass(1);
    }

    static void TouchScreen()
    {
        Input.Touches.Press(0, new(400, 400));
        // Time passes between press and release, so that frames run while the finger is down.
        Pass(0.1);
        Input.Touches.Release(0);
        Drive(3);
    }

    static void Enter(string command)
    {
        Drive(15);
        Halcyra.Core.Console.Submit(command);
    }

    static void End(double secondsBefore)
    {
        // The round needs some play before it ends, so that there are scores. The argument is the
        // time since the end: 1 second or 9.
        Drive(20);
        Round.EndRound();
        Pass(secondsBefore);
    }
}
