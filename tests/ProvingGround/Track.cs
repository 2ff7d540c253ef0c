/*
 * Builds the test ground in code, from scaled cubes, one computed mesh and ready-made pieces out
 * of the assets. Build places everything at fixed coordinates, and Starts holds the poses that
 * face these obstacles, so moving one means moving the other. Block and BankedBend both get their
 * visible object from Show and add a collider themselves, while Paint takes a Block and makes it a
 * mere marking.
 */
using System.Numerics;
using Runtime.Drawing;
using Runtime.Physics;

namespace ProvingGround;

/// <summary>
/// The place to try cars: a long straight, an open field, ramps, kerbs, a slope to park on, a banked bend, walls and
/// loose crates. Drives begin at one of its <see cref="Starts"/>.
/// </summary>
static class Track
{
    const string Asphalt = "6E6A64", Concrete = "B9AF9E", Warning = "E8B23A";

    /// <summary>
    /// Positions in metres and angles in degrees. Most lanes share their X with an obstacle farther
    /// along Z: "jump" at X 30 has the ramp 100 m ahead. "slope" has the pitch of its slab and
    /// starts at 0.7, just above the slab's upper side at about 0.51.
    /// </summary>
    public static readonly Dictionary<string, (Vector3 Position, Vector3 Angles)> Starts = new()
    {
        ["straight"] = (new(0, 0, -300), default),
        ["jump"] = (new(30, 0, -300), default),
        ["wall"] = (new(60, 0, -300), default),
        ["crates"] = (new(90, 0, -300), default),
        ["cars"] = (new(120, 0, -300), default),
        ["cones"] = (new(147, 0, -200), default),
        ["field"] = (new(260, 0, -200), default),
        ["kerbs"] = (new(-30, 0, -300), default),
        ["slope"] = (new(-80, 0.7f, -280), new(-12, 0, 0)),
        ["bend"] = (new(-150, 0, -60), default),
    };

    public static void Build()
    {
        // The ground never hurts: a chassis that scrapes it at full speed is no crash.
        Block(new(0, -0.5f, 0), new(1400, 1, 1400), default, Asphalt).Layer = Layers.Find("IgnoreDamage");
        for (int i = -400; i <= 400; i += 20)
        {
            Paint(new(i, 0, 0), new(0.12f, 0.02f, 800));
            Paint(new(0, 0, i), new(800, 0.02f, 0.12f));
        }
        // Raised by 0.01, so that the dashes end at 0.02, above the grid lines at 0.01; at equal
        // height the two would flicker where they cross.
        for (int z = -300; z < 300; z += 12) Paint(new(0, 0.01f, z), new(0.4f, 0.02f, 5));

        Piece("Arenas/Ramp", new(30, 0, -200), 0);
        for (int i = -2; i <= 2; i++) Piece("Arenas/Container", new(60 + i * 6.1f, 0, -180), 0);
        // Four side by side and three high, by the remainder and the whole part of i / 4: crate 5
        // is second in its row, one layer up, at X 89.4 and Y 1.12.
        for (int i = 0; i < 12; i++) Piece("Arenas/Crate", new(88.2f + i % 4 * 1.2f, i / 4 * 1.12f, -200), 0);
        Piece("Cars/Crumb", new(120.6f, 0, -200), 180);
        Piece("Cars/Auntie", new(119, 0, -170), 90);
        for (int i = 0; i < 10; i++) Piece("Arenas/Cone", new(147 + i % 2 * 6, 0, -150 + i * 12), 0);
        for (int i = 0; i < 6; i++) Piece("Arenas/TyreStack", new(190 + i * 1.4f, 0, -150), 0);
        // Even kerbs reach from X -32 to -28, odd ones from -30 to -26, so a car that keeps to X
        // -30 meets them by turns with both sides and with one.
        for (int i = 0; i < 8; i++) Block(new(-30 + i % 2 * 2, 0.06f, -240 + i * 8), new(4, 0.12f, 1.5f), default, Warning);
        Block(new(-36, 0.1f, -150), new(1, 0.2f, 60), default, Concrete);
        Block(new(-80, 0, -280), new(14, 1, 30), new(-12, 0, 0), Concrete);
        BankedBend(new(-110, 0, -20), 40, 12);
    }

