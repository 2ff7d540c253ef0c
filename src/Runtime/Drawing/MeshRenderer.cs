namespace Runtime.Drawing;

/// <summary>Shows one mesh at the place of its object.</summary>
public sealed class MeshRenderer : Renderer
{
    /// <summary>The file that the mesh is in, and which part of it; the first one, if none is named.</summary>
    public Model? Model;
    public string Part = "";

    [Setting] Mesh? mesh;
    bool isOwnMesh;
    int seenTransform = -1, seenMesh = -1;
    Box bounds;

    /// <summary>Set one made by code, or take the part of the model.</summary>
    public Mesh? Mesh
    {
        get => mesh.Exists() ? mesh : mesh = FindPart()?.Mesh;
        set => (mesh, isOwnMesh, seenMesh) = (value, false, -1);
    }

    /// <summary>The mesh, as a copy that only this renderer has: for dents.</summary>
    public Mesh? OwnMesh()
    {
        if (!isOwnMesh) Mesh = Mesh.OrNull()?.Copy();
        isOwnMesh = true;
        return Mesh;
    }

    public override Box Bounds
    {
        get
        {
            if (!Mesh.Exists()) return new(Transform.Position, Transform.Position);
            if (seenTransform == Transform.Version && seenMesh == mesh!.Version) return bounds;
            (seenTransform, seenMesh) = (Transform.Version, mesh!.Version);
            return bounds = mesh.Bounds.Transformed(Transform.Matrix);
        }
    }

    internal override void AddTo(DrawList list)
    {
        if (Mesh.Exists() && list.Sees(Bounds)) list.Add(mesh!, Material, Transform.Matrix);
    }

    ModelPart? FindPart()
    {
        if (!Model.Exists()) return null;
        if (Part == "") return Model.Parts.FirstOrDefault(part => part.IsVisible);
        if (Model.Find(Part) is { } found) return found;
        Log.Warning($"{Model.Name} has no part {Part}", this);
        return null;
    }
}
