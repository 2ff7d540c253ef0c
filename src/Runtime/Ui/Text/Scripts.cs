namespace Runtime.Ui;

/// <summary>Knows the fonts for letters that Inter lacks. Each is read when the first of its letters comes.</summary>
static class Scripts
{
    /// <summary>The first and the last letter of an alphabet, or of a part of it.</summary>
    static readonly (int First, int Last, string Font)[] alphabets =
    [
        (0x530, 0x58F, "Armenian"), (0x590, 0x5FF, "Hebrew"), (0x600, 0x8FF, "Arabic"), (0x900, 0x97F, "Devanagari"), (0x980, 0x9FF, "Bengali"),
        (0xA00, 0xA7F, "Gurmukhi"), (0xA80, 0xAFF, "Gujarati"), (0xB80, 0xBFF, "Tamil"), (0xC00, 0xC7F, "Telugu"), (0xC80, 0xCFF, "Kannada"),
        (0xD00, 0xD7F, "Malayalam"), (0xD80, 0xDFF, "Sinhala"), (0xE00, 0xE7F, "Thai"), (0xE80, 0xEFF, "Lao"), (0x1000, 0x109F, "Myanmar"),
        (0x10A0, 0x10FF, "Georgian"), (0x1200, 0x139F, "Ethiopic"), (0x1780, 0x17FF, "Khmer"), (0x1C90, 0x1CBF, "Georgian"),
        (0x2E80, 0xD7FF, "Han"), (0xF900, 0xFAFF, "Han"), (0xFB1D, 0xFB4F, "Hebrew"), (0xFB50, 0xFDFF, "Arabic"), (0xFE70, 0xFEFE, "Arabic"),
        (0xFF00, 0xFFEF, "Han"),
    ];

    /// <summary>Their letters stand side by side as they are; all others join, move or stack.</summary>
    static readonly string[] plain = ["Armenian", "Ethiopic", "Georgian", "Han"];

    static string? Find(int rune)
    {
        foreach (var (first, last, font) in alphabets)
            if (rune >= first && rune <= last) return font;
        return null;
    }

    public static Font? FontOf(int rune) => Find(rune) is { } name ? Read(name) : null;

    /// <summary>The font of a letter that can't be drawn without those beside it.</summary>
    public static Font? JoiningFontOf(int rune) => rune >= 0x590 && Find(rune) is { } name && !plain.Contains(name) ? Read(name) : null;

    static Font? Read(string name) => Assets.Find<Font>("Fonts/Scripts/" + name);

    /// <summary>An invisible sign that only says whether its neighbours join.</summary>
    public static bool IsJoiner(int rune) => rune is 0x200C or 0x200D;

    /// <summary>Lines may end anywhere among them: they have no blanks.</summary>
    public static bool BreaksAnywhere(int rune) => rune >= 0xE00 && Find(rune) is "Han" or "Thai" or "Lao" or "Khmer" or "Myanmar" && !"、。，．：；？！」』）】〉》ー…".Contains((char)rune);

    /// <summary>Hebrew and Arabic.</summary>
    public static bool IsRightToLeft(int rune) => rune is >= 0x590 and <= 0x8FF or >= 0xFB1D and <= 0xFDFF or >= 0xFE70 and <= 0xFEFE && !IsDigit(rune);

    public static bool IsDigit(int rune) => rune is >= '0' and <= '9' or >= 0x660 and <= 0x669 or >= 0x6F0 and <= 0x6F9;
}
