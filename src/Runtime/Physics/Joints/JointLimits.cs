namespace Runtime.Physics;

/// <summary>How far a joint turns, in degrees, and how much speed it keeps when it gets there. The solver keeps none.</summary>
public readonly record struct JointLimits(float Min, float Max, float Bounciness);
