/*
 * Plays a match to its end in each listed arena and pictures the victory stage three times, once
 * for each pose of the camera dolly.
 */
using Brakka.Rules;
using Brakka.World;

namespace Gallery.Scenes;

/// <summary>The winners in each arena, from all places of the camera.</summary>
sealed class Podium : MatchScene
{
    const int Poses = 3;

    static readonly (string Mode, string Arena)[] arenas =
        [("Deathmatch", "ParkingLot1-Day"), ("Deathmatch", "ScrapYard1-Day"), ("FlagHunt", "Quarry1-Day"), ("Sumo", "Sumo1-Day"), ("Race", "Race1-Day")];

    public override int Pictures => arenas.Length * Poses;
    public override float Seconds => 1;

    public override void Turn(int picture)
    {
        // Picture 7 gives arena 2 and pose 1, which is the quarry in its second pose.
        var (arena, pose) = Math.DivRem(picture, Poses);
        // Later poses reuse the match that the first one played, unless no game exists yet.
        if (pose == 0 || !BrakkaGameState.Instance.Exists()) Play(arenas[arena].Mode, arenas[arena].Arena, EndRound);
        BrakkaWorldSettings.Instance!.VictoryStage!.CameraDolly.SetPose(pose);
    }

    static void EndRound()
    {
        PassUntil(() => Round.HasGo);
        Round.EndRound();
        Pass(8);
    }
}
