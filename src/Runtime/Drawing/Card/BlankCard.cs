using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Runtime.Drawing;

/// <summary>A graphics card that takes every call and does nothing: what is left is the work of our own code.</summary>
static unsafe class BlankCard
{
    public static GL Create() => GL.GetApi(name => name is "glGetShaderiv" or "glGetProgramiv"
        ? (nint)(delegate* unmanaged<uint, uint, int*, void>)&SayFine
        : (nint)(delegate* unmanaged<nint>)&DoNothing);

    [UnmanagedCallersOnly]
    static nint DoNothing() => 0;

    /// <summary>Every shader compiles.</summary>
    [UnmanagedCallersOnly]
    static void SayFine(uint id, uint question, int* answer) => *answer = 1;
}
