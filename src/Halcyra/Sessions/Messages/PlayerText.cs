namespace Halcyra.Sessions;

/// <summary>
/// What players write and others see: of a sensible length and on one line. Whoever shows it sees to it that no tags in it
/// change the look of a menu; colours between carets are allowed.
/// </summary>
public static class PlayerText
{
    const int LongestName = 32, LongestChat = 200;

    public static string CleanName(string name) =>
        Clean(name, LongestName) is { Length: > 0 } clean ? clean : Storage.PlayerProfile.DefaultPlayerName;

    public static string CleanChat(string text) => Clean(text, LongestChat);

    static string Clean(string text, int longest)
    {
        string clean = string.Concat(text.Where(letter => !char.IsControl(letter) && letter is not ('\u2028' or '\u2029'))).Trim();
        if (clean.Length <= longest) return clean;
        return clean[..(char.IsHighSurrogate(clean[longest - 1]) ? longest - 1 : longest)];
    }
}
