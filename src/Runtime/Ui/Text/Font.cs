using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using static StbTrueTypeSharp.StbTrueType;

namespace Runtime.Ui;

/// <summary>
/// A typeface. Letters that it lacks come from Inter, which knows Latin, Greek and Cyrillic, and those of other alphabets from
/// the fonts of <see cref="Scripts"/>.
/// </summary>
public sealed unsafe class Font : DataAsset
{
    static readonly Lazy<byte[]> medium = new(() => ReadInter("Inter-Medium.ttf"));
    static readonly Lazy<Font> text = new(() => new(medium.Value, isOwn: false) { Name = "Inter-Medium" });
    static readonly Lazy<Font> bold = new(() => new(ReadInter("Inter-Bold.ttf"), isOwn: false) { Name = "Inter-Bold" });

    readonly byte[] data;
    readonly stbtt_fontinfo file;
    readonly float unit;
    readonly Dictionary<int, Letter> letters = [];
    readonly Dictionary<(int, int), float> kerning = [];

    internal Font(byte[] trueType, bool isOwn)
    {
        data = trueType;
        file = CreateFont(trueType, 0) ?? throw new InvalidDataException("This is no TrueType font");
        unit = stbtt_ScaleForMappingEmToPixels(file, 1);
        IsFallback = !isOwn;
        int x0, y0, x1, y1;
        CapHeight = stbtt_GetCodepointBox(file, 'H', &x0, &y0, &x1, &y1) != 0 ? y1 * unit : 0.7f;
    }

    /// <summary>For sentences.</summary>
    public static Font Text => text.Value;

    /// <summary>For names, and for letters that other fonts lack.</summary>
    public static Font Bold => bold.Value;

    bool IsFallback { get; }

    /// <summary>The height of capitals; like all measures here for a size of 1.</summary>
    internal float CapHeight { get; }

    internal Shaper Shaper => field ??= new(this, data);

    bool Has(int rune) => stbtt_FindGlyphIndex(file, rune) != 0;

    /// <summary>A letter of this font or of the one that steps in.</summary>
    internal Letter Find(int rune)
    {
        if (letters.TryGetValue(rune, out var letter)) return letter;
        int glyph = stbtt_FindGlyphIndex(file, rune);
        if (glyph == 0 && Similar(rune) is var other && other != rune) return letters[rune] = Find(other);
        if (glyph == 0 && !IsFallback) return letters[rune] = Bold.Find(rune);
        if (glyph == 0 && Scripts.FontOf(rune).OrNull() is { } script && script.Has(rune)) return letters[rune] = script.Find(rune);
        int advance, bearing;
        stbtt_GetGlyphHMetrics(file, glyph, &advance, &bearing);
        return letters[rune] = new(this, glyph, advance * unit);
    }

    internal float Kerning(int glyph, int next)
    {
        if (kerning.TryGetValue((glyph, next), out float known)) return known;
        return kerning[(glyph, next)] = stbtt_GetGlyphKernAdvance(file, glyph, next) * unit;
    }

    /// <summary>The coverage of each pixel, 0 to 255, and where the picture lies from the pen. Shift is a part of a pixel.</summary>
    internal byte[] Draw(int glyph, int size, float shift, out int width, out int height, out int left, out int top)
    {
        int x0, y0, x1, y1;
        stbtt_GetGlyphBitmapBoxSubpixel(file, glyph, unit * size, unit * size, shift, 0, &x0, &y0, &x1, &y1);
        (width, height, left, top) = (x1 - x0, y1 - y0, x0, y0);
        var pixels = new byte[width * height];
        if (pixels.Length == 0) return pixels;
        fixed (byte* target = pixels) stbtt_MakeGlyphBitmapSubpixel(file, target, width, height, width, unit * size, unit * size, shift, 0, glyph);
        return pixels;
    }

    /// <summary>Blanks of special widths look like the plain one, which every font has.</summary>
    static int Similar(int rune) => rune is '\t' or 0xA0 or 0x2009 or 0x202F or 0x2007 ? ' ' : rune is 0x2011 or 0x2212 ? '-' : rune;

    /// <summary>The first words of a run don't wait for their letters if these are read while the program starts.</summary>
    internal static void BeginEarly() => Task.Run(() => medium.Value);

    /// <summary>Reads a file out of the font package's assembly, as data: no code of it is loaded.</summary>
    static byte[] ReadInter(string name)
    {
        var file = (UnmanagedMemoryStream)typeof(Font).Assembly.GetManifestResourceStream("Inter.dll")!;
        using var assembly = new PEReader(file.PositionPointer, (int)file.Length);
        var metadata = assembly.GetMetadataReader();
        var resource = metadata.ManifestResources.Select(metadata.GetManifestResource)
            .Single(r => metadata.GetString(r.Name) == "!AvaloniaResources");
        var section = assembly.GetSectionData(assembly.PEHeaders.CorHeader!.ResourcesDirectory.RelativeVirtualAddress);
        var bytes = new ReadOnlySpan<byte>(section.Pointer, section.Length)[((int)resource.Offset + 4)..];

        // The length of the index; a version; a count; then path, offset and size of each file; then the files.
        using var index = new BinaryReader(new UnmanagedMemoryStream(section.Pointer + resource.Offset + 4, bytes.Length));
        int files = index.ReadInt32() + 4;
        index.ReadInt32();
        for (int count = index.ReadInt32(); count > 0; count--)
        {
            string path = index.ReadString();
            int offset = index.ReadInt32(), size = index.ReadInt32();
            if (Path.GetFileName(path) == name) return bytes.Slice(files + offset, size).ToArray();
        }
        throw new FileNotFoundException("The font package has no " + name);
    }
}

/// <summary>One letter of a font, with the way to the next one for a size of 1.</summary>
readonly record struct Letter(Font Font, int Glyph, float Advance);
