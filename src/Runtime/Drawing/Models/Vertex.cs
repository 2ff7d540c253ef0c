using System.Numerics;
using System.Runtime.InteropServices;

namespace Runtime.Drawing;

/// <summary>A corner of a mesh, laid out as the graphics card reads it.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    public Vector3 Position, Normal;

    /// <summary>Linear red, green and blue, and the baked shade: 1 is open sky, 0 a dark corner.</summary>
    public Vector4 Color;

    public Vector2 TextureAt;

    /// <summary>Metres that it moves in the wind, or below 0 with somebody who jumps; and when, from 0 to 1.</summary>
    public Vector2 Motion;

    /// <summary>0 is dull, 1 a mirror.</summary>
    public float Gloss;

    /// <summary>Light of its own, for lamps.</summary>
    public float Glow;

    /// <summary>1 takes colour and texture of the material, 0 keeps its own colour, and -1 is a window that one looks through. From -0.1 to -0.7 it is ground with a grain of its own.</summary>
    public float Painted;
}