    /// <summary>A piece of an arena, or a parked car.</summary>
    static void Piece(string path, Vector3 position, float yaw) =>
        SceneObject.Instantiate(Assets.Find<SceneObject>(path)!, position, Maths.Rotation(0, yaw, 0));

    /// <summary>A half circle whose outer side rises and falls again.</summary>
    static void BankedBend(Vector3 middle, float radius, float width)
    {
        const int pieces = 60;
        var corners = new Vertex[2 * pieces + 2];
        for (int i = 0; i < corners.Length; i++)
        {
            // Corners come in pairs, the even one on the inner edge and the odd one on the outer.
            // Corner 61 has part 30 / 60 = 0.5 and outwards 12: it lies 46 m from the middle and
            // 12 * 0.35 + 0.02 = 4.22 m high, the top of the bank. At both ends the sine is 0 and
            // the bend lies flat.
            float part = i / 2 / (float)pieces, outwards = i % 2 * width;
            var place = new Vector3(0, 0.02f + outwards * 0.35f * MathF.Sin(part * MathF.PI), radius - width / 2 + outwards);
            corners[i] = new() { Position = Vector3.Transform(place, Maths.Rotation(0, part * 180 - 90, 0)), Normal = Vector3.UnitY, Color = Vector4.One, Painted = 1 };
        }
        // Each piece is two triangles over its own pair of corners and the next: piece 1 takes 2,
        // 5, 3 and 2, 4, 5. That is why there is one pair more than pieces.
        var mesh = new Mesh(corners, [.. Enumerable.Range(0, pieces).SelectMany(i => new[] { 0, 3, 1, 0, 2, 3 }.Select(corner => (uint)(2 * i + corner)))]);
        mesh.RecomputeNormals();
        var bend = Show("Bend", mesh, Concrete);
        bend.Transform.Position = middle;
        bend.Add<MeshCollider>().Mesh = mesh;
        bend.Get<MeshRenderer>()!.CastsShadow = false;
        bend.Layer = Layers.Find("IgnoreDamage");
    }

    /// <summary>
    /// The collider that Block adds is switched off, or wheels would bump over every line.
    /// </summary>
    static void Paint(Vector3 position, Vector3 size)
    {
        var stripe = Block(position, size, default, Concrete);
        stripe.Get<BoxCollider>()!.IsEnabled = false;
        stripe.Get<MeshRenderer>()!.CastsShadow = false;
    }

    static SceneObject Block(Vector3 position, Vector3 size, Vector3 angles, string color)
    {
        var block = Show("Block", cube, color);
        block.Transform.SetPose(position, Maths.Rotation(angles));
        block.Transform.LocalScale = size;
        block.Add<BoxCollider>();
        return block;
    }

    static SceneObject Show(string name, Mesh mesh, string color)
    {
        var shown = SceneObject.Create(name);
        var renderer = shown.Add<MeshRenderer>();
        renderer.Mesh = mesh;
        renderer.Material = new() { BaseColor = Color.Parse(color), Gloss = 0.2f };
        return shown;
    }

    /// <summary>
    /// Shared by all blocks, which differ only in scale; its edges are 1 long, so a block's
    /// LocalScale is its size in metres.
    /// </summary>
    static readonly Mesh cube = MakeCube();

    static Mesh MakeCube()
    {
        var vertices = new List<Vertex>();
        var indices = new List<uint>();
        foreach (var normal in (Vector3[])[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ])
        {
            // Must not be parallel to the normal, or the cross product would be zero; hence Z for
            // top and bottom.
            var across = normal.Y == 0 ? Vector3.UnitY : Vector3.UnitZ;
            var along = Vector3.Cross(normal, across);
            // Each face gets four vertices of its own, since its corners need its normal. The
            // second face starts at 4 and adds 4, 5, 6 and 4, 6, 7.
            uint first = (uint)vertices.Count;
            foreach (var (a, b) in ((float, float)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
                vertices.Add(new() { Position = (normal + along * a + across * b) / 2, Normal = normal, Color = Vector4.One, Painted = 1 });
            indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        return new([.. vertices], [.. indices]);
    }
}
