using System.Numerics;
using Runtime.Devices;

namespace Runtime.Ui;

/// <summary>A line that the player types into. What is typed elsewhere in the meantime is told apart by <see cref="KeyboardState.IsTyping"/>.</summary>
public class InputField : Selectable, ISubmit, IUpdateSelected, IPotentialDrag, IDrag
{
    const float BlinkTime = 0.5f, CaretWidth = 3;

    [Setting] string text = "";
    [Setting] Label? label, placeholder;
    [Setting] Image? caret, selection, frame;
    [Setting] int characterLimit;
    [Setting] bool isReadOnly, passesEscape, keepsArrows;

    readonly TextEditor editor = new();
    bool isFocusNew, isClicking;
    float blink;

    /// <summary>Each gets the text.</summary>
    public Listeners OnChanged = new(), OnEndEdit = new();

    /// <summary>What was typed is confirmed: by Return, or a gamepad's A.</summary>
    public Listeners OnSubmitted = new();

    /// <summary>Each frame while it is selected.</summary>
    public Listeners OnUpdate = new();

    /// <summary>Setting another text raises <see cref="OnChanged"/> too.</summary>
    public string Text
    {
        get => text;
        set
        {
            editor.SetText(value ?? "");
            TellChange();
        }
    }

    public int CharacterLimit { get => characterLimit; set => editor.Limit = characterLimit = value; }
    public bool IsReadOnly { get => isReadOnly; set => isReadOnly = value; }

    /// <summary>It gets what is typed.</summary>
    public bool IsFocused { get; private set; }

    public int CaretPosition { get => editor.Caret; set { editor.MoveTo(value, false); ShowText(); } }
    public string SelectedText => editor.Selected;

    /// <summary>Selects it and begins to edit, with the whole text selected.</summary>
    public void Focus()
    {
        EventSystem.Current.OrNull()?.Select(Object);
        if (IsSelected) BeginEdit();
    }

    public void MoveToEnd() => CaretPosition = Text.Length;

    public void SelectAll()
    {
        editor.SelectAll();
        ShowText();
    }

    /// <summary>Escape doesn't end the edit, but belongs to the menu: for one that is there to type.</summary>
    internal static bool PassesEscape => Selected.OrNull() is { passesEscape: true };

    /// <summary>Up and down don't lead to its neighbours: they do something with the text.</summary>
    internal static bool KeepsArrows => Selected.OrNull() is { keepsArrows: true };

    static InputField? Selected => EventSystem.Current.OrNull()?.Selected.OrNull()?.Get<InputField>();

    /// <summary>Passing over it with the arrows doesn't begin to type.</summary>
    public void OnSubmit(UiEvent? data)
    {
        if (IsFocused) Confirm();
        else BeginEdit();
    }

    void Confirm()
    {
        TellChange();
        EndEdit();
        OnSubmitted.Raise(Text);
    }

    public override void OnDeselect(UiEvent? data)
    {
        base.OnDeselect(data);
        EndEdit();
    }

    void BeginEdit()
    {
        if (IsFocused || !IsUsable) return;
        IsFocused = Input.Keyboard.IsTyping = isFocusNew = true;
        SelectAll();
    }

    void EndEdit()
    {
        if (!IsFocused) return;
        IsFocused = Input.Keyboard.IsTyping = false;
        ShowText();
        OnEndEdit.Raise(Text);
    }

    public void OnUpdateSelected(UiEvent? data)
    {
        if (!IsUsable) EndEdit();
        for (int i = 0; i < Input.Keyboard.Strokes.Count && IsFocused; i++)
        {
            var stroke = Input.Keyboard.Strokes[i];
            if (stroke.Key is Key.Return or Key.KeypadEnter) Confirm();
            else if (stroke.Key == Key.Escape && !passesEscape) EndEdit();
            else if (stroke.Text != "") Write(stroke.Text);
            else Handle(stroke.Key, Input.Keyboard.HasControl, Input.Keyboard.HasShift);
        }
        TellChange();
        OnUpdate.Raise();
    }

