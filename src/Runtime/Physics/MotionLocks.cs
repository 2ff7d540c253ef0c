namespace Runtime.Physics;

/// <summary>Axes of the world along or about which a body doesn't move.</summary>
[Flags]
public enum MotionLocks
{
    None = 0,
    PositionX = 1, PositionY = 2, PositionZ = 4,
    RotationX = 8, RotationY = 16, RotationZ = 32,
    Position = PositionX | PositionY | PositionZ,
    Rotation = RotationX | RotationY | RotationZ,
    All = Position | Rotation,
}
