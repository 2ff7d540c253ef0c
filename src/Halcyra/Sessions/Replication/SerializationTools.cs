/*
 * Turns floats into whole steps of one or two bytes, or leaves them as they are without
 * compression. SerializeFloatByRange and its counterpart do this for one number; the methods for
 * angles, rotations and velocities call them once per axis with a range of their own. Neither
 * compression nor range is written to the message: a reader with another compression takes the
 * wrong number of bytes, and one with another range gets values of the wrong scale.
 */
using System.Numerics;
using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>Numbers of a known range, angles and velocities in few bytes. Writer and reader must name the same compression and range.</summary>
public static class SerializationTools
{
    public const float VelocityRange = 100, AngularVelocityRange = 10;

    const float AngleRange = 360;

    /// <summary>The step, out of <paramref name="intMax"/> on each side of zero, that is nearest to a value.</summary>
    public static int NormalizeFloat(float value, float range, int intMax)
    {
        range = Math.Clamp(range, 0, intMax);
        // Clamping first keeps the result within intMax, so that the casts to sbyte and short
        // can't overflow. With range 100 and intMax 127, 10 becomes 12.7 and so step 13, and 150
        // becomes 127.
        return (int)MathF.Round(Math.Clamp(value, -range, range) * (intMax / range));
    }

    /// <summary>
    /// Exact only to half a step: for range 100, step 13 of 127 gives 10.24 where 10 was written.
    /// </summary>
    public static float InverseNormalizeFloat(int value, float range, int intMax) => value / (float)intMax * range;

    public static void SerializeFloatByRange(float value, float range, MessageWriter writer, Compression compression)
    {
        // For range 100 a step is about 0.79 in one byte and 0.003 in two.
        switch (compression)
        {
            case Compression.High: writer.Write((sbyte)NormalizeFloat(value, range, sbyte.MaxValue)); break;
            case Compression.Low: writer.Write((short)NormalizeFloat(value, range, short.MaxValue)); break;
            default: writer.Write(value); break;
        }
    }

    public static float DeserializeFloatByRange(float range, MessageReader reader, Compression compression) => compression switch
    {
        Compression.High => InverseNormalizeFloat(reader.ReadSByte(), range, sbyte.MaxValue),
        Compression.Low => InverseNormalizeFloat(reader.ReadInt16(), range, short.MaxValue),
        _ => reader.ReadFloat(),
    };

    public static void SerializeNormalizedFloat(float value, MessageWriter writer, Compression compression) =>
        SerializeFloatByRange(value, 1, writer, compression);

    public static float DeserializeNormalizedFloat(MessageReader reader, Compression compression) => DeserializeFloatByRange(1, reader, compression);

    /// <summary>Degrees. One byte would be too coarse to look straight, so both compressions take two.</summary>
    public static void SerializeRotationAngle(float angle, MessageWriter writer, Compression compression) =>
        SerializeFloatByRange(angle, AngleRange, writer, ForAngles(compression));

    public static float DeserializeAngle(MessageReader reader, Compression compression) =>
        DeserializeFloatByRange(AngleRange, reader, ForAngles(compression));

    /// <summary>
    /// Goes as three Euler angles: six bytes under either compression, twelve without.
    /// </summary>
    public static void SerializeRotation(Quaternion rotation, MessageWriter writer, Compression compression) =>
        SerializeRotation(Maths.Angles(rotation), writer, compression);

    public static void SerializeRotation(Vector3 eulerAngles, MessageWriter writer, Compression compression)
    {
        SerializeRotationAngle(eulerAngles.X, writer, compression);
        SerializeRotationAngle(eulerAngles.Y, writer, compression);
        SerializeRotationAngle(eulerAngles.Z, writer, compression);
    }

    /// <summary>
    /// Arguments are evaluated from left to right, so X, Y and Z are read in the order they were
    /// written.
    /// </summary>
    public static Vector3 DeserializeRotationVector(MessageReader reader, Compression compression) =>
        new(DeserializeAngle(reader, compression), DeserializeAngle(reader, compression), DeserializeAngle(reader, compression));

    public static Quaternion DeserializeRotationQuaternion(MessageReader reader, Compression compression) =>
        Maths.Rotation(DeserializeRotationVector(reader, compression));

    /// <summary>
    /// Each axis is limited on its own when compressed, so the direction can change too: (200, 100,
    /// 0) arrives as (100, 100, 0).
    /// </summary>
    public static void SerializeVelocity(Vector3 velocity, MessageWriter writer, Compression compression, float maxVelocity = VelocityRange)
    {
        SerializeFloatByRange(velocity.X, maxVelocity, writer, compression);
        SerializeFloatByRange(velocity.Y, maxVelocity, writer, compression);
        SerializeFloatByRange(velocity.Z, maxVelocity, writer, compression);
    }

    public static Vector3 DeserializeVelocity(MessageReader reader, Compression compression, float maxVelocity = VelocityRange) => new(
        DeserializeFloatByRange(maxVelocity, reader, compression),
        DeserializeFloatByRange(maxVelocity, reader, compression),
        DeserializeFloatByRange(maxVelocity, reader, compression));

    /// <summary>
    /// The narrower range makes a one-byte step about 0.08 instead of 0.79.
    /// </summary>
    public static void SerializeAngularVelocity(Vector3 angularVelocity, MessageWriter writer, Compression compression) =>
        SerializeVelocity(angularVelocity, writer, compression, AngularVelocityRange);

    public static Vector3 DeserializeAngularVelocity(MessageReader reader, Compression compression) =>
        DeserializeVelocity(reader, compression, AngularVelocityRange);

    /// <summary>
    /// High mustn't pass through: with one byte NormalizeFloat would limit the range to 127, and
    /// all larger angles would come out alike.
    /// </summary>
    static Compression ForAngles(Compression compression) => compression == Compression.None ? Compression.None : Compression.Low;
}
