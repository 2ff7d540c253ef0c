using System.Numerics;
using System.Text.Json.Nodes;

namespace Runtime.Drawing;

/// <summary>A .glb file: named parts with meshes, and anchors without.</summary>
[InitialisedAtStart]
public sealed class Model : DataAsset, IHasParts
{
    readonly string file;

    static Model() => Assets.AddKind(".glb", source => new Model(source.FullPath));

    Model(string file) => this.file = file;

    /// <summary>Read once somebody needs them: other files name more models than a match shows.</summary>
    public IReadOnlyList<ModelPart> Parts => field ??= Read();

    public ModelPart? Find(string name) => Parts.FirstOrDefault(part => part.Name == name);

    Entity? IHasParts.Part(string name) => Find(name)?.Mesh;

    List<ModelPart> Read()
    {
        try { return ModelFile.Read(file); }
        catch (Exception exception)
        {
            Log.Error($"{file}: {exception.Message}");
            return [];
        }
    }
}

/// <param name="Place">From the part's own space to the model's.</param>
/// <param name="Notes">What the model's script says about it, like its mass.</param>
public sealed record ModelPart(string Name, Mesh? Mesh, Matrix4x4 Place, JsonObject? Notes)
{
    /// <summary>A convex hull for physics. "ColliderBarrel.003" belongs to "Barrel.003".</summary>
    public bool IsCollider => Name.StartsWith("Collider", StringComparison.Ordinal);

    /// <summary>Drawn with the rest of the model. The shade below a car is not: it lies on the ground, wherever the car is.</summary>
    public bool IsVisible => Mesh.Exists() && !IsCollider && Name != "ContactShade";

    /// <summary>The colour that its painted faces have of themselves.</summary>
    public Color? Paint { get; } = ReadColor(Notes, "paint");

    public Color? GetColor(string note) => ReadColor(Notes, note);

    public float Number(string note, float otherwise = 0) => Notes?[note]?.GetValue<float>() ?? otherwise;

    static Color? ReadColor(JsonObject? notes, string note) => notes?[note] is { } hex ? Color.Parse(hex.GetValue<string>()) : null;
}
