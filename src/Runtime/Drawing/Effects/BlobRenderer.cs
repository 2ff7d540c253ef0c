using System.Numerics;

namespace Runtime.Drawing;

/// <summary>A soft dark patch, one metre wide and long before its object is scaled: the shade below a car.</summary>
public sealed class BlobRenderer : EffectRenderer
{
    public Color Color = Color.Black.WithAlpha(0.55f);

    public override Box Bounds => Box.Around(default, new(1, 0, 1)).Transformed(Transform.Matrix);

    internal override bool LiesOnGround => true;

    internal override void AddTo(EffectList list)
    {
        var matrix = Transform.Matrix;
        var (right, forward) = (new Vector3(matrix.M11, matrix.M12, matrix.M13) / 2, new Vector3(matrix.M31, matrix.M32, matrix.M33) / 2);
        list.AddQuad(Transform.Position, right, forward, EffectPaint.Of(Color, 0, list.SceneLight), EffectShape.Blob);
    }
}
