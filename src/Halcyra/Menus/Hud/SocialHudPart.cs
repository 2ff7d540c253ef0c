using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>The chat of a match. What others write is text: it can colour itself, but not pretend to be somebody else's line.</summary>
public class SocialHudPart : HudPart
{
    const int MostLines = 50;

    public Label TextChat = null!;

    readonly Queue<string> lines = new();

    public void ClearChat()
    {
        lines.Clear();
        TextChat.Text = "";
    }

    public void AddChatMessage(string owner, string text)
    {
        lines.Enqueue($"\n[{MakeSafe(owner)}]: {MakeSafe(text)}");
        if (lines.Count > MostLines) lines.Dequeue();
        TextChat.Text = string.Concat(lines);
    }

    /// <summary>One line, without tags of its own, and with nothing that turns the direction of what follows.</summary>
    static string MakeSafe(string text) =>
        TextTools.ToRichText(RichText.Neutralise(string.Concat(text.Select(letter => char.IsControl(letter) ? ' ' : letter).Where(letter => !IsTurning(letter)))));

    static bool IsTurning(char letter) => letter is '\u061C' or '\u200E' or '\u200F' or (>= '\u202A' and <= '\u202E') or (>= '\u2066' and <= '\u2069');
}
