namespace Runtime.Devices;

/// <summary>Something that happened while typing: a text, or a key, which repeats while it is held.</summary>
public readonly record struct Stroke(Key Key, string Text);

public sealed class KeyboardState
{
    readonly Buttons keys = new(Enum.GetValues<Key>().Length);
    readonly List<Stroke> strokes = [];
    bool wasTyping;

    /// <summary>All keys and texts of this frame, in order, for input fields.</summary>
    public IReadOnlyList<Stroke> Strokes => strokes;

    /// <summary>
    /// An input field has the focus, or had it in this frame, as when Return ends the line: its keys are letters, not
    /// commands. Phones show their keyboard.
    /// </summary>
    public bool IsTyping
    {
        get => field || wasTyping;
        set
        {
            if (field == value) return;
            (field, wasTyping) = (value, true);
            SystemEvents.AskForText(value);
        }
    }

    public bool HasShift => IsHeld(Key.LeftShift) || IsHeld(Key.RightShift);

    /// <summary>The key that shortcuts are made with: Control, or Command.</summary>
    public bool HasControl => OperatingSystem.IsMacOS()
        ? IsHeld(Key.LeftCommand) || IsHeld(Key.RightCommand)
        : IsHeld(Key.LeftControl) || IsHeld(Key.RightControl);

    public bool IsHeld(Key key) => keys.IsHeld((int)key);
    public bool IsDown(Key key) => keys.IsDown((int)key);
    public bool IsUp(Key key) => keys.IsUp((int)key);

    /// <inheritdoc cref="Buttons.Use"/>
    public void Use(Key key) => keys.Use((int)key);
    public bool IsUsed(Key key) => keys.IsUsed((int)key);

    /// <summary>A key by its name, in any letter case or exactly; none if there is no such key.</summary>
    public static Key? Find(string name, bool anyCase = true) =>
        name.All(char.IsLetterOrDigit) && !name.All(char.IsDigit) && Enum.TryParse<Key>(name, anyCase, out var key) && key != Key.None ? key : null;

    /// <summary>The text that is being typed needs this key: it is no command now.</summary>
    public bool IsWriting(Key key) => IsTyping && key is not (Key.Escape or >= Key.F1 and <= Key.F12 or >= Key.Print);

    /// <summary>Called again while a key is held, it repeats the stroke only.</summary>
    /// <param name="letter">The one printed on it, if that isn't the one of its place: shortcuts like Control and C go by that.</param>
    public void Press(Key key, Key letter = Key.None)
    {
        if (key == Key.None) return;
        keys.Press((int)key);
        strokes.Add(new(letter == Key.None ? key : letter, ""));
    }

    public void Release(Key key) => keys.Release((int)key);

    public void Type(string text) => strokes.Add(new(Key.None, text));

    internal void ReleaseAll() => keys.ReleaseAll();

    internal void EndFrame()
    {
        keys.EndFrame();
        strokes.Clear();
        wasTyping = false;
    }
}
