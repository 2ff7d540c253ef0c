/*
 * Takes one picture for each arena, close to one of its boards. Turn starts from an empty scene,
 * loads the arena, switches the boards on, moves the camera in front of one and then starts the
 * network that serves them.
 */
using System.Numerics;
using Brakka.Commerce;
using Halcyra.Commerce;

namespace Gallery.Scenes;

/// <summary>The boards of each arena with posters on them, as drivers see them near by.</summary>
sealed class Boards : GalleryScene
{
    static readonly string[] arenas = ["ParkingLot1-Day", "ScrapYard1-Day", "Quarry1-Day", "Sumo1-Day", "Race1-Day"];

    public override int Pictures => arenas.Length;
    public override float Seconds => 0.6f;

    public override void Build() { }

    public override void Turn(int picture)
    {
        foreach (var root in Runtime.Scenes.Active.Roots.ToList()) root.Destroy();
        // This view is only a start: the board's place can be read once the arena is there.
        var camera = Arena(arenas[picture], default, Vector3.UnitZ, 60);
        InPlayAdsController.Instance!.SetActiveInPlayAds(true);
        var board = InPlayAdsController.Instance.Transform.Children.ElementAt(1);
        var middle = board.Position + 5 * Vector3.UnitY;
        camera.Transform.Position = middle - 17 * board.Forward - 3 * board.Right;
        camera.Transform.LookAt(middle);
        var network = SceneObject.Create("Network").Add<HouseBoards>();
        // The camera is handed over before Start, already in its final place.
        network.MainCamera = camera;
        network.Start("gallery", BoardPlatform.Desktop, restrictPersonalData: true, new());
    }
}
