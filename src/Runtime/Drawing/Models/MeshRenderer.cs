namespace Runtime.Drawing;

/// <summary>Shows one mesh at the place of its object.</summary>
public sealed class MeshRenderer : Renderer
{
    [Setting] Mesh? mesh;
    bool isOwnMesh;
    int seenTransform = -1, seenMesh = -1;
    Box bounds;

    /// <summary>A <see cref="JoinedRenderer"/> draws it.</summary>
    internal bool IsJoined { get; set; }

    /// <summary>In files like "Models/Cars/Plank#Bonnet".</summary>
    public Mesh? Mesh
    {
        get => mesh;
        set => (mesh, isOwnMesh, seenMesh) = (value, false, -1);
    }

    /// <summary>The mesh, as a copy that only this renderer has: for dents.</summary>
    public Mesh? OwnMesh()
    {
        if (isOwnMesh) return Mesh;
        Mesh = Mesh.OrNull()?.Copy();
        if (Mesh.Exists()) Mesh.HasOwner = true;
        isOwnMesh = true;
        return Mesh;
    }

    /// <summary>The copy of a dented part keeps its dents, but gets no more when the first one is hit.</summary>
    protected internal override void OnCreate()
    {
        if (!isOwnMesh && mesh.Exists() && mesh.HasOwner) OwnMesh();
    }

    protected internal override void OnRemoved()
    {
        if (isOwnMesh) mesh.OrNull()?.GiveBack();
    }

    public override Box Bounds
    {
        get
        {
            if (!mesh.Exists()) return new(Transform.Position, Transform.Position);
            if (seenTransform == Transform.Version && seenMesh == mesh.Version) return bounds;
            (seenTransform, seenMesh) = (Transform.Version, mesh.Version);
            return bounds = mesh.Bounds.Transformed(Transform.Matrix);
        }
    }

    internal override void AddTo(DrawList list)
    {
        if (!IsJoined && mesh.Exists() && list.Sees(Bounds)) list.Add(mesh, Material, Transform.Matrix);
    }
}
