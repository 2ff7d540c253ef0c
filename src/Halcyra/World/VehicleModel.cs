using System.Numerics;
using Runtime.Drawing;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>
/// Says what a vehicle looks like and where things are on it. Each part of its body is made from the template of its name
/// in "Cars/BodyParts", which knows how it hangs and breaks.
/// </summary>
public class VehicleModel : Component
{
    const string PartTemplates = "Cars/BodyParts/";

    /// <summary>The model that the parts are taken from, and their paint.</summary>
    public Model? Body;
    public Material? Paint;

    public MeshDeformerSettings DeformSettings = MeshDeformerSettings.Default;

    /// <summary>All that shows the body.</summary>
    public List<Renderer> MeshRenderers = [];

    /// <summary>The centre of mass.</summary>
    public Transform? Com;

    /// <summary>Those that can be dented or come off.</summary>
    public List<VehiclePart> Parts = [];

    /// <summary>In the vehicle's own space.</summary>
    public Box Bounds { get; private set; }

    public void SetMaterial(Material? material)
    {
        Paint = material;
        foreach (var renderer in MeshRenderers) renderer.Material = material;
    }

    protected override void OnCreate()
    {
        if (!Body.Exists()) return;
        var bounds = Box.Empty;
        foreach (var part in Body.Parts)
        {
            if (!part.IsVisible) continue;
            bounds = bounds.With(part.Mesh!.Bounds.Transformed(part.Place));
            if (!App.IsHeadless) Add(part);
        }
        Bounds = bounds;
        if (Get<ModelCollider>().OrNull() is { } collider && !collider.Model.Exists()) collider.Model = Body;
        if (App.IsHeadless) return;
        MeshRenderers.Add(Object.GetOrAdd<JoinedRenderer>());
        SetMaterial(Paint);
    }

    void Add(ModelPart shown)
    {
        bool isLoose = shown.Number("breakable") != 0;
        // One side of a pair looks like the other.
        string[] names = [shown.Name, shown.Name.TrimEnd('L', 'R'), isLoose ? "Loose" : "Body"];
        var template = names.Select(name => ResourcesManager.Load<SceneObject>(PartTemplates + name)).FirstOrDefault(found => found.Exists());
        if (!template.Exists()) return;
        Matrix4x4.Decompose(shown.Place, out var scale, out var rotation, out var position);
        var made = SceneObject.Instantiate(template, Transform);
        made.Name = shown.Name;
        (made.Transform.LocalPosition, made.Transform.LocalRotation, made.Transform.LocalScale) = (position, rotation, scale);
        var renderer = made.GetOrAdd<MeshRenderer>();
        renderer.Mesh = shown.Mesh!;
        renderer.Mesh.PrepareCopies();
        MeshRenderers.Add(renderer);
        if (made.Get<VehiclePart>().OrNull() is { } part) Parts.Add(part);
    }
}
