using System.Numerics;

namespace Runtime.Drawing;

/// <summary>Shows a whole model at the place of its object: an arena, a showroom, a car that can't lose parts.</summary>
public sealed class ModelRenderer : Renderer
{
    readonly record struct Piece(Mesh Mesh, Matrix4x4 Place, Box Bounds, Color? Paint);

    public Model? Model;

    /// <summary>Parts that are shown in another way, like those that can be knocked over.</summary>
    public List<string> Without = [];

    readonly List<Piece> pieces = [];
    Model? seenModel;
    int seenTransform = -1;
    Box bounds;

    public override Box Bounds
    {
        get
        {
            if (seenModel != Model || seenTransform != Transform.Version) Place();
            return bounds;
        }
    }

    internal override void AddTo(DrawList list)
    {
        if (!list.Sees(Bounds)) return;
        foreach (var piece in pieces)
            if (list.Sees(piece.Bounds)) list.Add(piece.Mesh, Material, piece.Place, piece.Paint);
    }

    void Place()
    {
        (seenModel, seenTransform) = (Model, Transform.Version);
        pieces.Clear();
        bounds = Box.Empty;
        if (!Model.Exists()) return;
        for (int i = 0; i < Model.Parts.Count; i++) // Some models move in every frame, and an enumerator of this list is garbage.
        {
            var part = Model.Parts[i];
            if (!part.IsVisible || Without.Contains(part.Name)) continue;
            var place = part.Place * Transform.Matrix;
            pieces.Add(new(part.Mesh!, place, part.Mesh!.Bounds.Transformed(place), part.Paint));
            bounds = bounds.With(pieces[^1].Bounds);
        }
    }
}
