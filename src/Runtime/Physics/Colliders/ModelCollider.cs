using System.Numerics;
using Jitter2.Collision.Shapes;
using Runtime.Drawing;

namespace Runtime.Physics;

/// <summary>The hulls that a model brings along: those of a car, or of the fixed pieces of an arena.</summary>
public sealed class ModelCollider : Collider
{
    [Setting] Model? model;
    [Setting] List<string> only = [], without = [];

    public Model? Model { get => model; set { model = value; NoteChange(); } }

    /// <summary>Beginnings of the names of the pieces that count, like "Ground"; all of them when empty.</summary>
    public List<string> Only { get => only; set { only = value; NoteChange(); } }

    public List<string> Without { get => without; set { without = value; NoteChange(); } }

    private protected override IEnumerable<RigidBodyShape> MakeShapes(Matrix4x4 matrix) =>
        from part in model.OrNull()?.Parts ?? []
        where part.IsCollider && IsWanted(part.Name["Collider".Length..])
        select HullCollider.ShapeOf(part.Mesh!, part.Place * matrix);

    bool IsWanted(string piece) => (only.Count == 0 || only.Exists(piece.StartsWith)) && !without.Exists(piece.StartsWith);
}
