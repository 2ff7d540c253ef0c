using System.Numerics;

namespace Runtime.Ui;

/// <summary>A place in the atlas, and where its picture lies from the pen.</summary>
readonly record struct Glyph(int X, int Y, int Width, int Height, int Left, int Top);

/// <summary>One picture of letters and icons, each made at its exact size in pixels when it is first needed.</summary>
sealed class GlyphAtlas
{
    public const int Size = 2048;

    readonly record struct LetterKey(Font Font, int Glyph, int Size, int Shift, int Spread);

    readonly Dictionary<LetterKey, Glyph> letters = [];
    readonly Dictionary<(IconSprite, int, int), Glyph> icons = [];
    int shelfX = 1, shelfY = 1, shelfHeight;

    public byte[] Pixels { get; } = new byte[Size * Size];

    /// <summary>The rows that changed since somebody last took them.</summary>
    public (int First, int End) Changed { get; set; } = (0, Size);

    /// <summary>Something found no room: empty it and draw everything again.</summary>
    public bool IsFull { get; private set; }

    /// <summary>Shift counts quarters of a pixel. Spread makes a fatter letter, which lies behind it as an outline.</summary>
    public Glyph Letter(Letter letter, int size, int shift, int spread)
    {
        var key = new LetterKey(letter.Font, letter.Glyph, size, shift, spread);
        if (letters.TryGetValue(key, out var glyph)) return glyph;
        var mask = letter.Font.Draw(letter.Glyph, size, shift / 4f, out int width, out int height, out int left, out int top);
        if (spread > 0 && mask.Length > 0) mask = Fatten(mask, width, height, spread);
        else spread = 0;
        glyph = Store(mask, width + 2 * spread, height + 2 * spread) with { Left = left - spread, Top = top - spread };
        return letters[key] = glyph;
    }

    public Glyph Icon(IconSprite icon, int width, int height)
    {
        if (icons.TryGetValue((icon, width, height), out var glyph)) return glyph;
        return icons[(icon, width, height)] = Store(icon.Draw(width, height), width, height);
    }

    public void Clear()
    {
        letters.Clear();
        icons.Clear();
        Array.Clear(Pixels);
        (shelfX, shelfY, shelfHeight, IsFull, Changed) = (1, 1, 0, false, (0, Size));
    }

    /// <summary>
    /// Gives each pixel the strength of the strongest one within reach. It happens in the middle of a match, where a large word
    /// pops up: so all pixels are moved and compared at once, and faded once for all ways that are as long.
    /// </summary>
    static byte[] Fatten(byte[] mask, int width, int height, int spread)
    {
        int wide = width + 2 * spread;
        var result = new byte[wide * (height + 2 * spread)];
        var spaced = new byte[wide * (height - 1) + width]; // Its rows lie as far apart as those of the result.
        for (int y = 0; y < height; y++) mask.AsSpan(y * width, width).CopyTo(spaced.AsSpan(y * wide));
        var faded = new Dictionary<float, byte[]> { [1] = spaced };
        for (int dy = -spread; dy <= spread; dy++)
            for (int dx = -spread; dx <= spread; dx++)
            {
                float near = Math.Clamp(spread + 0.5f - MathF.Sqrt(dx * dx + dy * dy), 0, 1);
                if (near == 0) continue;
                if (!faded.TryGetValue(near, out var pixels)) faded[near] = pixels = Array.ConvertAll(spaced, pixel => (byte)(pixel * near));
                Strengthen(result.AsSpan((spread + dy) * wide + spread + dx, pixels.Length), pixels);
            }
        return result;
    }

    static void Strengthen(Span<byte> pixels, ReadOnlySpan<byte> others)
    {
        int i = 0;
        for (; i <= pixels.Length - Vector<byte>.Count; i += Vector<byte>.Count)
            Vector.Max(new Vector<byte>(pixels[i..]), new Vector<byte>(others[i..])).CopyTo(pixels[i..]);
        for (; i < pixels.Length; i++) pixels[i] = Math.Max(pixels[i], others[i]);
    }

    Glyph Store(byte[] mask, int width, int height)
    {
        if (mask.Length == 0) return default;
        if (shelfX + width >= Size) (shelfX, shelfY, shelfHeight) = (1, shelfY + shelfHeight + 1, 0);
        if (shelfY + height >= Size || width >= Size)
        {
            IsFull = true;
            return default;
        }
        var place = new Glyph(shelfX, shelfY, width, height, 0, 0);
        for (int y = 0; y < height; y++) mask.AsSpan(y * width, width).CopyTo(Pixels.AsSpan((place.Y + y) * Size + place.X));
        shelfX += width + 1;
        shelfHeight = Math.Max(shelfHeight, height);
        Changed = Changed.End == 0 ? (place.Y, place.Y + height) : (Math.Min(Changed.First, place.Y), Math.Max(Changed.End, place.Y + height));
        return place;
    }
}
