namespace Runtime.Drawing;

/// <summary>What a weak machine can do without.</summary>
/// <param name="Samples">Smooth edges: samples a pixel, 1 for none.</param>
/// <param name="ShadowSize">Of the shadow map, in pixels; 0 for no shadows.</param>
/// <param name="Scale">Of the scene's picture, compared with the window. Menus stay sharp.</param>
/// <param name="SceneryShadows">False: only things of the size of a car throw shadows.</param>
/// <param name="IsRich">Clouds, the grain of the ground, and a glare round what is very bright.</param>
/// <param name="Particles">The part of all smoke and sparks that is drawn.</param>
/// <param name="Smallest">Things that take less of the picture's height than this are left out.</param>
/// <param name="Error">The same for the error that distant things may have in their shape.</param>
public sealed record Quality(int Samples, int ShadowSize, float Scale, bool SceneryShadows, bool IsRich, float Particles, float Smallest, float Error)
{
    public static readonly Quality High = new(4, 4096, 1, true, true, 1, 0.002f, 0.0015f), Low = new(1, 1024, 1, false, false, 0.4f, 0.015f, 0.06f);

    public static Quality Current { get; set; } = High;

    /// <summary>How much of the ground before the camera has shadows, in metres.</summary>
    internal float ShadowReach => SceneryShadows ? 140 : 84;
}
