/*
 * Walks a player's pawn through the workshop and takes a picture at each of the listed views. The
 * first Turn starts the match and waits for the pawn; later ones go on in the same match. Each
 * places the pawn through Stand, lets time pass so that the devices can react, and only then asks
 * for the picture.
 */
using System.Numerics;
using Halcyra.Sessions;
using Halcyra.World;

namespace Gallery.Scenes;

/// <summary>The hall of devices, as one sees it who walks through it.</summary>
sealed class Workshop : MatchScene
{
    /// <summary>Where he stands, what he looks at, and how long he has been there.</summary>
    static readonly (Vector3 At, Vector3 To, float Seconds)[] views =
    [
        (new(0, 0, -13.5f), new(0, 2, -5), 0.5f),
        (new(0, 0, -8), new(0, 1.5f, 10), 2.5f),
        (new(0, 0, -3.6f), new(0, 2, 10), 2),
        (new(0, 0, -2), new(0, 2.4f, 10), 2),
        (new(3, 0, 8), new(12, 2.2f, 8), 1),
        (new(7.4f, 0, 10.6f), new(12, 2.2f, 9), 1),
        (new(-3, 0, 1), new(-9, 1.5f, 8), 1),
        (new(-8.5f, 0, 6.4f), new(-8.5f, 1, 9), 0.9f),
        (new(-8.5f, 0, 6.4f), new(-8.5f, 1, 9), 1.6f),
        (new(-8.5f, 0, 6.2f), new(-8.5f, 1, 9), 2.6f),
        (new(-8.5f, 0, 14.6f), new(-8.5f, 1, 18), 1.5f),
        (new(-8.5f, 0, 14.6f), new(-8.5f, 1.3f, 18), 3),
        (new(0, 0, 14.6f), new(0, 2, 23), 2),
        (new(6, 0, 18), new(6, 1.4f, 24), 1),
        (new(0, 0, 25), new(0, 2, 0), 1),
    ];

    static Pawn Walker => GameState.Instance!.LocalPlayerPawn!;

    public override int Pictures => views.Length;
    public override float Seconds => 0.02f;
    public override int Sample => 2;

    /// <summary>All pictures are of one visit.</summary>
    public override void Turn(int picture)
    {
        if (!(GameState.Instance.OrNull()?.LocalPlayerPawn).Exists())
            Play("Workshop", "Workshop", () => PassUntil(() => GameState.Instance!.LocalPlayerPawn.Exists()));
        Pass(1);
        // Switched off while the pawn moves and waits, and on again when the view is ready.
        Picture.IsWanted = false;
        if (picture > 0) Stand(new(0, 0, -8), Vector3.UnitZ); // Opens the shutter.
        var (at, to, seconds) = views[picture];
        // The seconds of the view come on top of the 0.2 that Stand lets pass, so the first view
        // is taken 0.7 seconds after arrival.
        Stand(at, to - at);
        Pass(seconds);
        Picture.IsWanted = true;
    }

    static void Stand(Vector3 at, Vector3 way)
    {
        // Only the heading is taken from the way: +z gives 0 degrees and +x gives 90. Its height
        // has no effect.
        Walker.Move(at, Maths.Rotation(0, MathF.Atan2(way.X, way.Z) * Maths.ToDegrees, 0));
        Pass(0.2);
    }
}
