using System.Numerics;

namespace Halcyra.Characters;

/// <summary>Swings the legs with the way that somebody goes, and the arm that holds nothing.</summary>
public sealed class Gait : Component
{
    /// <summary>Degrees at a run, and swings for a metre.</summary>
    public float Swing = 40, StepsPerMetre = 0.45f;

    public Transform LeftLeg = null!, RightLeg = null!, LeftArm = null!;

    Vector3 lastPosition;
    float phase, strength;

    protected override void OnActivated() => lastPosition = Transform.Position;

    protected override void LateTick()
    {
        if (Clock.Delta <= 0) return;
        float way = ((Transform.Position - lastPosition) with { Y = 0 }).Length();
        lastPosition = Transform.Position;
        phase = (phase + way * StepsPerMetre) % 1;
        strength = Maths.Lerp(strength, Math.Min(way / Clock.Delta / 5, 1), 10 * Clock.Delta);
        var (forth, back) = (Maths.Rotation(MathF.Sin(phase * MathF.Tau) * Swing * strength, 0, 0), Maths.Rotation(-MathF.Sin(phase * MathF.Tau) * Swing * strength, 0, 0));
        (LeftLeg.LocalRotation, RightLeg.LocalRotation, LeftArm.LocalRotation) = (forth, back, back);
    }
}
