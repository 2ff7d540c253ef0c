using Brakka.Rules;
using Brakka.World;
using Halcyra.Sessions;

namespace Gallery.Scenes;

/// <summary>The winners of each arena, from all places of the camera.</summary>
sealed class Podium : GalleryScene
{
    static readonly (string Mode, string Arena)[] arenas =
        [("Deathmatch", "ParkingLot1-Day"), ("Deathmatch", "ScrapYard1-Day"), ("FlagHunt", "Quarry1-Day"), ("Sumo", "Sumo1-Day"), ("Race", "Race1-Day")];

    static int Poses => 3;

    public override int Pictures => arenas.Length * Poses;
    public override float Seconds => 1;

    public override void Build() { }

    public override void Turn(int picture)
    {
        var (arena, pose) = Math.DivRem(picture, Poses);
        if (pose == 0 || !BrakkaGameState.Instance.Exists()) EndMatch(arenas[arena]);
        BrakkaWorldSettings.Instance!.VictoryStage!.CameraDolly.SetPose(pose);
    }

    static void EndMatch((string Mode, string Arena) match)
    {
        if (BrakkaGameState.Instance.Exists()) NetplayManager.DisconnectImmediate();
        var load = Runtime.Scenes.Load("Transition");
        PassUntil(() => load.IsDone);
        QuickMatch.Start(match.Arena, match.Mode);
        var curtain = SceneObject.Create("Curtain", HalcyraCore.Instance.PersistentRoot).Add<Camera>();
        (curtain.Depth, curtain.Clear, curtain.Layers) = (1000, Clear.Color, LayerMask.None);
        PassUntil(() => BrakkaGameState.Instance.OrNull() is { RoundManager.HasGo: true });
        BrakkaGameState.Instance!.RoundManager.EndRound();
        double end = Clock.Time + 8;
        PassUntil(() => Clock.Time > end);
        curtain.Object.Destroy();
    }

    static void PassUntil(Func<bool> isTime)
    {
        while (!isTime()) FrameLoop.Step(Clock.PhysicsStep);
    }
}
