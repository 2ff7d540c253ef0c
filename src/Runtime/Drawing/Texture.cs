using System.Buffers.Binary;

namespace Runtime.Drawing;

/// <summary>A picture for surfaces and menus. Its first row is the top one, also where it is drawn by a camera.</summary>
[InitialisedAtStart]
public class Texture : DataAsset
{
    readonly byte[]? png;
    byte[]? pixels;

    static Texture() => Assets.AddKind(".png", source => FromPng(source.ReadBytes()));

    public Texture() : this(1, 1) { }

    /// <summary>Made while running: write to <see cref="Pixels"/>, then call <see cref="Changed"/>.</summary>
    public Texture(int width, int height) => (Width, Height) = (width, height);

    Texture(byte[] png)
    {
        this.png = png;
        Width = BinaryPrimitives.ReadInt32BigEndian(png.AsSpan(16));
        Height = BinaryPrimitives.ReadInt32BigEndian(png.AsSpan(20));
    }

    public int Width { get; protected set; }
    public int Height { get; protected set; }

    /// <summary>Red, green, blue and alpha of each pixel, row by row.</summary>
    public byte[] Pixels => pixels ??= png is null ? new byte[Width * Height * 4] : Png.Read(png);

    internal TextureMemory? Memory { get; set; }
    internal int Version { get; private set; }

    public static Texture FromFile(string path) => FromPng(File.ReadAllBytes(path));

    /// <exception cref="InvalidDataException">It isn't a PNG picture.</exception>
    public static Texture FromPng(byte[] bytes) => Png.IsOne(bytes) ? new(bytes) : throw new InvalidDataException("not a PNG picture");

    public void Changed() => Version++;

    /// <summary>Makes it the texture of a unit for what is drawn next.</summary>
    internal virtual void Bind(int unit, bool isTiled = false) => TextureMemory.Of(this).Bind(unit, isTiled);

    /// <summary>A picture from a file is decoded again when it is needed again.</summary>
    internal void ForgetPixels()
    {
        if (png is not null) pixels = null;
    }
}
