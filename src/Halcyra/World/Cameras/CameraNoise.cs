using System.Numerics;

namespace Halcyra.World;

public sealed class CameraNoiseSettings
{
    /// <summary>How fast it wanders.</summary>
    public float MovementSpeed = 0.5f, RotationSpeed = 0.25f;

    /// <summary>Metres along each axis, and degrees about it.</summary>
    public Vector3 MaxPositions = new(0.01f), MaxRotationAngles = new(1, 1, 0.5f);
}

/// <summary>The small, slow wandering of a camera that somebody holds. Its owner adds it to a pose.</summary>
public sealed class CameraNoise
{
    readonly Vector3 positionPerlinOffsets = GetRandomPerlinOffsets(), rotationPerlinOffsets = GetRandomPerlinOffsets();
    CameraNoiseSettings settings;
    float positionT = Chance.Float(0, 10), rotationT = Chance.Float(0, 10);
    int lastUpdateFrame = -1;

    public CameraNoise() : this(new()) { }

    public CameraNoise(CameraNoiseSettings settings)
    {
        this.settings = settings;
        Update();
    }

    /// <summary>None leaves those it has.</summary>
    public CameraNoiseSettings? Settings { get => settings; set => settings = value ?? settings; }

    public Vector3 Position { get; private set; }
    public Quaternion Rotation { get; private set; } = Quaternion.Identity;

    /// <summary>Once a frame, however often it is called.</summary>
    public void Update()
    {
        if (lastUpdateFrame == Clock.Frame) return;
        lastUpdateFrame = Clock.Frame;
        positionT += Clock.Delta * settings.MovementSpeed;
        rotationT += Clock.Delta * settings.RotationSpeed;
        Position = settings.MaxPositions * NoiseAt(positionT, positionPerlinOffsets);
        Rotation = Maths.Rotation(settings.MaxRotationAngles * NoiseAt(rotationT, rotationPerlinOffsets));
    }

    /// <summary>Comes to rest; the next update goes on where it was.</summary>
    public void Clear() => (Position, Rotation) = (default, Quaternion.Identity);

    /// <summary>Each axis wanders on its own.</summary>
    public static Vector3 GetRandomPerlinOffsets() => new(Chance.Float(0, 10), Chance.Float(0, 10), Chance.Float(0, 10));

    /// <summary>From -1 to 1.</summary>
    public static float GetSignedPerlinNoise(float t) => Math.Clamp(Maths.Noise(t, t), 0, 1) * 2 - 1;

    static Vector3 NoiseAt(float t, Vector3 offsets) =>
        new(GetSignedPerlinNoise(t + offsets.X), GetSignedPerlinNoise(t + offsets.Y), GetSignedPerlinNoise(t + offsets.Z));
}
