using System.Numerics;
using System.Runtime.InteropServices;
using HarfBuzzSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Runtime.Ui;

/// <summary>What a font shows for one or more letters of a text: the index of the first, and how far it lies off the pen, for a size of 1.</summary>
readonly record struct ShapedGlyph(Letter Letter, int Index, Vector2 Shift);

/// <summary>Joins and stacks the letters of scripts that ask for it.</summary>
sealed class Shaper
{
    readonly Font font;
    readonly HarfBuzzSharp.Font shaped;
    readonly float unit;

    public Shaper(Font font, byte[] trueType)
    {
        this.font = font;
        var held = GCHandle.Alloc(trueType, GCHandleType.Pinned);
        using var blob = new Blob(held.AddrOfPinnedObject(), trueType.Length, MemoryMode.ReadOnly, () => held.Free());
        var face = new Face(blob, 0);
        shaped = new(face);
        unit = 1f / face.UnitsPerEm;
    }

    /// <summary>A piece of a text, all in this font. What belongs to the same letters stays together, and comes in the order of the text.</summary>
    public List<ShapedGlyph> Shape(string text, int start, int length)
    {
        using var buffer = new Buffer();
        buffer.AddUtf16(text, start, length);
        buffer.GuessSegmentProperties();
        shaped.Shape(buffer);
        var infos = buffer.GetGlyphInfoSpan();
        var positions = buffer.GetGlyphPositionSpan();
        var glyphs = new List<ShapedGlyph>(infos.Length);
        for (int i = 0; i < infos.Length; i++)
            glyphs.Add(new(new(font, (int)infos[i].Codepoint, positions[i].XAdvance * unit), (int)infos[i].Cluster,
                new Vector2(positions[i].XOffset, positions[i].YOffset) * unit));
        return [.. glyphs.OrderBy(glyph => glyph.Index)];
    }
}
