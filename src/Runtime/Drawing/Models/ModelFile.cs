using System.Numerics;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Runtime.Drawing;

/// <summary>Turns .glb files, whose forward is -Z, into the game's space, where it is +Z.</summary>
static class ModelFile
{
    /// <summary>Patterns on paint repeat after so many metres, where a file says nothing else.</summary>
    const float PatternSize = 2;

    /// <summary>Materials that have a grain of their own, numbered as in ground.glsl.</summary>
    static readonly string?[] grounds = ["Solid", "Sand", "Soil", "Grass", "Tread", "Rock", "Leaves", "Water"];

    static readonly Matrix4x4 flip = Matrix4x4.CreateScale(1, 1, -1);

    /// <summary>Checking every number of a file takes longer than reading it; what is wrong shows when it is used.</summary>
    static readonly ReadSettings quick = new() { Validation = ValidationMode.Skip };

    /// <summary>Whoever asks for a model needs its meshes in the same frame: until then it stays. Locked, since some are read ahead by another thread.</summary>
    static readonly List<ModelRoot> inUse = [];

    /// <summary>
    /// The library is compiled while it reads its first file, which takes longer than many files after it. So it reads a
    /// small one on a thread of its own while the program starts. Should that be damaged, whoever needs it will tell.
    /// </summary>
    public static void BeginEarly(string resources) => Task.Run(() =>
    {
        string? small = Directory.EnumerateFiles(resources, "*.glb", SearchOption.AllDirectories).MinBy(file => new FileInfo(file).Length);
        if (small is not null) _ = ModelRoot.Load(small, quick).LogicalMeshes.Select(ReadSurfaces).ToList();
    });

    /// <summary>Some of its meshes are never needed. The file doesn't stay in memory for them: it is read again should one be.</summary>
    public static List<ModelPart> Read(string file)
    {
        var root = Load();
        var content = new WeakReference<ModelRoot>(root);
        var meshes = root.LogicalMeshes.Select(ReadMesh).ToArray();
        return [.. root.LogicalNodes.Select(node => new ModelPart(node.Name ?? "",
            node.Mesh is { } mesh ? meshes[mesh.LogicalIndex] : null, flip * node.WorldMatrix * flip, node.Extras as JsonObject))];

        Mesh ReadMesh(SharpGLTF.Schema2.Mesh mesh, int number) => new(() => ReadSurfaces(Content().LogicalMeshes[number])) { Name = mesh.Name ?? "" };

        ModelRoot Content()
        {
            if (!content.TryGetTarget(out var known)) content.SetTarget(known = Load());
            return known;
        }

        ModelRoot Load()
        {
            var loaded = ModelRoot.Load(file, quick);
            lock (inUse) inUse.Add(loaded);
            return loaded;
        }
    }

    public static void EndFrame()
    {
        lock (inUse) inUse.Clear();
    }

    static (Vertex[], uint[]) ReadSurfaces(SharpGLTF.Schema2.Mesh mesh)
    {
        var vertices = new List<Vertex>();
        var indices = new List<uint>();
        foreach (var surface in mesh.Primitives)
        {
            uint first = (uint)vertices.Count;
            ReadVertices(surface, vertices);
            foreach (uint index in surface.GetIndices()) indices.Add(first + index);
        }
        return ([.. vertices], [.. indices]);
    }

    static void ReadVertices(MeshPrimitive surface, List<Vertex> vertices)
    {
        var positions = surface.GetVertexAccessor("POSITION").AsVector3Array();
        var normals = surface.GetVertexAccessor("NORMAL")?.AsVector3Array();
        var colors = surface.GetVertexAccessor("COLOR_0")?.AsColorArray();
        var shine = surface.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
        var texture = surface.GetVertexAccessor("TEXCOORD_1")?.AsVector2Array();
        var motion = surface.GetVertexAccessor("TEXCOORD_2")?.AsVector2Array();
        float painted = surface.Material?.Name switch { "Paint" => 1, "Glass" => -1, var name => Math.Max(Array.IndexOf(grounds, name), 0) * -0.1f };
        for (int i = 0; i < positions.Count; i++)
        {
            var (position, normal) = (Flip(positions[i]), normals is null ? default : Flip(normals[i]));
            vertices.Add(new()
            {
                Position = position, Normal = normal, Color = colors?[i] ?? Vector4.One, Painted = painted,
                Gloss = shine?[i].X ?? 0, Glow = shine?[i].Y ?? 0, TextureAt = texture?[i] ?? PatternAt(position, normal),
                Motion = motion?[i] ?? default,
            });
        }
    }

    static Vector3 Flip(Vector3 v) => v with { Z = -v.Z };

    /// <summary>Lays a texture flat on the side that the surface looks to.</summary>
    static Vector2 PatternAt(Vector3 position, Vector3 normal)
    {
        var n = Vector3.Abs(normal);
        var flat = n.Y >= n.X && n.Y >= n.Z ? new Vector2(position.X, position.Z)
                 : n.X >= n.Z ? new Vector2(position.Z, position.Y)
                 : new Vector2(position.X, position.Y);
        return flat / PatternSize;
    }
}