    void Handle(Key key, bool hasControl, bool hasShift)
    {
        switch (key)
        {
            case Key.LeftArrow: Step(-1, hasControl, hasShift); break;
            case Key.RightArrow: Step(1, hasControl, hasShift); break;
            case Key.Home: editor.MoveTo(0, hasShift); break;
            case Key.End: editor.MoveTo(editor.Text.Length, hasShift); break;
            case Key.Backspace when !isReadOnly: editor.Delete(editor.Next(-1, hasControl)); break;
            case Key.Delete when !isReadOnly: editor.Delete(editor.Next(1, hasControl)); break;
            case Key.A when hasControl: editor.SelectAll(); break;
            case Key.C when hasControl: Copy(); break;
            case Key.X when hasControl: Copy(); Write(""); break;
            case Key.V when hasControl: Write(Clipboard.Text); break;
            default: return;
        }
        ShowText();
    }

    /// <summary>Without shift, an arrow first leaves the selection at its end.</summary>
    void Step(int direction, bool byWord, bool selects)
    {
        bool leaves = !selects && editor.Start != editor.End;
        editor.MoveTo(!leaves ? editor.Next(direction, byWord) : direction < 0 ? editor.Start : editor.End, selects);
    }

    void Copy()
    {
        if (editor.Selected != "") Clipboard.Text = editor.Selected;
    }

    void Write(string typed)
    {
        if (!isReadOnly) editor.Insert(typed);
    }

    void TellChange()
    {
        if (editor.Text == text) return;
        text = editor.Text;
        ShowText();
        OnChanged.Raise(text);
    }

    public override void OnPointerDown(PointerEvent? pointer)
    {
        base.OnPointerDown(pointer);
        BeginEdit();
        isClicking = !isFocusNew; // The press that brings the focus leaves everything selected.
        if (isClicking) PutCaret(pointer, false);
    }

    public void OnPotentialDrag(PointerEvent? pointer)
    {
        if (pointer is not null) pointer.HasDragThreshold = !isClicking;
    }

    public void OnDrag(PointerEvent? pointer)
    {
        PutCaret(pointer, selects: isClicking);
        isClicking = true;
    }

    void PutCaret(PointerEvent? pointer, bool selects)
    {
        if (pointer is null || !label.Exists() || !label.Rect.FromScreen(pointer.Position, out var point)) return;
        editor.MoveTo(label.IndexAt(point.X), selects);
        ShowText();
    }

    void ShowText()
    {
        blink = 0;
        if (label.Exists()) label.Text = editor.Text;
        if (placeholder.Exists()) placeholder.IsEnabled = editor.Text == "" && !IsFocused;
        if (frame.Exists()) frame.IsEnabled = IsFocused;
        if (!label.Exists()) return;
        Scroll(label.OffsetOf(editor.Caret));
        Place(caret, label.OffsetOf(editor.Caret), CaretWidth, IsFocused);
        float start = label.OffsetOf(editor.Start), end = label.OffsetOf(editor.End);
        Place(selection, Math.Min(start, end), Math.Abs(end - start), IsFocused && editor.Start != editor.End);
    }

    /// <summary>Moves a text that is too long so that the caret is seen.</summary>
    void Scroll(float at)
    {
        if (label!.Rect.Parent.OrNull() is not { } window) return;
        float left = label.Rect.Left, room = window.Width - CaretWidth;
        float wanted = !IsFocused ? 0 : Math.Clamp(left, -at, Math.Max(room - at, -at));
        if (label.PreferredWidth <= room) wanted = 0;
        if (wanted != left) label.Rect.AnchoredPosition += new Vector2(wanted - left, 0);
    }

    static void Place(Image? image, float left, float width, bool isShown)
    {
        if (!image.Exists()) return;
        image.IsEnabled = isShown;
        if (!isShown) return;
        image.Rect.Left = left;
        image.Rect.Width = width;
    }

    protected internal override void LateTick()
    {
        isFocusNew = false;
        if (!IsFocused || !caret.Exists()) return;
        blink += Clock.UnscaledDelta;
        caret.IsEnabled = blink % (2 * BlinkTime) < BlinkTime;
    }

    protected internal override void OnCreate()
    {
        editor.Limit = characterLimit;
        editor.SetText(text);
        text = editor.Text;
        if (label.Exists()) label.IsRich = false; // What is typed is shown as it is.
        ShowText();
    }

    protected internal override void OnDeactivated()
    {
        base.OnDeactivated();
        EndEdit();
    }
}
