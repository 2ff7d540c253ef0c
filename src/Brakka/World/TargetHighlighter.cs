using System.Numerics;

namespace Brakka.World;

/// <summary>Hovers over something, so that one finds it from afar.</summary>
public class TargetHighlighter : Component
{
    public Transform? Target;

    /// <summary>Stays upright, however the target lies.</summary>
    public bool FreezeRotation;

    public bool UseBobbing;
    public float BobSpeed = 5, BobDistance = 2;

    float phase;

    protected override void LateTick()
    {
        if (FreezeRotation) Transform.Rotation = Maths.Rotation(0, Transform.Angles.Y, 0);
        if (!UseBobbing || !Target.Exists()) return;
        phase += Clock.Delta * BobSpeed;
        float rise = (1 - MathF.Cos(MathF.Tau * phase)) / 2;
        Transform.Position = Target.Position + Vector3.UnitY * (BobDistance * rise);
    }
}
