namespace Runtime.Drawing;

/// <summary>A picture for surfaces and menus. Its first row is the top one, also where it is drawn by a camera.</summary>
[InitialisedAtStart]
public class Texture : DataAsset
{
    readonly string? file;
    byte[]? pixels;

    static Texture() => Assets.AddKind(".png", source => FromFile(source.FullPath));

    public Texture() : this(1, 1) { }

    /// <summary>Made while running: write to <see cref="Pixels"/>, then call <see cref="Changed"/>.</summary>
    public Texture(int width, int height) => (Width, Height) = (width, height);

    Texture(string file)
    {
        this.file = file;
        (Width, Height) = Png.SizeOf(file);
    }

    Texture((int Width, int Height) size, byte[] pixels) : this(size.Width, size.Height) => this.pixels = pixels;

    public int Width { get; protected set; }
    public int Height { get; protected set; }

    /// <summary>Red, green, blue and alpha of each pixel, row by row.</summary>
    public byte[] Pixels => pixels ??= file is null ? new byte[Width * Height * 4] : Png.Read(File.ReadAllBytes(file));

    internal TextureMemory? Memory { get; set; }
    internal int Version { get; private set; }

    /// <summary>Knows its size at once, and reads the rest when somebody needs it.</summary>
    /// <exception cref="InvalidDataException">It isn't a PNG picture.</exception>
    public static Texture FromFile(string path) => new(path);

    /// <summary>A picture from outside, decoded at once. Call it from another thread than that of the game.</summary>
    /// <param name="largest">In pixels: who sends a wider or higher one is refused before it takes any memory.</param>
    /// <exception cref="InvalidDataException">It isn't a PNG picture, or too large.</exception>
    public static Texture FromPng(byte[] png, int largest)
    {
        var size = Png.SizeOf(new MemoryStream(png));
        if (size.Width is < 1 || size.Height is < 1 || Math.Max(size.Width, size.Height) > largest) throw new InvalidDataException($"a picture of {size.Width} x {size.Height} pixels is refused");
        return new(size, Png.Read(png));
    }

    public void Changed() => Version++;

    /// <summary>Makes it the texture of a unit for what is drawn next.</summary>
    internal virtual void Bind(int unit, bool isTiled = false) => TextureMemory.Of(this).Bind(unit, isTiled);

    /// <summary>A picture from a file is decoded again when it is needed again.</summary>
    internal void ForgetPixels()
    {
        if (file is not null) pixels = null;
    }
}
