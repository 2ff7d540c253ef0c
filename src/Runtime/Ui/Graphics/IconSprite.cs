using System.Buffers;
using System.Numerics;
using System.Xml.Linq;
using static StbTrueTypeSharp.StbTrueType;

namespace Runtime.Ui;

/// <summary>
/// An icon of one colour out of an .svg file, filled by the rasteriser of the letters at its exact size. It reads the
/// paths' d, with M, L, H, V, C and Z in capitals. Shapes of one icon don't overlap, and holes run the other way round.
/// </summary>
public sealed unsafe class IconSprite : Sprite
{
    const int Fineness = 100;

    static readonly SearchValues<char> commands = SearchValues.Create("MLHVCZ");

    readonly XElement root;

    internal IconSprite(string svg)
    {
        root = XDocument.Parse(svg).Root!;
        float[] box = TextValues.Numbers(root.Attribute("viewBox")?.Value ?? "0 0 24 24");
        Size = new(box[2], box[3]);
    }

    public override Vector2 Size { get; }

    stbtt_vertex[] Outline => field ??= ReadOutline();

    internal override void Draw(Painter painter, Image image, Area area) => painter.Icon(this, image, area);

    /// <summary>The coverage of each pixel, 0 to 255.</summary>
    internal byte[] Draw(int width, int height)
    {
        var pixels = new byte[width * height];
        fixed (byte* target = pixels)
        fixed (stbtt_vertex* first = Outline)
        {
            var bitmap = new stbtt__bitmap { w = width, h = height, stride = width, pixels = target };
            stbtt_Rasterize(&bitmap, 0.2f, first, Outline.Length, width / Size.X / Fineness, height / Size.Y / Fineness, 0, 0, 0, 0, 0, null, false);
        }
        return pixels;
    }

    /// <summary>Written without patterns and queries: those take many milliseconds to compile, in the frame that shows the first icon.</summary>
    stbtt_vertex[] ReadOutline()
    {
        var outline = new List<stbtt_vertex>();
        foreach (var element in root.Descendants())
            if (element.Attribute("d")?.Value is { } path) Read(path, outline);
        return outline.ToArray();
    }

    static void Read(string path, List<stbtt_vertex> outline)
    {
        Vector2 at = default, start = default;
        for (int begin = 0, end; begin < path.Length; begin = end)
        {
            char command = path[begin];
            int length = path.AsSpan(begin + 1).IndexOfAny(commands);
            end = length < 0 ? path.Length : begin + 1 + length;
            // Drawing programs part numbers by blanks, by commas, or by nothing but a minus.
            float[] n = TextValues.Numbers(path[(begin + 1)..end].Replace(',', ' ').Replace("-", " -"));
            foreach (var step in Steps(command, n, at, start))
            {
                at = step[^1];
                if (command == 'M') start = at;
                outline.Add(Vertex(command, step));
            }
        }
    }

    /// <summary>The points of each line or curve that a command stands for.</summary>
    static IEnumerable<Vector2[]> Steps(char command, float[] n, Vector2 at, Vector2 start) => command switch
    {
        'H' => [[new(n[0], at.Y)]],
        'V' => [[new(at.X, n[0])]],
        'Z' => [[start]],
        'C' => n.Chunk(6).Select(c => new Vector2[] { new(c[0], c[1]), new(c[2], c[3]), new(c[4], c[5]) }),
        _ => n.Chunk(2).Select(p => new Vector2[] { new(p[0], p[1]) }),
    };

    static stbtt_vertex Vertex(char command, Vector2[] points)
    {
        static short Fine(float value) => (short)MathF.Round(value * Fineness);
        var vertex = new stbtt_vertex { type = command switch { 'M' => 1, 'C' => 4, _ => 2 }, x = Fine(points[^1].X), y = Fine(points[^1].Y) };
        if (points.Length == 3)
            (vertex.cx, vertex.cy, vertex.cx1, vertex.cy1) = (Fine(points[0].X), Fine(points[0].Y), Fine(points[1].X), Fine(points[1].Y));
        return vertex;
    }
}
